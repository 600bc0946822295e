// What React draws with: it makes nodes, copies them with changes, and commits whole trees of them.
import type { Phone } from '../messages';
import { blur, focus } from './focus';
import { stateOf, withState } from './state';
import {
  animate,
  boxOf,
  commit,
  currentPriority,
  hearEvents,
  type Node,
  PRIORITY,
  type Reference,
  scrollTo,
  viewOf,
  viewWith,
} from './views';

/** A node whose children React may still add to. */
type Made = Omit<Node, 'children'> & { children: Reference[] };
type Props = Node['props'];

/**
 * Gives a new, empty-looking object that carries a new node. The copy is shallow: unless the
 * changes bring children, both nodes share one array.
 */
const make = (node: Made, changes: Partial<Made> = {}): Reference => withState({}, { ...node, ...changes });
/**
 * Only for references that came from make. For any other object this is undefined, and the caller
 * fails on its first property.
 */
const madeOf = (reference: Reference) => stateOf<Made>(reference)!;

/** React sends null for the props that a view no longer has. */
const changed = (props: Props, changes: Props): Props =>
  Object.fromEntries(Object.entries({ ...props, ...changes }).filter(([, value]) => value != null));

/**
 * The text comes second in its values, and null leaves it alone. It is written into the view on
 * screen, whose props the next commit builds anew from React's node. scrollToEnd passes no
 * position, so scrollTo takes infinity and stops at the bottom.
 */
const COMMANDS: Record<string, (view: Node, values: unknown[]) => void> = {
  focus: ({ tag }) => focus(tag),
  blur: ({ tag }) => blur(tag),
  setTextAndSelection: ({ props }, [, text]) => text != null && Object.assign(props, { text }),
  scrollTo: (view, [, y]) => scrollTo(view, Number(y)),
  scrollToEnd: (view) => scrollTo(view),
};

/**
 * A view without a box measures as zeros, so the callbacks below are called in every case.
 */
const measured = (reference: unknown) =>
  boxOf(stateOf<Node>(reference)?.tag) ?? { x: 0, y: 0, width: 0, height: 0, pageX: 0, pageY: 0 };

type HearBox = (...box: number[]) => void;

export const measuring = {
  measure(reference: unknown, hear: HearBox) {
    const { x, y, width, height, pageX, pageY } = measured(reference);
    hear(x, y, width, height, pageX, pageY);
  },
  measureInWindow(reference: unknown, hear: HearBox) {
    const { pageX, pageY, width, height } = measured(reference);
    hear(pageX, pageY, width, height);
  },
  // Works for any two views, nested or not, by subtracting places on the page: 300 against 120
  // gives 180. The failure callback goes unused, since measured always has an answer.
  measureLayout(reference: unknown, relative: unknown, _fail: unknown, hear: HearBox) {
    const [box, from] = [measured(reference), measured(relative)];
    hear(box.pageX - from.pageX, box.pageY - from.pageY, box.width, box.height);
  },
  getBoundingClientRect(reference: unknown) {
    const { pageX, pageY, width, height } = measured(reference);
    return [pageX, pageY, width, height];
  },
  setNativeProps: animate,
};

export const rendererFor = (phone: Phone, missing: (what: string) => void) => ({
  createNode: (tag: number, name: string, _root: number, props: Props, handle: unknown) =>
    make({ tag, name, handle, props: changed({}, props), children: [] }),
  cloneNode: (node: Reference) => make(madeOf(node)),
  cloneNodeWithNewChildren: (node: Reference, children: Reference[] = []) =>
    make(madeOf(node), { children: [...children] }),
  // Changes are laid over the old props, and null takes one away: { a: 1, b: 2 } with { b: null }
  // leaves { a: 1 }.
  cloneNodeWithNewProps: (node: Reference, props: Props) =>
    make(madeOf(node), { props: changed(madeOf(node).props, props) }),
  cloneNodeWithNewChildrenAndProps: (node: Reference, props: Props, children: Reference[] = []) =>
    make(madeOf(node), { props: changed(madeOf(node).props, props), children: [...children] }),
  createChildSet: (): Reference[] => [],
  // Changes the parent itself and makes no copy. The screen doesn't follow until a commit, which
  // builds its own lists of children.
  appendChild(parent: Reference, child: Reference) {
    madeOf(parent).children.push(child);
    return parent;
  },
  appendChildToSet: (set: Reference[], child: Reference) => void set.push(child),
  // The set becomes the whole screen: commit replaces all roots, whichever root React names.
  completeRoot: (_root: number, set: Reference[]) => commit(phone, set),
  registerEventHandler: hearEvents,
  // viewOf prefers the view on screen, so a command sent through an older clone still reaches the
  // current one. An unknown command or view is reported and doesn't throw.
  dispatchCommand(reference: Reference, name: string, values: unknown[]) {
    const view = viewOf(reference);
    const command = COMMANDS[name];
    if (view && command) command(view, values);
    else missing(`the command ${name} of ${view?.name}`);
  },
  ...measuring,
  setIsJSResponder() {},
  sendAccessibilityEvent() {},
  // No animation runs here, so its end is told at once; whoever waits for it would otherwise wait
  // forever.
  configureNextLayoutAnimation: (_config: object, done?: () => void) => done?.(),
  findNodeAtPoint: (_node: Reference, _x: number, _y: number, hear: (found: null) => void) => hear(null),
  // Wraps the view in a fresh reference at each call, so two results for one tag are not the same
  // object. A tag that isn't on screen gives undefined.
  findShadowNodeByTag_DEPRECATED: (tag: number) => viewWith(tag) && withState({}, viewWith(tag)),
  compareDocumentPosition: () => 0,
  unstable_DefaultEventPriority: PRIORITY.Default,
  unstable_DiscreteEventPriority: PRIORITY.Discrete,
  unstable_ContinuousEventPriority: PRIORITY.Continuous,
  unstable_IdleEventPriority: PRIORITY.Idle,
  unstable_getCurrentEventPriority: currentPriority,
});

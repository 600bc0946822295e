// The views that React has committed, as they stand on screen, and the events that they get.
import type { Phone } from '../messages';
import { type Boxes, isWindow, layOut } from './layout';
import { stateOf } from './state';
import { setTimeout } from './timers';

export interface Node {
  tag: number;
  name: string;
  // biome-ignore lint/suspicious/noExplicitAny: each kind of view has props of its own.
  props: Record<string, any>;
  children: Node[];
  /** What React knows the view by. */
  handle: unknown;
}

/** What React holds of a node that it has made. */
export type Reference = object;

/** How urgent an event is to React. */
export const PRIORITY = { Default: 0, Discrete: 1, Continuous: 2, Idle: 3 };

type SendEvent = (handle: unknown, type: string, event: object) => void;
type Watch = (tag: number, type: string, event: object) => void;

let sendEvent: SendEvent = () => {};
let priority = PRIORITY.Default;
let roots: Node[] = [];
let boxes: Boxes = new Map();
let shown = new Map<number, Node>();
let parents = new Map<number, number>();
/** What animations have changed since React last set it. */
const animated = new Map<number, Node['props']>();
/** How far each list is scrolled. */
const offsets = new Map<number, number>();
const watchers = new Set<Watch>();
const commitWatchers = new Set<() => void>();

export const rootViews = () => roots;
export const viewWith = (tag?: number) => (tag === undefined ? undefined : shown.get(tag));
export const viewsNamed = (name: string) => [...shown.values()].filter((view) => view.name === name);

/** What stands on screen for a reference, or else the node as React made it. */
export function viewOf(reference: unknown): Node | undefined {
  const node = stateOf<Node>(reference);
  return viewWith(node?.tag) ?? node;
}

/** Calls `watch` for every event before React hears of it. */
export const watchEvents = (watch: Watch) => watchers.add(watch);
export const watchCommits = (watch: () => void) => commitWatchers.add(watch);

export const hearEvents = (send: SendEvent) => {
  sendEvent = send;
};
export const currentPriority = () => priority;

export function emit(tag: number, type: string, payload: object = {}, kind = PRIORITY.Discrete) {
  const view = shown.get(tag);
  if (!view) return;
  const event = { ...payload, target: tag };
  for (const watch of watchers) watch(tag, type, event);
  const before = priority;
  priority = kind;
  try {
    sendEvent(view.handle, type, event);
  } finally {
    priority = before;
  }
}

/** The view's box, with its place on the page. */
export function boxOf(tag?: number) {
  const box = tag === undefined ? undefined : boxes.get(tag);
  if (!box) return undefined;
  let [pageX, pageY] = [0, 0];
  for (let at = tag; at !== undefined && !isWindow(shown.get(at)); at = parents.get(at)) {
    const { x, y } = boxes.get(at) ?? { x: 0, y: 0 };
    pageX += x;
    pageY += y - (at === tag ? 0 : (offsets.get(at) ?? 0));
  }
  return { ...box, pageX, pageY };
}

export function commit(phone: Phone, children: Reference[]) {
  const before = shown;
  [shown, parents] = [new Map(), new Map()];
  const keep = (reference: unknown, parent?: number): Node => {
    const made = stateOf<Node & { children: Reference[] }>(reference)!;
    const props = { ...made.props, ...animated.get(made.tag) };
    const view = { ...made, props, children: made.children.map((child) => keep(child, made.tag)) };
    shown.set(view.tag, view);
    if (parent !== undefined) parents.set(view.tag, parent);
    return view;
  };
  roots = children.map((child) => keep(child));
  for (const tag of animated.keys()) if (!shown.has(tag)) animated.delete(tag);
  arrange(phone, before);
  for (const watch of commitWatchers) watch();
}

/** Gives all views their places. */
export function arrange(phone: Phone, shownBefore = shown) {
  const before = { shown: shownBefore, boxes };
  boxes = new Map();
  for (const root of roots) layOut(root, boxes, phone);
  setTimeout(() => tellChanges(phone, before), 0);
}

/** Views hear of their new size, and screens that they come and go, after the commit. */
function tellChanges({ width, height, insets }: Phone, before: { shown: Map<number, Node>; boxes: Boxes }) {
  for (const [tag, view] of shown) {
    const [old, box] = [before.boxes.get(tag), boxes.get(tag)];
    const moved = box && (['x', 'y', 'width', 'height'] as const).some((name) => old?.[name] !== box[name]);
    if (moved && view.props.onLayout) emit(tag, 'topLayout', { layout: { ...box } }, PRIORITY.Default);
    if (view.name === 'RNSScreenStack') tellScreens(view, before.shown.get(tag));
    if (view.name === 'RNCSafeAreaProvider' && !before.shown.has(tag))
      emit(tag, 'topInsetsChange', { insets, frame: { x: 0, y: 0, width, height } });
  }
}

function tellScreens(stack: Node, old?: Node) {
  const [top, oldTop] = [stack.children.at(-1)?.tag, old?.children.at(-1)?.tag];
  if (top === undefined || top === oldTop) return;
  for (const type of ['topWillDisappear', 'topDisappear']) if (oldTop !== undefined) emit(oldTop, type);
  for (const type of ['topWillAppear', 'topAppear']) emit(top, type);
  emit(stack.tag, 'topFinishTransitioning');
}

/** Asks the topmost window of the app to close. False when there is none. */
export function closeWindow(): boolean {
  const top = [...shown.values()].findLast(isWindow);
  if (top) emit(top.tag, 'topRequestClose');
  return top !== undefined;
}

/** Changes a view past React, as animations do. */
export function animate(reference: unknown, props: Node['props']) {
  const view = viewOf(reference);
  if (!view) return;
  animated.set(view.tag, { ...animated.get(view.tag), ...props });
  Object.assign(viewWith(view.tag)?.props ?? {}, props);
}

export function scrollTo(view: Node | undefined, wanted = Number.POSITIVE_INFINITY) {
  const box = view && boxes.get(view.tag);
  if (!box) return;
  const content = boxes.get(view.children[0]?.tag ?? view.tag) ?? box;
  const y = Math.max(0, Math.min(wanted, content.height - box.height));
  offsets.set(view.tag, y);
  const payload = {
    contentOffset: { x: 0, y },
    contentSize: { width: content.width, height: content.height },
    layoutMeasurement: { width: box.width, height: box.height },
    contentInset: { top: 0, left: 0, bottom: 0, right: 0 },
    zoomScale: 1,
    responderIgnoreScroll: true,
  };
  setTimeout(() => emit(view.tag, 'topScroll', payload, PRIORITY.Continuous), 0);
}

// Finds on the phone's screen what a person would read and touch.
import type { View } from '../messages';

/** A view with all that it lies in, the nearest first. */
export interface Seen {
  view: View;
  above: View[];
}

const isHidden = (view: View) =>
  view.display === 'none' ||
  view.opacity === 0 ||
  view.activityState === 0 ||
  view.accessibilityElementsHidden === true ||
  view.importantForAccessibility === 'no-hide-descendants';

/** Of stacked screens only the last one can be seen. */
function seenIn({ name, children }: View): View[] {
  const shown = children.filter((child) => !isHidden(child));
  return name === 'RNSScreenStack' ? shown.slice(-1) : shown;
}

export function* visible(views: View[], above: View[] = []): Generator<Seen> {
  for (const view of views) {
    yield { view, above };
    yield* visible(seenIn(view), [view, ...above]);
  }
}

export const rawText = (view: View): string =>
  view.name === 'RCTRawText' ? (view.text ?? '') : seenIn(view).map(rawText).join('');

export const isText = ({ name }: View) => name === 'RCTText' || name === 'RCTSelectableText';
export const isField = ({ name }: View) => name.includes('TextInput');

/** What can be read, a line for each text. */
export const texts = (views: View[]): string[] =>
  [...visible(views)].flatMap(({ view, above }) => {
    if (isField(view)) return `[${view.accessibilityLabel ?? view.placeholder ?? ''}: ${view.text ?? ''}]`;
    return isText(view) && !above.some(isText) ? rawText(view) || [] : [];
  });

const roleOf = (view: View) => view.role ?? view.accessibilityRole ?? (isField(view) ? 'textbox' : undefined);

/** What a screen reader calls it. A link within a text is called by the words that it lies on. */
export const nameOf = (view: View): string =>
  view.accessibilityLabel ?? view.placeholder ?? (texts([view]).join(' ') || rawText(view));

const TOUCHED = /^(button|link|checkbox|radio|switch|tab|menuitem|option|combobox)$/;
/** What lies over everything else and takes all touches. */
const isWindow = ({ name }: View) => name === 'RCTModalHostView' || name === 'Dialog';

/** What a finger can use now: buttons, links and the like, and fields. */
export function targets(views: View[]): Seen[] {
  const all = [...visible(views)];
  const window = all.findLast(({ view }) => isWindow(view))?.view;
  return all.filter(
    ({ view, above }) =>
      (TOUCHED.test(roleOf(view) ?? '') || isField(view)) &&
      !view.accessibilityState?.disabled &&
      view.editable !== false &&
      (!window || above.includes(window)),
  );
}

/** Not while it is switched off, nor while what holds it is. */
export function takesTouch(views: View[], wanted: View): boolean {
  const seen = [...visible(views)].find(({ view }) => view === wanted);
  return !!seen && [wanted, ...seen.above].every((view) => !view.accessibilityState?.disabled);
}

/** The topmost view with this name; without a role also a plain text. */
export function find(views: View[], name: string | RegExp, role?: string): View | undefined {
  const fits = (text: string) => (typeof name === 'string' ? text === name : name.test(text));
  const all = [...visible(views)].map(({ view }) => view).reverse();
  const named = all.find((view) => {
    const own = roleOf(view);
    return own && (!role || own === role) && fits(nameOf(view));
  });
  return named ?? (role ? undefined : all.find((view) => isText(view) && fits(rawText(view))));
}

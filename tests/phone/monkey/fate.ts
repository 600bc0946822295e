// What becomes of the monkey's messages by what it presses. In the end they are looked for where they should be.

import { isText, nameOf, rawText, type Seen, targets, visible } from '../device/screen';
import type { View } from '../messages';
import type { Life, Written } from './life';
import { marksIn } from './writing';

/** All that can be read within it. */
export const linesIn = (view: View): string[] =>
  [...visible([view])].flatMap((one) => (isText(one.view) ? rawText(one.view) : []));

const textIn = (views: View[], field: string) =>
  targets(views).find(({ view }) => nameOf(view) === field)?.view.text;

/** The marks in the smallest part around a button that has any. */
const marksAround = (above: View[]): string[] =>
  above.map((view) => marksIn(linesIn(view).join('\n'))).find(({ length }) => length > 0) ?? [];

/** The messages of the open chat, each with what is said about it. */
export function* messagesIn(views: View[]): Generator<{ text: string; state: string }> {
  for (const { view, above } of visible(views)) {
    // This is how screen readers hear whose words follow.
    if (!isText(view) || rawText(view) !== 'You' || !above[0]) continue;
    const [, ...lines] = linesIn(above[0]);
    // The names of its files stand first.
    const begin = lines.findIndex((line) => marksIn(line).length > 0);
    const [text = '', ...state] = lines.slice(Math.max(0, begin));
    yield { text: text.trim(), state: state.join(' | ') };
  }
}

const change = ({ written }: Life, marks: Iterable<string>, changes: Partial<Written>) => {
  for (const mark of marks) Object.assign(written.get(mark) ?? {}, changes);
};

/** The composer's button, also while a run goes on. */
export const SENDS = /^Send$/;

export const isEditing = (views: View[]) =>
  [...visible(views)].some(({ view }) => isText(view) && rawText(view).includes('Edit your message'));

/** Call it before the button is pressed, and what it returns afterwards. */
export function foresee(life: Life, views: View[], { view, above }: Seen): () => void {
  const name = nameOf(view);
  const send = (field: string) => {
    const marks = marksIn(textIn(views, field));
    return () => change(life, marks, { sent: true });
  };
  // Later messages go with the one that is rewritten, and lists don't show them all.
  if (SENDS.test(name) && isEditing(views)) change(life, life.written.keys(), { dropped: true });
  if (SENDS.test(name)) return send('Message');
  if (name === 'Save') return send('Edit queued message');
  if (/^(Delete|Cancel|Discard|Remove: )/.test(name)) change(life, marksAround(above), { dropped: true });
  // What the service doesn't have yet goes with the account.
  if (name === 'Sign out') change(life, life.written.keys(), { dropped: true });
  if (/^(Retry|Continue|Try again\. Sends)/.test(name)) {
    const last = [...messagesIn(views)].at(-1);
    // The home screen shows an answer without its question.
    const marks = last ? marksIn(last.text) : life.written.keys();
    for (const mark of marks) {
      const message = life.written.get(mark);
      if (message) message.again += 1;
    }
  }
  return () => {};
}

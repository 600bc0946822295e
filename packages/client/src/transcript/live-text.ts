// A run's text arrives message by message: between two of them the model used its tools. Each message stands
// in a paragraph of its own, just as the stored ones will, and no message takes the place of another.

import { replyNotice, replyText } from './markers';
import type { LiveMessage, Turn } from './turns';

const PARAGRAPH = '\n\n';

/** What sets a message apart from the text before it. */
export const gapAfter = (text: string) => (text === '' || text.at(-1)?.trim() === '' ? '' : PARAGRAPH);

const messageAfter = (text: string): LiveMessage => ({ gap: gapAfter(text), text: '', shown: false });

/** A turn that other hands made has as its current message the text since its last step. */
function writingOf({ writing, text, steps }: Turn): LiveMessage {
  if (writing) return writing;
  const since = text.slice(steps.at(-1)?.textOffset ?? 0);
  if (since.trim() === '') return messageAfter(text);
  const gap = since.length < text.length && since.startsWith(PARAGRAPH) ? PARAGRAPH : '';
  return { gap, text: since.slice(gap.length), shown: true };
}

/** Never reads the text that is there: joining costs the same however long it has grown. */
export function addText(turn: Turn, delta: string): Turn {
  if (delta === '') return turn;
  const { gap, text, shown } = writingOf(turn);
  const writing = { gap, text: text + delta, shown: shown || /\S/.test(delta) };
  if (shown) return { ...turn, text: turn.text + delta, writing };
  return writing.shown ? { ...turn, text: turn.text + gap + writing.text, writing } : { ...turn, writing };
}

/** The model uses a tool: what it says after that is another message. */
export function endMessage(turn: Turn): Turn {
  const message = writingOf(turn);
  const { gap, text, shown } = message;
  if (text === '') return turn;
  if (shown && replyText(text) === '') return withoutMessage(turn, message);
  return { ...turn, writing: shown ? messageAfter(text) : { gap, text: '', shown } };
}

/** A message is complete. What came of it may have holes, and notices are no messages at all. */
export function completeMessage(turn: Turn, content: unknown, event: unknown): Turn {
  const message = writingOf(turn);
  const reply = replyText(content, event);
  if (reply !== '') return withReply(turn, message, reply);
  const notice = turn.notice ?? replyNotice(content);
  const next = notice === turn.notice ? turn : { ...turn, notice };
  if (!message.shown || replyText(message.text) !== '') return next;
  return withoutMessage(next, message);
}

/** What streamed was no reply but a placeholder for one. */
const withoutMessage = (turn: Turn, message: LiveMessage): Turn => ({
  ...turn,
  text: textBefore(turn, message),
  writing: { ...message, text: '', shown: false },
});

const textBefore = ({ text }: Turn, message: LiveMessage) =>
  text.slice(0, text.length - message.text.length - message.gap.length);

function withReply(turn: Turn, message: LiveMessage, reply: string): Turn {
  if (!message.shown || !isSameMessage(message.text, reply)) return withOtherMessage(turn, message, reply);
  // What streamed gives way only to a text that holds all of it.
  if (reply === message.text || !holds(reply.trim(), message.text.trim())) return turn;
  const text = textBefore(turn, message) + message.gap + reply;
  return { ...turn, text, writing: { ...message, text: reply } };
}

/** Whether `reply` is the message that streamed, whatever got lost or was mended: it begins or ends alike. */
function isSameMessage(streamed: string, reply: string): boolean {
  const [said, whole] = [streamed.trim(), reply.trim()];
  const half = Math.min(40, Math.ceil(said.length / 2));
  return whole.startsWith(said.slice(0, half)) || whole.endsWith(said.slice(-half)) || whole.includes(said);
}

/** Whether all of the text stands in `whole`, whatever is put in between. */
function holds(whole: string, text: string): boolean {
  let from = 0;
  for (const character of text) {
    from = whole.indexOf(character, from) + 1;
    if (from === 0) return false;
  }
  return true;
}

function withOtherMessage(turn: Turn, message: LiveMessage, reply: string): Turn {
  // It may come again, or only after the tools that it called.
  if (turn.text.includes(reply.trim())) return turn;
  const gap = message.shown ? gapAfter(message.text) : message.gap;
  return { ...turn, text: turn.text + gap + reply, writing: { gap, text: reply, shown: true } };
}

/** The run is over. Its answer may not have streamed, or not to the end. */
export function completeText(turn: Turn, answer: unknown, event: unknown): Turn {
  const { text, shown } = writingOf(turn);
  const known = shown && !(typeof answer === 'string' && isSameMessage(text, answer));
  return completeMessage(turn, known ? text : answer, event);
}

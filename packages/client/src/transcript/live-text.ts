// A run's text arrives as several messages: between two of them the model used its tools. Each message stands in a
// paragraph of its own, as the stored ones will after a reload, and none ever replaces another.

import { replyNotice, replyText } from './markers';
import type { LiveMessage, Turn } from './turns';

const PARAGRAPH = '\n\n';

/** What sets a message apart from the text before it: nothing where that ends in white space anyway. */
export const gapAfter = (text: string) => (text === '' || text.at(-1)?.trim() === '' ? '' : PARAGRAPH);

const newMessageAfter = (text: string): LiveMessage => ({ gap: gapAfter(text), text: '', shown: false });

/**
 * The message that the model is writing. A turn that comes from a reload doesn't say: there it is the text since the
 * last step.
 */
function currentMessage({ writing, text, steps }: Turn): LiveMessage {
  if (writing) return writing;
  const since = text.slice(steps.at(-1)?.textOffset ?? 0);
  if (since.trim() === '') return newMessageAfter(text);
  const gap = since.length < text.length && since.startsWith(PARAGRAPH) ? PARAGRAPH : '';
  return { gap, text: since.slice(gap.length), shown: true };
}

/**
 * Adds a piece of the current message. This runs for every few letters, so it never reads the text that is there: an
 * addition costs the same however long the text has grown.
 */
export function addText(turn: Turn, delta: string): Turn {
  if (delta === '') return turn;
  const { gap, text, shown } = currentMessage(turn);
  const writing = { gap, text: text + delta, shown: shown || /\S/.test(delta) };
  if (shown) return { ...turn, text: turn.text + delta, writing };
  return writing.shown ? { ...turn, text: turn.text + gap + writing.text, writing } : { ...turn, writing };
}

/** The model uses a tool: what it says after that is another message. */
export function endMessage(turn: Turn): Turn {
  const message = currentMessage(turn);
  if (message.text === '') return turn;
  if (!message.shown) return { ...turn, writing: { ...message, text: '' } };
  if (replyText(message.text) === '') return withoutMessage(turn, message);
  return { ...turn, writing: newMessageAfter(message.text) };
}

/**
 * The server sends a whole message once it is complete: pieces of it may have got lost on the way. `content` may also
 * be a notice of the server or a placeholder, which are not shown as text.
 */
export function completeMessage(turn: Turn, content: unknown, event: unknown): Turn {
  const message = currentMessage(turn);
  const reply = replyText(content, event);
  if (reply !== '') return withReply(turn, message, reply);
  const notice = turn.notice ?? replyNotice(content);
  const next = notice === turn.notice ? turn : { ...turn, notice };
  const streamedPlaceholder = message.shown && replyText(message.text) === '';
  return streamedPlaceholder ? withoutMessage(next, message) : next;
}

const withoutMessage = (turn: Turn, message: LiveMessage): Turn => ({
  ...turn,
  text: textBefore(turn, message),
  writing: { ...message, text: '', shown: false },
});

const textBefore = ({ text }: Turn, message: LiveMessage) =>
  text.slice(0, text.length - message.text.length - message.gap.length);

function withReply(turn: Turn, message: LiveMessage, reply: string): Turn {
  if (!message.shown || !isSameMessage(message.text, reply)) return withFurtherMessage(turn, message, reply);
  // Text that people have seen gives way only to a text that has all of it.
  if (reply === message.text || !hasAllOf(reply.trim(), message.text.trim())) return turn;
  const text = textBefore(turn, message) + message.gap + reply;
  return { ...turn, text, writing: { ...message, text: reply } };
}

/** Whether `reply` is the streamed message in full. Pieces may be missing from that one, but not at both its ends. */
function isSameMessage(streamed: string, reply: string): boolean {
  const [said, whole] = [streamed.trim(), reply.trim()];
  const half = Math.min(40, Math.ceil(said.length / 2));
  return whole.startsWith(said.slice(0, half)) || whole.endsWith(said.slice(-half)) || whole.includes(said);
}

/** Whether all characters of `text` occur in `whole` in the same order, whatever stands between them. */
function hasAllOf(whole: string, text: string): boolean {
  let from = 0;
  for (const character of text) {
    from = whole.indexOf(character, from) + 1;
    if (from === 0) return false;
  }
  return true;
}

/** Adds a message of which nothing has streamed. */
function withFurtherMessage(turn: Turn, message: LiveMessage, reply: string): Turn {
  // The event may come twice, or late, after the tools that the message called.
  if (turn.text.includes(reply.trim())) return turn;
  const gap = message.shown ? gapAfter(message.text) : message.gap;
  return { ...turn, text: turn.text + gap + reply, writing: { gap, text: reply, shown: true } };
}

/** The run is over and tells its answer, which may not have streamed, or only in part. */
export function completeText(turn: Turn, answer: unknown, event: unknown): Turn {
  const { text, shown } = currentMessage(turn);
  const isStreamedAnswer = typeof answer === 'string' && isSameMessage(text, answer);
  return completeMessage(turn, shown && !isStreamedAnswer ? text : answer, event);
}

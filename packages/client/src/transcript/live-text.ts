// A run's text arrives as several messages: between two of them the model used its tools. Each message stands in a
// paragraph of its own, as the stored ones will after a reload. It streams in pieces, and then the server tells it whole.

import { isText } from '@ruvo/protocol/values/json-record';
import { replyNotice, replyText } from './markers';
import type { LiveMessage, Turn } from './turns';

const PARAGRAPH = '\n\n';

/** What sets a message apart from the text before it: nothing where that ends in white space anyway. */
export const gapAfter = (text: string) => (text === '' || text.at(-1)?.trim() === '' ? '' : PARAGRAPH);

const newMessageAfter = (before: string): LiveMessage => ({
  gap: gapAfter(before),
  text: '',
  shown: false,
  before,
});

/** The message that the model is writing, or wrote last. In a turn that is over it is the text since the last step. */
function lastMessage({ writing, text, steps }: Turn): LiveMessage {
  if (writing) return writing;
  const since = text.slice(steps.at(-1)?.textOffset ?? 0);
  if (since.trim() === '') return newMessageAfter(text);
  const gap = since.length < text.length && since.startsWith(PARAGRAPH) ? PARAGRAPH : '';
  const said = since.slice(gap.length);
  return { gap, text: said, shown: true, whole: said };
}

const isSame = (a: string, b = '') => a.trim() === b.trim();

/** What follows a whole message is another one. */
function openMessage(turn: Turn): LiveMessage {
  const message = lastMessage(turn);
  return message.whole === undefined ? message : newMessageAfter(message.text);
}

/**
 * Adds a piece of the current message. This runs for every few letters, so it never reads the text that is there: an
 * addition costs the same however long the text has grown.
 */
export function addText(turn: Turn, delta: string): Turn {
  if (delta === '') return turn;
  const { shown, ...message } = openMessage(turn);
  const text = message.text + delta;
  const writing = { ...message, text, shown: shown || /\S/.test(delta) };
  if (shown) return { ...turn, text: turn.text + delta, writing };
  return writing.shown ? { ...turn, text: turn.text + message.gap + text, writing } : { ...turn, writing };
}

/** The model uses a tool: what it says after that is another message. */
export function endMessage(turn: Turn): Turn {
  const message = lastMessage(turn);
  if (message.text === '') return turn;
  if (!message.shown) return { ...turn, writing: { ...message, text: '' } };
  if (replyText(message.text) === '') return withoutMessage(turn, message);
  return { ...turn, writing: newMessageAfter(message.text) };
}

/** `content`: the whole message, or a notice of the server or a placeholder, which are not shown as text. */
export function completeMessage(turn: Turn, content: unknown, event: unknown): Turn {
  const last = lastMessage(turn);
  const reply = replyText(content, event);
  if (reply === '') return withNotice(turn, last, content);
  // The event may come twice, or late, after the tools that the message called.
  if (reply === last.whole || (!isSame(reply, last.text) && isSame(reply, last.before))) return turn;
  return withWhole(turn, openMessage(turn), reply);
}

/** The run is over and tells its answer once more: the message that it ends with. */
export function completeText(turn: Turn, answer: unknown, event: unknown): Turn {
  const last = lastMessage(turn);
  const reply = replyText(isText(answer) ? answer : last.text, event);
  if (reply === '') return withNotice(turn, last, answer ?? last.text);
  // A run may end with a tool, and not say anything after it.
  const isThere = last.text === '' ? isSame(reply, last.before) : turn.text.trim().endsWith(reply.trim());
  return isThere ? turn : withWhole(turn, last, reply);
}

function withNotice(turn: Turn, message: LiveMessage, content: unknown): Turn {
  const notice = turn.notice ?? replyNotice(content);
  const next = notice === turn.notice ? turn : { ...turn, notice };
  const streamedPlaceholder = message.shown && replyText(message.text) === '';
  return streamedPlaceholder ? withoutMessage(next, message) : next;
}

const withoutMessage = (turn: Turn, { gap, text }: LiveMessage): Turn => ({
  ...turn,
  text: turn.text.slice(0, turn.text.length - text.length - gap.length),
  writing: { gap, text: '', shown: false },
});

/** The server's text counts, unless people have seen more than it has. */
function withWhole(turn: Turn, message: LiveMessage, whole: string): Turn {
  const { gap, text, shown } = message;
  const seen = shown ? text : '';
  const said = whole.trim().length < seen.trim().length ? seen : whole;
  const writing = { ...message, text: said, shown: true, whole };
  if (said === seen) return turn.writing ? { ...turn, writing } : turn;
  const before = turn.text.slice(0, turn.text.length - (shown ? text.length + gap.length : 0));
  return { ...turn, text: before + gap + said, writing };
}

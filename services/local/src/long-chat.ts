/*
 * Fills a chat with a made-up conversation in which user and assistant take turns, a minute apart,
 * the last turn a minute ago. The texts follow from the question's number, so the same arguments
 * give the same words. Only the last answer can have tool steps before it, each stored as a call
 * and its result. Messages are stored in the order in which they are read.
 */
import { Chat } from './chat';
import type { Account } from './world';

const SENTENCES = [
  'The short way leads along the river, the long one over the hill.',
  'Both take about an hour.',
  'On Sundays the bridge is closed until noon, so go early or wait for the ferry.',
  'Take something to drink.',
  'There is a bench halfway up with a view over the whole valley, and on clear days as far as the sea.',
];

/**
 * A chat that has gone on for long: so many turns, with answers from one line to several screens, the last of them after so many
 * steps.
 */
export function longChat(account: Account, turns: number, steps = 0): Chat {
  const minutesAgo = (minutes: number) => Date.now() - minutes * 60_000;
  const chat = new Chat(account, `${turns} turns`, minutesAgo(turns + 1));
  for (let turn = 0; turn < turns; turn++) {
    chat.lastActive = minutesAgo(turns - turn);
    const timestamp = chat.lastActive / 1000;
    // A question and its answer share a number: turns 4 and 5 both give 3.
    const number = Math.floor(turn / 2) + 1;
    if (turn % 2 === 0) {
      chat.store({ role: 'user', content: `Question ${number}`, timestamp });
      continue;
    }
    // Of the last two turns one is the assistant's, whether the count is even or odd: with 10
    // turns as with 11 it is turn 9.
    if (turn >= turns - 2) for (let step = 1; step <= steps; step++) storeStep(chat, step, timestamp);
    chat.store({ role: 'assistant', content: answerTo(number), finish_reason: 'stop', timestamp });
  }
  return chat;
}

function storeStep(chat: Chat, step: number, timestamp: number) {
  // The result names the same id as the call, which is what ties the two together.
  const id = `call_${step}`;
  const read = { name: 'read_file', arguments: JSON.stringify({ path: `notes/${step}.md` }) };
  chat.store({
    role: 'assistant',
    content: '',
    tool_calls: [{ id, type: 'function', function: read }],
    timestamp,
  });
  chat.store({ role: 'tool', tool_call_id: id, content: '{"content":"Nothing new."}', timestamp });
}

function answerTo(question: number): string {
  // Question 3 gets no paragraph and so just its first line, question 5 gets two, and every
  // seventh gets twelve.
  const paragraphs = question % 7 === 0 ? 12 : question % 3;
  const text = Array.from({ length: paragraphs }, (_, index) => {
    // The start moves on with each paragraph and wraps around. The slice doesn't wrap: from 3 it
    // has two sentences, from 4 only one.
    const from = (question + index) % SENTENCES.length;
    return SENTENCES.slice(from, from + 3).join(' ');
  });
  return [`Answer ${question}.`, ...text].join('\n\n');
}

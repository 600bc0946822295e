import { Chat } from './chat';
import type { Account } from './world';

const SENTENCES = [
  'The short way leads along the river, the long one over the hill.',
  'Both take about an hour.',
  'On Sundays the bridge is closed until noon, so go early or wait for the ferry.',
  'Take something to drink.',
  'There is a bench halfway up with a view over the whole valley, and on clear days as far as the sea.',
];

/** A chat that has gone on for long: so many turns, with answers from one line to several screens. */
export function longChat(account: Account, turns: number): Chat {
  const minutesAgo = (minutes: number) => Date.now() - minutes * 60_000;
  const chat = new Chat(account, `${turns} turns`, minutesAgo(turns + 1));
  for (let turn = 0; turn < turns; turn++) {
    chat.lastActive = minutesAgo(turns - turn);
    const timestamp = chat.lastActive / 1000;
    const number = Math.floor(turn / 2) + 1;
    if (turn % 2 === 0) chat.store({ role: 'user', content: `Question ${number}`, timestamp });
    else chat.store({ role: 'assistant', content: answerTo(number), finish_reason: 'stop', timestamp });
  }
  return chat;
}

function answerTo(question: number): string {
  const paragraphs = question % 7 === 0 ? 12 : question % 3;
  const text = Array.from({ length: paragraphs }, (_, index) => {
    const from = (question + index) % SENTENCES.length;
    return SENTENCES.slice(from, from + 3).join(' ');
  });
  return [`Answer ${question}.`, ...text].join('\n\n');
}

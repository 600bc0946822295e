import { Chat } from './chat';
import type { Account } from './world';

const ABOUT = ['Dinner for', 'A present for', 'The way to', 'Translate a letter to', 'What to read about'];
const WHOM = ['Maria', 'the neighbours', 'the harbour', 'my landlord', 'old maps', 'the football team'];
const HOUR_MS = 3_600_000;

/** Chats that nobody sees: an automation has looked for something in each of the last hours. */
export function hiddenChats(account: Account, hours: number) {
  for (let hour = 1; hour <= hours; hour++) {
    const at = Date.now() - hour * HOUR_MS;
    const chat = new Chat(account, `Ferry notices (${hour})`, at);
    chat.background = true;
    const content = 'No ferry was cancelled.';
    chat.store({ role: 'assistant', content, finish_reason: 'stop', timestamp: at / 1000 });
  }
}

/** As many chats as somebody has after years: three in a day. */
export function manyChats(account: Account, count: number) {
  for (let n = 1; n <= count; n++) {
    const about = `${ABOUT[n % ABOUT.length]} ${WHOM[n % WHOM.length]}`;
    const at = Date.now() - n * 8 * HOUR_MS;
    const chat = new Chat(account, `${about} (${n})`, at);
    chat.store({ role: 'user', content: `${about}, please.`, timestamp: at / 1000 });
    const content = `Here is something for number ${n}.`;
    chat.store({ role: 'assistant', content, finish_reason: 'stop', timestamp: at / 1000 });
  }
}

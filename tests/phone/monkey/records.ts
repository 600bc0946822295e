// What people make outside of chats: todos, events, automations, workspaces. The service must have each once, and the phone
// must show nothing as made that it doesn't have.
import { sleep } from '../device/running-app';
import { texts } from '../device/screen';
import type { Laptop } from './laptop';
import type { Life } from './life';
import { countOf, marksIn } from './writing';

const SCREENS = ['ruvo://calendar?tab=today', 'ruvo://calendar?tab=calendar', 'ruvo://automations'];
/** What waits for the service is sent by itself, or goes back to its writer once it can't have arrived. */
const SETTLE_MS = 90_000;

export async function troublesWithRecords({ phone, written }: Life, laptop: Laptop): Promise<string[]> {
  const found: string[] = [];
  const marksThere = async () => (await laptop.records()).flatMap(([, name]) => marksIn(name));
  const textOf = (mark: string) => JSON.stringify(written.get(mark)?.text.slice(0, 60));
  for (const url of SCREENS) {
    await phone.openLink(url);
    await sleep(1000);
    const missing = async () => {
      const there = new Set(await marksThere());
      // Fields may hold anything.
      const lines = texts(await phone.look()).filter((line) => !line.startsWith('['));
      return lines.flatMap(marksIn).filter((mark) => !there.has(mark));
    };
    const begun = Date.now();
    let marks = await missing();
    while (marks.length > 0 && Date.now() - begun < SETTLE_MS) {
      await sleep(1000);
      marks = await missing();
    }
    for (const mark of marks) found.push(`only the phone has it, on ${url}: ${textOf(mark)}`);
  }
  // Who changes the later days of what repeats makes two of it.
  const once = (await laptop.records()).filter(([, , repeats]) => !repeats);
  for (const [mark, times] of countOf(once.flatMap(([, name]) => marksIn(name))))
    if (times > 1) found.push(`made ${times} times: ${textOf(mark)}`);
  return found;
}

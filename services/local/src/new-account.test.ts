// Whoever creates an account finds that things work in it as in the sample one, by their own clock.

import type { OstrelClient } from '@ruvo/client/ostrel-client';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { controlOf } from './control-client';
import { startLocalService } from './start';
import { signingPhone } from './testing/signing-phone';

const tz = 'Pacific/Auckland';

let service: Awaited<ReturnType<typeof startLocalService>>;
let client: OstrelClient;

beforeAll(async () => {
  service = await startLocalService({ port: 0, quiet: true });
  const signUp = (phone: OstrelClient) => phone.signup('noor@example.org', 'long enough', 'Noor Haddad');
  ({ client } = await signingPhone(service.url, signUp));
  const control = controlOf(service.url);
  await control.instance('running');
  await control.speed(1000);
  await client.updateSettings({ timeZone: tz });
});
afterAll(() => service.close());

/**
 * The h23 cycle counts from 00 to 23, so three in the afternoon is '15'. A missing time makes an
 * invalid date, whose text equals no expected hour, so the test fails instead of passing by
 * chance.
 */
const hourOf = (time?: string | null) =>
  new Date(time ?? '').toLocaleTimeString('en', { timeZone: tz, hour: 'numeric', hourCycle: 'h23' });

/**
 * Opens a new session for each question, so questions share the account but no chat. The streamed
 * events are ignored; the tests look at what is left behind.
 */
async function ask(text: string) {
  const { id } = await client.createSession();
  await client.chat(id, text, () => {});
}

it('reads times and plans automations by the clock of whoever wrote them', async () => {
  const { event } = await client.time.parse('Lunch with Ana tomorrow at noon', tz);
  expect(hourOf(event?.start)).toBe('12');
  const { nextRunAt } = await client.time.createAutomation({
    name: 'Morning news',
    kind: 'agent',
    trigger: { type: 'cron', cron: '0 8 * * *', tz },
    action: { prompt: 'Sum up the news.' },
  });
  expect(hourOf(nextRunAt)).toBe('08');
});

it('has a calendar, and a day to plan that leaves the night alone', async () => {
  await ask('Coffee with Mo');
  await ask('Plan my day');
  // The window runs from now to 7 × 86,400,000 ms later. The exact match below also shows that
  // planning the day by chat put no event of its own in it.
  const [from, to] = [0, 7].map((days) => new Date(Date.now() + days * 86_400_000).toISOString());
  const { events } = await client.time.events({ from: from ?? '', to: to ?? '' });
  expect(events.map(({ title, start }) => [title, hourOf(start)])).toEqual([['Coffee with Mo', '15']]);
  // The 'sv' locale writes dates as YYYY-MM-DD. The zone matters, because in Auckland the next day
  // begins while UTC is still on the one before.
  const tomorrow = new Date(Date.now() + 86_400_000).toLocaleDateString('sv', { timeZone: tz });
  const { blocks } = await client.time.planDay(tomorrow);
  expect(blocks.map(({ start }) => hourOf(start))).toEqual(['09', '09', '10']);
  // Once the proposed blocks are events, the same day has nothing left to propose.
  await Promise.all(blocks.map((block) => client.time.createEvent(block)));
  expect((await client.time.planDay(tomorrow)).blocks).toEqual([]);
});

it('shows what the assistant has remembered and set up', async () => {
  await ask('Do the long task');
  const { node } = await client.memoryNode('work/café');
  expect(node.facts?.map(({ text }) => text)).toContain(
    'The café is open until 20:00 from May to September.',
  );
  const names = (await client.time.automations()).map(({ name }) => name);
  expect(names).toContain('Back to winter hours');
});

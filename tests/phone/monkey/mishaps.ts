// What happens to the app while somebody uses it.
import type { Control } from '@ruvo/local-service/control-client';
import { pick } from './chance';
import type { Step } from './life';

/** The requests that go wrong. */
const PLACES = [
  '/',
  '/v1/',
  '/u/',
  '/chat/stream',
  'POST /u/api/sessions',
  '/messages',
  '/state',
  'GET /u/ostrel-cloud',
  'GET /v1/sessions',
  '/auth/refresh',
  '/steer',
  '/stop',
  '/approval',
  '/shopify',
];

type Fault = Parameters<Control['fault']>[0];
type How = Fault extends infer One ? (One extends Fault ? Omit<One, 'on' | 'times'> : never) : never;

/** How they do. */
const FAULTS: How[] = [
  { kind: 'answer', status: 500 },
  { kind: 'answer', status: 503, body: '<html>Bad gateway</html>' },
  { kind: 'answer', status: 429, headers: { 'retry-after': '2' } },
  { kind: 'delay', ms: 400 },
  { kind: 'delay', ms: 3000 },
  { kind: 'silence' },
  ...(['torn', 'closed', 'interrupted', 'silent'] as const).flatMap((how): How[] => [
    { kind: 'cut', after: 0, how },
    { kind: 'cut', after: 3, how },
  ]),
];

const loseSignal: Step = async (life) => {
  life.isOffline = !life.isOffline;
  await life.phone.setOffline(life.isOffline);
  return life.isOffline ? 'lose signal' : 'get signal';
};

const breakCalls: Step = async ({ control, seed }) => {
  const how = pick(seed, FAULTS, (fault) => JSON.stringify(fault))!;
  const on = pick(seed, PLACES)!;
  const times = pick(seed, [1, 2, 5], String, (count) => 1 / count)!;
  await control.fault({ ...how, on, times } as Fault);
  return `${times} × ${JSON.stringify(how)} on ${on}`;
};

const healCalls: Step = async ({ control }) => {
  await control.clearFaults();
  return 'a healthy service';
};

const changeSpeed: Step = async ({ control, seed }) => {
  const factor = pick(seed, [0.3, 1, 5, 100])!;
  await control.speed(factor);
  return `an assistant at speed ${factor}`;
};

const closeSockets: Step = async ({ control, seed }) => {
  const code = pick(seed, [1001, 1011, 4001, 4002, 4004])!;
  await control.closeSockets(code);
  return `sockets close with ${code}`;
};

const loseEvents: Step = async ({ control }) => {
  await control.skipEvents(3);
  return 'three events are lost';
};

const expireTokens: Step = async ({ control }) => {
  await control.expireTokens();
  return 'tokens expire';
};

const changeInstance: Step = async ({ control, seed }) => {
  const status = pick(seed, ['asleep', 'waking', 'running', 'draining', 'error'] as const)!;
  await control.instance(status);
  return `the instance is ${status}`;
};

/** Another device of the same account does something. */
const useLaptop: Step = async ({ control, seed }) => {
  const chats = new Set((await control.messages()).map(({ sessionId }) => sessionId));
  const chat = pick(seed, [...chats]);
  if (!chat) return;
  const how = pick(seed, ['say', 'lost', 'interrupted'] as const)!;
  const [act, words] =
    how === 'say'
      ? [control.startRun(chat, 'From the laptop: a long answer'), 'the laptop says something']
      : [control.endRun(chat, how), `a run is ${how}`];
  // Where a run goes on, no other begins; where there is none, none ends.
  return act.then(
    () => words,
    () => undefined,
  );
};

/** Paired computers come and go, and want to do things. */
const useComputer: Step = async ({ control, seed }) => {
  const computer = pick(seed, ['Studio', 'Desk'])!;
  const how = pick(`${seed} how`, ['asks', 'asks for a second', 'goes', 'comes back'])!;
  await control.computer(computer, { online: how !== 'goes' });
  if (how.startsWith('asks'))
    await control.computerAsks({ computer, summary: 'Open Notes', forMs: how === 'asks' ? 20_000 : 1000 });
  return `the computer ${computer} ${how}`;
};

const CALLS = [
  { tool: 'phone.calendar.create', args: { title: 'Tea', start: '2030-01-01T16:00:00Z' } },
  { tool: 'phone.calendar.create', args: { title: 'Coffee', start: '2030-01-02T16:00:00Z' }, limit: 1 },
  { tool: 'phone.calendar.query' },
  { tool: 'phone.contacts.search', args: { query: 'a' } },
  { tool: 'phone.location.current' },
  { tool: 'phone.apps.open', args: { app: 'maps' } },
];

/** The assistant reaches for the phone. Its answer may come much later, or never. */
const callPhone: Step = async ({ control, seed }) => {
  const call = pick(seed, CALLS, (one) => JSON.stringify(one))!;
  void control.callPhone(call).catch(() => {});
  return `the assistant calls ${call.tool}`;
};

/** Somebody wants to change the shop. It may be disconnected by then. */
const changeShop: Step = async ({ control, seed }) => {
  const risk = pick(seed, ['normal', 'high'] as const)!;
  await control.storeApproval({ title: 'lower a price', risk }).catch(() => {});
  return `a change of ${risk} risk waits in the shop`;
};

/** What happens, and how often. */
export const MISHAPS: [Step, number][] = [
  [changeShop, 1],
  [loseSignal, 8],
  [breakCalls, 12],
  [healCalls, 3],
  [changeSpeed, 2],
  [closeSockets, 3],
  [loseEvents, 1],
  [expireTokens, 2],
  [changeInstance, 2],
  [useLaptop, 3],
  [useComputer, 3],
  [callPhone, 3],
];

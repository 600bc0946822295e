// What happens to the app while somebody uses it.
import type { Control } from '@ruvo/local-service/control-client';
import { chance, pick } from './chance';
import { openLaptop } from './laptop';
import type { Step } from './life';
import { inShort, marksIn } from './writing';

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
  '/v1/edu',
  'POST /v1/edu',
  '/v1/capture/t',
  '/v1/calendar',
  '/v1/todos',
  '/v1/automations',
  '/v1/settings',
  '/v1/workspaces',
  '/knows',
  'PATCH /',
  'DELETE /',
];

/**
 * Taken from what the control accepts, so the faults here follow its type.
 */
type Fault = Parameters<Control['fault']>[0];
/**
 * Omit on a whole union would keep only the fields that all its kinds share, and lose such as
 * status or ms. The two conditions take the union apart, so each kind loses just these two fields
 * and keeps its own.
 */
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

/** How long the app may take to renew its tokens. */
const RENEWAL_MS = 10_000;

/**
 * A step's constant also names its function. planOf hands that name to pick, and live uses it in
 * the story when a step fails before it has words, so a new name can change more than the code
 * that reads it.
 */
const loseSignal: Step = async (life) => {
  // The flag is kept in the life because restart gives it to the new phone. Without it, an app
  // started again would have a signal while this step believes it has none.
  life.isOffline = !life.isOffline;
  await life.phone.setOffline(life.isOffline);
  return life.isOffline ? 'lose signal' : 'get signal';
};

const breakCalls: Step = async ({ control, seed }) => {
  const how = pick(seed, FAULTS, (fault) => JSON.stringify(fault))!;
  const on = pick(seed, PLACES)!;
  // The last function gives 1, 0.5 and 0.2 for the counts 1, 2 and 5.
  const times = pick(seed, [1, 2, 5], String, (count) => 1 / count)!;
  // The cast is needed because the spread of a union no longer shows which fields belong together.
  // A delay of 400 ms that is to hit twice becomes { kind: 'delay', ms: 400, on, times: 2 }.
  await control.fault({ ...how, on, times } as Fault);
  return `${times} × ${JSON.stringify(how)} on ${on}`;
};

/**
 * Only faults go away here. Speed, signal and the state of the instance stay as earlier steps left
 * them.
 */
const healCalls: Step = async ({ control }) => {
  await control.clearFaults();
  return 'a healthy service';
};

/**
 * The factor holds for later steps too, until this step comes again or the end of the life sets it
 * to 30.
 */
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

/**
 * It begins at 0 in a new life, so the first try goes through. A second one within ten seconds
 * returns no words, and live then leaves it out of the story and skips the checks.
 */
const expireTokens: Step = async (life) => {
  // Who is refused with a new token, too, is signed out.
  if (Date.now() - life.tokensExpiredAt < RENEWAL_MS) return;
  await life.control.expireTokens();
  // Noted after the call is answered, so the ten seconds don't begin before the tokens have
  // expired.
  life.tokensExpiredAt = Date.now();
  return 'tokens expire';
};

const changeInstance: Step = async ({ control, seed }) => {
  const status = pick(seed, ['asleep', 'waking', 'running', 'draining', 'error'] as const)!;
  await control.instance(status);
  return `the instance is ${status}`;
};

/** Another device of the same account does something. */
const useLaptop: Step = async ({ control, seed }) => {
  // A chat comes up once for each of its messages, and the set makes it one choice.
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

/** Another device deletes what the phone may be showing. */
const deleteElsewhere: Step = async ({ server, control, seed, written }) => {
  // The laptop uses the same service and throws on each answer that isn't ok, so a fault left by
  // breakCalls could hit it and count as a trouble of the app. It also means that this step ends
  // such faults for the phone.
  await control.clearFaults();
  const laptop = await openLaptop(server);
  // They sleep with the instance. And what a run has taken and not read yet is in no chat.
  const chats = (await laptop.chats().catch(() => [])).filter(({ run }) => !run);
  // It hangs on a seed of its own, apart from the one that picks what is deleted.
  const isChat = chance(`${seed} chat`) < 0.5;
  const [path, name] =
    pick(
      seed,
      isChat ? chats.map(({ id, title }) => [`/u/api/sessions/${id}`, title ?? '']) : await laptop.records(),
      ([, name]) => name!,
    ) ?? [];
  // Nothing could be picked, for example because the chats couldn't be read and came back as an
  // empty list.
  if (!path) return;
  // These messages leave the service with their chat, so the end must not call them lost. For a
  // record no chat matches and nothing is marked, and a mark that isn't in written changes only a
  // throwaway object.
  for (const mark of chats.find(({ id }) => path.endsWith(id))?.said.flatMap(marksIn) ?? [])
    Object.assign(written.get(mark) ?? {}, { dropped: true });
  await laptop.delete(path);
  return `the laptop deletes ${inShort(name!)}`;
};

/** Another device makes an event weekly that the phone may still show as a single one. */
const repeatElsewhere: Step = async ({ server, control, seed }) => {
  await control.clearFaults();
  const laptop = await openLaptop(server);
  const events = (await laptop.records()).filter(
    ([path, , repeats]) => path.includes('/calendar/') && !repeats,
  );
  const [path, name] = pick(seed, events, ([, name]) => name) ?? [];
  if (!path) return;
  await laptop.repeat(path);
  return `the laptop makes ${inShort(name!)} weekly`;
};

/**
 * The first two undo each other, so a topic can go back and forth within one life. The third moves
 * the level above.
 */
const MOVES = [
  ['people/dana', 'family/dana'],
  ['family/dana', 'people/dana'],
  ['people', 'friends'],
] as const;

/** Another device moves what the phone may be showing. */
const moveTopicElsewhere: Step = async ({ server, control, seed }) => {
  await control.clearFaults();
  const [from, to] = pick(seed, MOVES, String)!;
  // A login that fails is thrown and becomes a trouble, while a refused move below only means that
  // no step was taken.
  const laptop = await openLaptop(server);
  return laptop.moveTopic(from, to).then(
    () => `the laptop moves ${from} to ${to}`,
    () => undefined,
  );
};

/** Paired computers come and go, and want to do things. */
const useComputer: Step = async ({ control, seed }) => {
  const computer = pick(seed, ['Studio', 'Desk'])!;
  const how = pick(`${seed} how`, ['asks', 'asks for a second', 'goes', 'comes back'])!;
  // All but 'goes' put the computer online, and this is awaited first, so it is online before it
  // asks for anything.
  await control.computer(computer, { online: how !== 'goes' });
  // Both ways of asking begin with this word. They differ in how long the request stands: 20
  // seconds or one.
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
  // Waiting for the answer could use up the minute that live gives a step. The catch is needed
  // because nobody else handles this promise, and an unhandled rejection would end the process.
  void control.callPhone(call).catch(() => {});
  return `the assistant calls ${call.tool}`;
};

type Happen = (control: Control, chat: string) => Promise<unknown>;

/** What the app hears from elsewhere. Some of it is impossible at times, and then nothing happens. */
const NEWS: Record<string, Happen> = {
  'a harmless change waits in the shop': (control) =>
    control.storeApproval({ title: 'lower a price', risk: 'normal' }),
  'a risky change waits in the shop': (control) =>
    control.storeApproval({ title: 'lower a price', risk: 'high' }),
  'a coding agent gets a job': async (control) =>
    control.workOnCoding((await control.delegateCoding('A new theme')).id, 'It is half done.'),
  'a teammate wants to send an e-mail': (control) => control.raiseApproval({ tool: 'send_email' }),
  'a teammate changes their mind': async (control) =>
    control.decideApproval((await control.raiseApproval({ tool: 'files.delete' })).id, true),
  'the company becomes a school': (control) => control.openSchool(),
  'an invite to a class': (control) =>
    control.inviteToClass({ classId: 'art', name: 'Art', teacher: 'Ana Reis', role: 'student' }),
  'a web site wants a login': (control) => control.askForLogin('library.example.com', 'To renew your books'),
  'Google wants a new sign-in': (control) => control.signOutService('google'),
  'somebody wants to be paid': (control) => control.proposePayment(TICKETS),
  'a price rises': async (control) =>
    control.changePayment((await control.proposePayment(TICKETS)).id, { amountMinor: 9900 }),
  'a chat moves': (control, chat) => control.fileChat(chat, 'The shop'),
  'a workspace is proposed': (control, sessionId) =>
    control.suggestWorkspace({ sessionId, name: 'Summer trip' }),
  'a workspace has another brief': (control) => control.rewriteBrief('The shop', 'Closed on Mondays.'),
  'the assistant wakes': (control, chat) => control.wake(chat),
  'a large team begins': (control, chat) => control.largeTeam(chat),
  'another device answers': (control, chat) => control.answer(chat, 'once'),
};

/**
 * NEWS stands above and still may use this, because its functions read it only when they are
 * called, after the module has loaded. In Canadian dollars 7650 is 76.50, and the risen price of
 * 9900 is 99.00.
 */
const TICKETS = {
  merchant: { name: 'Harbour Hall' },
  purpose: 'Two tickets',
  amountMinor: 7650,
  currency: 'CAD',
  routes: { networkToken: { networkBusinessProfile: 'profile_test_harbourhall' } },
};

const hearNews: Step = async ({ control, seed }) => {
  const [words, happen] = pick(seed, Object.entries(NEWS), ([name]) => name)!;
  // News about a chat goes to the one with the latest entry in this list.
  const chat = (await control.messages()).at(-1)?.sessionId ?? '';
  // Some news takes two calls, such as raising an approval and then deciding it. A refusal of
  // either ends here without words, so live doesn't count it as a trouble.
  return happen(control, chat).then(
    () => words,
    () => undefined,
  );
};

const NOTICES = [
  'session_done',
  'session_input',
  'event_reminder',
  'automation_needs_input',
  'device_paired',
  '?',
];

/** The service's push messages may come late, twice, or about what is gone. */
const notify: Step = async ({ phone, control, seed }) => {
  const kind = pick(seed, NOTICES)!;
  // One of the two choices is a chat that doesn't exist, and before the first message both are.
  const sessionId = pick(`${seed} chat`, ['none', (await control.messages()).at(-1)?.sessionId ?? 'none'])!;
  // Picked apart from the kind, so pairs that make no sense come up too, such as an event reminder
  // with the category for payments.
  const categoryId = pick(`${seed} category`, ['approval', 'question', 'payment'])!;
  await phone.push({ kind, sessionId, categoryId, title: `News: ${kind}`, message: 'Look at this' });
  return `a notification: ${kind} with ${categoryId}`;
};

/** What happens, and how often. */
export const MISHAPS: [Step, number][] = [
  [hearNews, 6],
  [notify, 3],
  [loseSignal, 8],
  [breakCalls, 12],
  [healCalls, 3],
  [changeSpeed, 2],
  [closeSockets, 3],
  [loseEvents, 1],
  [expireTokens, 2],
  [changeInstance, 2],
  [useLaptop, 3],
  [deleteElsewhere, 3],
  [repeatElsewhere, 3],
  [moveTopicElsewhere, 2],
  [useComputer, 3],
  [callPhone, 3],
];

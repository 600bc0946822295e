/*
 * Runs the connector with its real flows against a scripted server, on a clock that moves only
 * when a test advances it. `answers` says what each call returns and `asked` records the calls
 * made, so the tests can check both the state on screen and what the server was asked. Answers
 * stay from one test to the next, the record doesn't.
 */
import '#/state/testing/mock-phone';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import { beforeEach, expect, test, vi } from 'vitest';
import { mergeConnections } from '#/features/connections/connection-cards';
import { liveOn } from '#/state/testing/phone';
import { createConnector } from './connector';

vi.mock('expo-router', () => ({ router: {} }));
vi.mock('#/design/overlays/dialog', () => ({ notice: vi.fn(), confirm: vi.fn() }));
vi.mock('#/design/overlays/toast', () => ({ toast: vi.fn() }));

/** What the server answers to each call. A list gives one after the other, and null stands for a failure. */
const server = vi.hoisted(() => ({ answers: {} as Record<string, unknown>, asked: [] as string[] }));
const { answers } = server;

vi.mock('#/state/connection/ostrel', () => {
  // A call with a string as its first argument is recorded together with it, such as
  // "declineCredential first", and otherwise by its name alone.
  const answer = (call: string) => async (id: unknown) => {
    server.asked.push(typeof id === 'string' ? `${call} ${id}` : call);
    const given = server.answers[call];
    const next = Array.isArray(given) ? given.shift() : given;
    if (next === null) throw new Error('Nobody answers.');
    // A call without a scripted answer, or with a list that has run empty, gets an empty object
    // and doesn't fail.
    return next ?? {};
  };
  // The proxy makes up a method for whatever name is read, so no call has to be declared
  // beforehand.
  return { ostrel: new Proxy({}, { get: (_, call: string) => answer(call) }) };
});

const network = new UnluckyNetwork(1, false, () => new Response());
liveOn(network);

beforeEach(() => {
  // The array is replaced, so it must be read through `server` and not be taken out of it once, as
  // `answers` is.
  server.asked = [];
});

const cardOf = (id: string) => {
  const card = mergeConnections(null).find((known) => known.id === id);
  if (!card) throw new Error(`There is no service "${id}".`);
  return card;
};
const times = (call: string) => server.asked.filter((made) => made === call).length;

async function begin(id: string, start: object) {
  answers.startConnection = start;
  const connector = createConnector(() => {});
  // Not awaited, because the clock has to move before the flow can be there.
  void connector.connect(cardOf(id));
  await network.clock.advance(100);
  const flow = connector.state.getState().flows.get(id);
  return { connector, flow };
}

test('a code that has run out is asked about no more', async () => {
  const start = { kind: 'device_code', flowId: 'f', userCode: 'A', verificationUri: '', expiresIn: 6 };
  answers.pollConnection = { state: 'connecting' };
  const { flow } = await begin('codex', start);
  // Runs far past the code's lifetime, so the count would grow if the asking went on.
  await network.clock.advance(60_000);
  expect(flow?.kind === 'device_code' && flow.phase.getState()).toBe('expired');
  expect(times('pollConnection codex')).toBe(2);
});

test('what arrives after the screen has gone changes nothing', async () => {
  let arrive = (_: unknown) => {};
  // The answer hangs until `arrive` is called, which puts it after the end of the screen.
  answers.pollConnection = new Promise((resolve) => void (arrive = resolve));
  const { connector, flow } = await begin('telegram', { kind: 'telegram_bot', mode: 'managed', flowId: 'f' });
  await network.clock.advance(2000);
  connector.end();
  arrive({ state: 'connected', account: '@late' });
  await network.clock.advance(60_000);
  // The flow keeps the phase it had, though the late answer says "connected".
  expect(flow?.kind === 'telegram_bot' && flow.state.getState().phase).toBe('wait');
  expect(times('pollConnection telegram')).toBe(1);
});

test('a form that gives way to another is declined', async () => {
  const { connector } = await begin('trello', { kind: 'secret', requestId: 'first' });
  answers.startConnection = { kind: 'secret', requestId: 'second' };
  void connector.connect(cardOf('readwise'));
  await network.clock.advance(1000);
  expect(times('declineCredential first')).toBe(1);
  expect(times('declineCredential second')).toBe(0);
  // `busy` is cleared as soon as the form is open, not when it is answered.
  expect(connector.state.getState()).toMatchObject({ busy: null, secret: { id: 'second', isOpen: true } });
});

test('a form whose answer is on its way gives way once that has arrived', async () => {
  const { connector } = await begin('trello', { kind: 'secret', requestId: 'first' });
  let arrive = () => {};
  // The answer stays unfinished, so the second form has to wait behind it.
  void connector.answerSecret(() => new Promise<void>((resolve) => void (arrive = resolve)));
  answers.startConnection = { kind: 'secret', requestId: 'second' };
  void connector.connect(cardOf('readwise'));
  await network.clock.advance(1000);
  expect(connector.state.getState().secret).toMatchObject({ id: 'first', isOpen: true });
  arrive();
  await network.clock.advance(1000);
  expect(connector.state.getState().secret).toMatchObject({ id: 'second', isOpen: true });
  // By the time the second form comes, the first has closed with its answer, and there is nothing
  // to decline.
  expect(times('declineCredential first')).toBe(0);
});

test('an account link goes on after lost answers, and can be given up until it is made', async () => {
  answers.whatsappLinkStart = { status: 'starting' };
  answers.whatsappLinkStatus = [null, { status: 'qr', qr: 'code' }, { status: 'linking' }];
  const { flow } = await begin('whatsapp', { kind: 'qr_link', via: 'edge' });
  if (flow?.kind !== 'instance_link') throw new Error('There is no link.');
  // The question after 2000 ms fails, so the next comes 3000 ms later, at 5000, and brings the
  // code. The one after it, at 7000, brings "linking". Each check falls a little after its
  // question.
  await network.clock.advance(2500);
  expect(flow.state.getState()).toEqual({ status: { status: 'starting' }, isReconnecting: true });
  await network.clock.advance(3000);
  expect(flow.state.getState()).toEqual({ status: { status: 'qr', qr: 'code' }, isReconnecting: false });
  await network.clock.advance(2000);
  expect(flow.state.getState().status).toEqual({ status: 'linking' });
  flow.cancel();
  // From "linking" on, cancelling must not undo the link.
  expect(times('whatsappUnlink')).toBe(0);
});

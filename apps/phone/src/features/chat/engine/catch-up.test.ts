/*
 * Tests how an open chat catches up with the server when answers are late, missing or out of
 * order. Each test replaces some of the server's answers, lets time pass with `later`, and
 * compares the state or the lines that show. In those lines "> " marks what the user wrote, and a
 * word in brackets tells how the reply stands.
 */
import { lostRunEvent } from '@ruvo/client/chats/chat-events';
import type { SessionHistory } from '@ruvo/client/chats/sessions-domain';
import type { MessageRow } from '@ruvo/client/transcript/turns';
import { expect, test, vi } from 'vitest';
import { newEntry } from '#/state/outbox/outbox-rules';
import { SharedDevice } from '#/state/testing/shared-device';
import { lost, never, openChat, refusal } from './testing/open-chat';
import { SimulatedApp } from './testing/simulated-app';
import { SimulatedChats } from './testing/simulated-chats';

/**
 * What the server says of a chat in which no run is going on.
 */
const idle = { activeRunId: null, runState: 'idle' };
const historyOf = async (...messages: MessageRow[]) => ({ messages, runs: [], changes: [], more: false });

test('a message whose reply never comes keeps saying so', async () => {
  const { actions, app, shown, later } = await openChat({
    sessionState: async () => idle,
    history: () => historyOf(),
    // `options` is the seventh argument. The post is accepted and then ends without a single
    // event, so the message has arrived but nothing will ever answer it.
    chat: async (...[, , , , , , options]) => options?.onAccepted?.(),
  });
  void actions.send('Hi');
  await later();
  // Coming back makes the app look again. Neither the session's state nor the history has news,
  // and that must not wipe the error.
  app.comeBack();
  await later();
  expect(shown()).toEqual(['> Hi', ' (error)']);
});

test('a message can be sent again while the app looks for news', async () => {
  let posted = 0;
  const { actions, app, later } = await openChat({
    sessionState: async () => idle,
    history: () => historyOf(),
    async chat(...[, , , , , , options]) {
      posted += 1;
      options?.onAccepted?.();
    },
  });
  void actions.send('Hi');
  await later();
  app.comeBack();
  // Checked without waiting in between, so that both retries below fall into the look.
  expect(app.engine.view.getState().doing.is).toBe('looking');
  void actions.retry();
  void actions.retry();
  await later();
  // The first post and one retry: the second press must not send the message a third time.
  expect(posted).toBe(2);
});

test('a message that was stopped too late shows once, with its answer', async () => {
  const rows: MessageRow[] = [];
  const onDone = vi.fn();
  const { actions, app, state, shown, later } = await openChat({
    sessionState: async () => idle,
    history: () => historyOf(...rows),
    chat: () => {
      const ruvo_origin = { deviceId: 'phone' };
      rows.push({ id: 1, role: 'user', content: 'Hi', ruvo_origin });
      rows.push({ id: 2, role: 'assistant', content: 'Hello' });
      // The server has stored the message and its answer, but the post itself never returns. Only
      // the history can tell of them.
      return never();
    },
  });
  app.engine.onDone(onDone);
  void actions.send('Hi');
  actions.stop();
  await later();
  expect(shown()).toEqual(['> Hi', 'Hello']);
  // The copy that was waiting to go out must be gone, or the message would show twice.
  expect(state().waiting).toEqual([]);
  expect(onDone).toHaveBeenCalledTimes(1);
});

test('a run that was resumed is followed though the server tells nothing else of it', async () => {
  let isDown = false;
  const { actions, state, later } = await openChat({
    sessionState: () => (isDown ? Promise.reject(refusal('unavailable', 503)) : Promise.resolve(idle)),
    async resumeSession() {
      // From here on the session's state is refused and `attach` stays silent, so this id is all
      // the app has to know the run by.
      isDown = true;
      return { runId: 'r9' };
    },
    attach: never,
  });
  void actions.resume();
  await later(1000);
  expect(state().doing).toMatchObject({ is: 'following', runId: 'r9' });
});

test('a chat that is opened without signal says so, though the list has a run in it', async () => {
  const server = new SimulatedChats(1);
  server.network.unlucky = false;
  // The chat's own answers bring nothing. The only news is the activity that the list passes on
  // through `hear`.
  const answers = { sessionState: lost, history: lost, attach: never };
  const app = new SimulatedApp(new SharedDevice(server.network).open(), server, answers);
  server.onActivity = (chat) => app.hear(chat);
  server.startElsewhere();
  await server.network.clock.advance(10_000);
  // Hearing of a run must neither keep the chat loading nor hide why it is empty.
  expect(app.engine.view.getState()).toMatchObject({
    turns: [],
    loading: false,
    loadError: expect.stringContaining('reach the server'),
  });
});

const said: MessageRow[] = [
  { id: 1, role: 'user', content: 'Hi' },
  { id: 2, role: 'assistant', content: 'Hello' },
];
const messagesPage = async () => ({ rows: said, more: false });

test('a question that the server tells of late shows, and the next look is spared', async () => {
  let tell = (_: object) => {};
  // Each call puts its own resolver into `tell`, so the test decides when the answer comes.
  const sessionState = vi.fn(() => new Promise<object>((resolve) => void (tell = resolve)));
  const { state, later } = await openChat({ sessionState, messagesPage, attach: never });
  // By now the chat has stopped waiting for the state and shows as idle. The answer below comes
  // after that and must still count.
  await later(15_000);
  expect(state().doing.is).toBe('idle');
  const asked = { request_id: 'ask', command: 'ls', run_id: 'r9' };
  tell({ activeRunId: 'r9', runState: 'waiting_for_approval', pendingApprovals: [asked] });
  await later(1000);
  expect(state().doing).toMatchObject({ is: 'following', live: { approvals: [{ requestId: 'ask' }] } });
  // The late answer was used, so no second request was needed.
  expect(sessionState).toHaveBeenCalledTimes(1);
});

test('a chat is asked for until it is there, and messages go out between', async () => {
  let asked = 0;
  const posted: string[] = [];
  const waiting = newEntry({ id: 'm1', sessionId: 'chat-a', text: 'More', now: Date.UTC(2030, 0, 1) });
  const { state, shown, later } = await openChat(
    {
      sessionState: () => (asked < 2 ? never() : Promise.resolve(idle)),
      // Counts the requests: the first two never answer, the third brings the conversation. The
      // session's state is silent until the second has been made.
      history: () => (++asked < 3 ? never() : historyOf(...said)),
      async chat(...[, text, , , , , options]) {
        posted.push(text);
        options?.onAccepted?.();
      },
    },
    [waiting],
  );
  await later(20_000);
  // Still loading after 20 seconds, yet the waiting message has gone out.
  expect([state().loading, posted]).toEqual([true, ['More']]);
  await later(60_000);
  // Only the first two lines are compared, since the message that was sent follows them.
  expect([state().loading, shown().slice(0, 2)]).toEqual([false, ['> Hi', 'Hello']]);
  expect(asked).toBe(3);
});

test('a chat that takes minutes to arrive is asked for once, unless it falls silent, and messages go out meanwhile', async () => {
  const posted: string[] = [];
  const asked: {
    onPiece?: () => void;
    signal?: AbortSignal | null;
    arrive(history: SessionHistory): void;
  }[] = [];
  const waiting = newEntry({ id: 'm1', sessionId: 'chat-a', text: 'More', now: Date.UTC(2030, 0, 1) });
  const { app, state, shown, later } = await openChat(
    {
      sessionState: async () => idle,
      // Keeps each request with its `onPiece`, its signal and its resolver, so that the test can
      // feed, watch or finish it.
      history: (_, options) => new Promise((arrive) => void asked.push({ ...options, arrive })),
      async chat(...[, text, , , , , options]) {
        posted.push(text);
        options?.onAccepted?.();
      },
    },
    [waiting],
  );
  const pieces = async (seconds: number) => {
    for (let second = 0; second < seconds; second++) {
      // A piece each second shows that the first request is alive, though its history isn't
      // complete.
      asked[0]?.onPiece?.();
      await later(1000);
    }
  };
  await pieces(20);
  expect(posted).toEqual(['More']);
  await pieces(60);
  app.comeBack();
  await pieces(60);
  // After 20 + 60 + 60 seconds of pieces there is still one request, and coming back in between
  // didn't add another.
  expect([state().loading, asked.length]).toEqual([true, 1]);
  // No pieces now: the silence is what brings the second request.
  await later(10_000);
  expect(asked.length).toBe(2);
  // The first request wasn't given up for the second. Whichever arrives may fill the chat.
  asked[0]?.arrive(await historyOf(...said));
  await later(100);
  expect(shown().slice(0, 2)).toEqual(['> Hi', 'Hello']);
  app.show('chat-b');
  await later(100);
  expect(asked[1]?.signal?.aborted).toBe(true);
});

test('a message that went out from another tab stays, though an older history comes after it', async () => {
  let tell = () => {};
  const isTold = new Promise<void>((resolve) => void (tell = resolve));
  // Marks the history that is held back. The last check has no such line, which shows that this
  // history wasn't taken.
  const more = { id: 3, role: 'user', content: 'From the laptop' };
  // The first answers the opening, the second the look after coming back, which ends only with
  // `tell`. Later requests get no answer.
  const histories = [historyOf(...said), isTold.then(() => historyOf(...said, more))];
  const { app, shown, later } = await openChat({
    sessionState: async () => idle,
    history: () => histories.shift() ?? never(),
  });
  app.comeBack();
  const sent = newEntry({ id: 'm1', sessionId: 'chat-a', text: 'More', now: Date.UTC(2030, 0, 1) });
  void app.outbox.reserve({ ...sent, unsure: {} });
  await later(1000);
  // The message is done while that history is still on its way, so the history can't know of it.
  void app.outbox.complete('m1');
  await later(1000);
  tell();
  await later(1000);
  expect(shown()).toEqual(['> Hi', 'Hello', '> More']);
});

test.each(['sessionRuns', 'sessionChanges', 'sessionApprovals'])(
  'messages don’t wait for %s',
  async (silent) => {
    // One of the three requests hangs in each round; the page of messages has to be enough for the
    // chat to show and be idle.
    const { state, shown, later } = await openChat({ messagesPage, [silent]: never });
    await later(1000);
    expect([state().doing.is, shown()]).toEqual(['idle', ['> Hi', 'Hello']]);
  },
);

test('how a run ended stays while the server can’t tell, and is asked for again', async () => {
  // The same moment as `startedAt` below, here in seconds and there in milliseconds.
  const rows = said.map((row) => ({ ...row, timestamp: 1_890_000_000 }));
  const failed = { state: 'failed', userText: 'Hi', startedAt: 1_890_000_000_000, error: 'Too long.' };
  const told = { ...(await historyOf(...rows)), runs: [failed] };
  // Three answers in turn: the run failed; the runs can't be told; there are none. An empty list
  // takes the error away only when `lacksRuns` isn't set.
  const histories: SessionHistory[] = [told, { ...told, runs: [], lacksRuns: true }, { ...told, runs: [] }];
  const history = async () => histories.shift() ?? told;
  const { app, state, shown, later } = await openChat({ sessionState: async () => idle, history });
  expect(shown()).toEqual(['> Hi', 'Hello (error)']);
  app.comeBack();
  await later(1000);
  expect([shown(), state().turns[1]?.error]).toEqual([['> Hi', 'Hello (error)'], 'Too long.']);
  // Nobody comes back to the app here: it asks again by itself after the incomplete answer.
  await later(10_000);
  expect(shown()).toEqual(['> Hi', 'Hello']);
});

test('a conversation that didn’t load is there before the run in it is over', async () => {
  const start = { activeRunId: 'r9', runState: 'running', userMessage: { content: 'Go on' } };
  // The first request fails and later ones succeed, while the run never ends because `attach`
  // stays silent.
  const history = vi.fn(() => historyOf(...said)).mockImplementationOnce(lost);
  const { shown, later } = await openChat({ sessionState: async () => start, history, attach: never });
  expect(shown()).toEqual(['> Go on', ' (streaming)']);
  await later(20_000);
  // The older messages go above the run that was already showing.
  expect(shown()).toEqual(['> Hi', 'Hello', '> Go on', ' (streaming)']);
});

test('the answer of a run that was lost from sight shows', async () => {
  const rows: MessageRow[] = [];
  const { actions, shown, later } = await openChat({
    sessionState: async () => idle,
    history: () => historyOf(...rows),
    async chat(...[, , onEvent, , , , options]) {
      options?.onAccepted?.();
      // Names the run and then ends without its outcome, which leaves `attach` to follow it.
      onEvent({ type: 'run.started', raw: { run_id: 'r1' } });
    },
    async attach(_, onEvent) {
      // The answer is stored just before the run is reported lost, so it can reach the screen only
      // through a history that is read afterwards.
      rows.push(...said);
      onEvent(lostRunEvent('r1'));
    },
  });
  void actions.send('Hi');
  await later();
  expect(shown()).toEqual(['> Hi', 'Hello']);
});

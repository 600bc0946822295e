/*
 * Drives a chat's actions against a simulated server and checks what shows, what waits and what
 * the server accepted. A test opens a chat with `openChat`, replacing client calls where it needs
 * a lost, refused or endless answer, then acts, lets time pass with `later` and reads `state()`,
 * the outbox, the text field or `server`. Order matters: an expectation before the next `later`
 * looks at a state in between, one after it at where things settle. Tests about an app that ends
 * or starts anew open a second `SimulatedApp` on the same device and server, so that what was
 * stored is what carries over.
 */
import { type ChatEvent, toChatEvent } from '@ruvo/client/chats/chat-events';
import type { SessionState } from '@ruvo/client/chats/chat-streams';
import type { OstrelClient } from '@ruvo/client/ostrel-client';
import { DONE_WITH_PAGE } from '@ruvo/protocol/computers/done-with-page';
import { expect, test, vi } from 'vitest';
import { unsentChats } from '#/state/chats/unsent-chats';
import { CHAT_DELETED, newEntry } from '#/state/outbox/outbox-rules';
import { forRun, lost, never, openChat, refusal } from './testing/open-chat';
import { SimulatedApp } from './testing/simulated-app';
import type { SimulatedChats } from './testing/simulated-chats';

/**
 * The id `q1` is repeated as `request_id` in the events below; that is how news about this
 * question finds its card.
 */
const approval = { runId: 'r1', requestId: 'q1', command: 'rm x', description: '', choices: ['once'] };
/**
 * `lastSeq` is 3, so events that tests send by hand carry `seq: 4`, the next one after what the
 * snapshot covers.
 */
const asking: SessionState = {
  activeRunId: 'r1',
  runState: 'waiting_for_approval',
  lastSeq: 3,
  runStartSeq: 1,
  pendingApprovals: [approval],
};

// The last column is the state of the card afterwards. A call that got lost settles nothing, so
// the card stays as pending as it was before.
test.each([
  ['taken', async () => ({ ok: true }), 'approved'],
  [
    'answered by a countdown',
    async () => ({ ok: false, answered: { choice: 'once', via: 'timer' } }),
    'timer',
  ],
  ['gone', async () => ({ ok: false }), 'expired'],
  ['not heard', lost, 'pending'],
] as const)('an answer to an approval that is %s', async (_, answerApproval, outcome) => {
  const { actions, state } = await openChat({
    sessionState: async () => asking,
    // The stream stays open and silent. Whatever changes on the card can therefore come from
    // nothing but the result of `answerApproval`.
    attach: () => new Promise(() => {}),
    answerApproval: answerApproval as OstrelClient['answerApproval'],
  });
  // No event has asked for this approval: the card is made from `pendingApprovals` when the chat
  // catches up with the run and builds its live turn.
  const turn = state().turns.at(-1);
  const asked = turn?.approvals?.[0];
  expect(asked?.state).toBe('pending');
  if (turn && asked) await actions.answer(turn.id, asked, 'once');
  expect(state().turns.at(-1)?.approvals?.[0]?.state).toBe(outcome);
});

// In the third case neither question has an id and the command is `rm x` both times. The
// description, empty before and "On a Mac" now, is all that tells them apart, so a comparison by
// id or command alone would let the old answer through to the new question.
test.each([
  ['answered already', 'q1', 'approval.responded', { request_id: 'q1', choice: 'deny' }],
  ['replaced by another', 'q1', 'approval.request', { request_id: 'q1', command: 'rm y' }],
  [
    'replaced by one with other words',
    null,
    'approval.request',
    { command: 'rm x', description: 'On a Mac' },
  ],
  ['over with its run', 'q1', 'run.cancelled', {}],
])('a question that is %s takes no answer from its old card', async (_, requestId, type, news) => {
  // Keeps the listener of each connection. As the promise of `attach` never settles, the
  // connection counts as open and the test can speak through `hear[0]` whenever it likes.
  const hear: ((event: ChatEvent) => void)[] = [];
  const answerApproval = vi.fn();
  const { actions, state } = await openChat({
    sessionState: async () => ({ ...asking, pendingApprovals: [{ ...approval, requestId }] }),
    attach: (_id, onEvent) => new Promise(() => hear.push(onEvent)),
    answerApproval,
  });
  const turn = state().turns.at(-1);
  // Taken before the news arrives, as by a finger that is already on its way to the button.
  const [card] = turn?.approvals ?? [];
  const data = JSON.stringify({ run_id: 'r1', seq: 4, ...news });
  hear[0]?.(toChatEvent({ event: type, data }));
  // The card in hand still says pending after the news, because the turns in the state are
  // replaced and not altered in place. An action that trusted the card it is given would send the
  // answer.
  expect(card?.state).toBe('pending');
  if (turn && card) await actions.answer(turn.id, card, 'once');
  expect(answerApproval).not.toHaveBeenCalled();
});

test('an answer that only got lost on its way back counts', async () => {
  const hear: ((event: ChatEvent) => void)[] = [];
  const { actions, state, later } = await openChat({
    sessionState: async () => asking,
    attach: (_id, onEvent) => new Promise(() => hear.push(onEvent)),
    // The order is the point: the stream reports the answer first, then the call itself fails. The
    // failure must neither set the card back to pending nor leave an error behind.
    async answerApproval() {
      const data = JSON.stringify({ run_id: 'r1', seq: 4, request_id: 'q1', choice: 'once' });
      hear[0]?.(toChatEvent({ event: 'approval.responded', data }));
      return lost();
    },
  });
  const turn = state().turns.at(-1);
  const [card] = turn?.approvals ?? [];
  if (turn && card) await actions.answer(turn.id, card, 'once');
  await later(100);
  expect(state()).toMatchObject({ error: null, turns: [{ approvals: [{ state: 'approved' }] }] });
});

test('an answer that the server took counts, though the run ended before it said so', async () => {
  const hear: ((event: ChatEvent) => void)[] = [];
  // Read anew at each call of `sessionState`, so that a look after the end of the run finds it
  // idle and no longer asking.
  let run = asking;
  const { actions, state } = await openChat({
    sessionState: async () => run,
    attach: (_id, onEvent) => new Promise(() => hear.push(onEvent)),
    async answerApproval() {
      run = { runState: 'idle' };
      // The end of the run is heard before `ok: true` is returned. By then the run is no longer
      // followed, yet the late yes still has to reach its card.
      hear[0]?.(toChatEvent({ event: 'run.completed', data: JSON.stringify({ run_id: 'r1', seq: 4 }) }));
      return { ok: true };
    },
  });
  const turn = state().turns.at(-1);
  const [card] = turn?.approvals ?? [];
  if (turn && card) await actions.answer(turn.id, card, 'once');
  expect(state().turns.at(-1)?.approvals).toMatchObject([{ state: 'approved' }]);
});

test('a message that a run from elsewhere is in the way of goes back to its writer', async () => {
  const { app, server, actions, state, later } = await openChat();
  // The phone hasn't been told of this run. The message sent right after it finds out by running
  // into it.
  server.startElsewhere();
  actions.send('Mine');
  await later(1000);
  expect(app.field.view.getState()).toEqual(['Mine']);
  expect(state().error).toBe(
    'Running on another device. Your message is back in the box; send it when this finishes.',
  );
  expect(state().waiting).toEqual([]);
  await later();
  // Once the other run is over, the conversation has its message and its answer. "Mine" is in
  // neither the turns nor the queue: it lives in the text field alone, so it can't be sent twice.
  expect(state().turns.map(({ role, text }) => (role === 'user' ? text : role))).toEqual([
    expect.stringContaining('elsewhere'),
    'assistant',
  ]);
  expect(state().error).toBeNull();
});

test('who is done with a page on two devices at once is told so, and nothing comes back', async () => {
  const { app, server, actions, state, later } = await openChat();
  server.startElsewhere(DONE_WITH_PAGE);
  actions.send(DONE_WITH_PAGE);
  await later(1000);
  // Unlike an ordinary message in the same situation, this one isn't put back in the field: the
  // run in the way was begun with the very same words, so there is nothing left to say.
  expect([app.field.view.getState(), state().waiting]).toEqual([[], []]);
  expect(state().error).toBe('You told Ruvo already, on another device.');
  await later();
  expect(server.textsOf('phone')).toEqual([]);
});

test.each([
  ['lost', lost],
  ['refused', () => Promise.reject(refusal('run_active'))],
])('who was done with an earlier page elsewhere is heard, also when the first try is %s', async (_, fail) => {
  const { app, server, actions, state, later } = await openChat();
  server.startElsewhere(DONE_WITH_PAGE);
  // Lets the other run end first. The same words from elsewhere are then about an earlier page,
  // and must not be taken as proof that this one has been told.
  await later();
  // The first post fails and the next goes through to the simulated server, so the message has to
  // survive one failure without being mistaken for one that is done with.
  vi.spyOn(app.host.delivery, 'post').mockImplementationOnce(fail);
  actions.send(DONE_WITH_PAGE);
  await later();
  expect([state().error, server.textsOf('phone')]).toEqual([null, [DONE_WITH_PAGE]]);
});

test('who is done with a page while Ruvo answers something else is heard after that', async () => {
  const { app, server, actions, state, later } = await openChat();
  // This run was begun with other words than the message, so it tells Ruvo nothing about the page.
  // The message waits for its end and goes out by itself.
  server.startElsewhere();
  actions.send(DONE_WITH_PAGE);
  await later();
  expect([app.field.view.getState(), state().waiting]).toEqual([[], []]);
  expect(server.textsOf('phone')).toEqual([DONE_WITH_PAGE]);
});

test('a message for a deleted chat waits where its writer finds it, and can begin a new one', async () => {
  const { app, server, actions, later } = await openChat();
  server.chats.clear();
  actions.send('Kept');
  await later();
  // With an empty list of chats, the row can come from nothing but the outbox. It is the one way
  // to reach the message now that its chat is gone.
  const [row] = unsentChats(app.outbox.all(), []);
  expect(row?.title).toBe('Kept');
  app.show(row?.id ?? '');
  const { waiting } = app.engine.view.getState();
  expect(waiting).toMatchObject([{ text: 'Kept', state: 'failed', lastError: CHAT_DELETED }]);

  // Trying again here can't mean the same chat, which no longer exists. The text arrives in a new
  // one, and the outbox is empty afterwards, so nothing is left to be sent a second time.
  app.engine.actions.retryQueued(waiting[0]?.id ?? '');
  await later();
  expect(server.textsOf('phone')).toEqual(['Kept']);
  expect(app.outbox.all()).toEqual([]);
});

/**
 * Neither the run nor the history can be asked for, so whatever a chat shows has to come from what
 * the device has stored.
 */
const cutOff = { sessionState: lost, history: lost };

/**
 * A complete history of one message: `more: false` says that there is nothing earlier to load.
 */
const historyOf = (content: string) => ({
  messages: [{ id: 1, role: 'user', content, timestamp: 1 }],
  runs: [],
  changes: [],
  more: false,
});

test('a chat that goes on where another ended begins with its message and title', async () => {
  const createSession = vi.fn(async () => ({ id: 'chat-a', title: null }));
  const { app, server, later } = await openChat({ createSession });
  app.show('new-1');
  app.engine.actions.begin({ text: 'Go on', title: 'Lisbon (continued)' });
  await later();
  // The title goes to the server as the chat is created, and the message follows into the chat
  // whose id came back.
  expect(createSession).toHaveBeenCalledWith('Lisbon (continued)');
  expect(server.accepted).toMatchObject([{ text: 'Go on', chat: 'chat-a' }]);
});

// `untold` is a mode chosen on the phone just before going on, `told` one that the server already
// has for the chat. In the first row the result must be `auto`, in the others `manual`.
test.each([
  ['new', 'auto', null],
  ['new', undefined, 'manual'],
  ['branched', undefined, 'manual'],
] as const)('a %s chat asks as much as the one it comes from', async (kind, untold, told) => {
  const setSessionModel = vi.fn(async () => ({}) as never);
  const { app, server, actions, state, later } = await openChat({
    async approvalState() {
      // A mode that reached the simulated server counts before the one from the table. With
      // neither, the chat falls back to `smart`.
      const sessionMode = server.chats.get('chat-a')?.mode ?? told;
      return { mode: 'smart', sessionMode, effective: sessionMode ?? 'smart' };
    },
    sessionModel: async () => ({ tiers: [], default: 'smart', choice: 'fast', effective: 'fast' }),
    setSessionModel,
    branchSession: async () => ({ session: { id: server.open('branch').id, title: null }, text: 'Go on' }),
  });
  actions.send('First');
  await later();
  // Not awaited on purpose: going on elsewhere has to take the choice along even while it is still
  // on its way to the server.
  if (untold) void actions.choose({ approvalMode: untold });
  if (kind === 'new') {
    // `continueWith` hands back what the new chat is to begin with, and `begin` takes it there. It
    // can be null, when the mode of this chat can't be learned.
    const continued = actions.continueWith({ text: 'Go on' });
    await later();
    const first = await continued;
    app.show('new-1');
    if (first) app.engine.actions.begin(first);
  } else {
    const branch = await actions.branchFrom(state().turns[0]?.id ?? '');
    app.show(branch?.id ?? '');
    app.engine.actions.send('Go on');
  }
  await later();
  expect(server.accepted.at(-1)).toMatchObject({ text: 'Go on', mode: untold ?? told });
  // The model is carried over as well: `fast` is the choice of the first chat, and it has to be
  // set for the session that shows now.
  expect(setSessionModel).toHaveBeenCalledWith(app.engine.view.getState().sessionId, 'fast');
});

test('nothing goes on elsewhere while nobody can tell how much the chat asks', async () => {
  const branchSession = vi.fn();
  const { actions, state, later } = await openChat({ approvalState: lost, branchSession });
  actions.send('First');
  await later();
  expect(await actions.continueWith({ text: 'Go on' })).toBeNull();
  expect(await actions.branchFrom(state().turns[0]?.id ?? '')).toBeNull();
  // `branchSession` isn't even called. The mode is asked for first, as a branch made without
  // knowing it could ask less than the chat it comes from.
  expect([state().error, branchSession.mock.calls]).toEqual([expect.stringMatching(/connection/), []]);
});

test('a choice that got lost reaches the server without a message', async () => {
  const setSessionApprovalMode = vi.fn().mockImplementationOnce(lost).mockResolvedValue({});
  const { actions, later } = await openChat({ setSessionApprovalMode });
  const told = actions.choose({ approvalMode: 'manual' });
  // Time enough for the second try. The promise of `choose` stays open across the lost call and
  // tells how the choice ended, here with true.
  await later();
  expect(await told).toBe(true);
  expect(setSessionApprovalMode).toHaveBeenCalledTimes(2);
});

test('a message that waited goes out in the mode that the chat was given elsewhere since', async () => {
  // `auto` was chosen while the chat was seen in `smart`. The server now says `manual`, so
  // somebody has decided since, and the stored choice is outdated: it is dropped and the message
  // goes out without it.
  const opening = { id: 'chat-a', approvalMode: 'auto', seenMode: 'smart' } as const;
  const waiting = newEntry({
    id: 'm1',
    sessionId: 'chat-a',
    text: 'Clean up',
    opening,
    now: Date.UTC(2030, 0),
  });
  const setSessionApprovalMode = vi.fn();
  const approvalState = async () => ({ mode: 'smart', sessionMode: 'manual', effective: 'manual' }) as const;
  const { server, state, later } = await openChat({ setSessionApprovalMode, approvalState }, [waiting]);
  await later();
  expect([server.textsOf('phone'), state().waiting]).toEqual([['Clean up'], []]);
  expect(setSessionApprovalMode).not.toHaveBeenCalled();
});

test('a new chat does without a model that the server refuses, and says so', async () => {
  const { app, server, later } = await openChat({
    setSessionModel: async () => Promise.reject(refusal('tier_unavailable')),
  });
  app.show('new-1');
  void app.engine.actions.choose({ modelTier: 'smart' });
  void app.engine.actions.send('Hi');
  await later();
  expect(server.textsOf('phone')).toEqual(['Hi']);
  // A model is a matter of taste, so the message doesn't wait for it. The choice is cleared from
  // `opening`, or it would be tried again, and the error names what was left out.
  expect(app.engine.view.getState()).toMatchObject({ opening: null, error: expect.stringMatching(/model/) });
});

test('a refused approval mode holds the first message until its writer takes the one that the chat has', async () => {
  const setSessionApprovalMode = vi.fn(async () => Promise.reject(refusal('policy', 403)));
  const { app, server, later } = await openChat({
    setSessionApprovalMode,
    approvalState: async () => ({ mode: 'smart', sessionMode: null, effective: 'smart' }),
  });
  app.show('new-1');
  void app.engine.actions.choose({ approvalMode: 'manual' });
  void app.engine.actions.send('Hi');
  await later();
  // Unlike a refused model, a refused mode holds the message back: it would otherwise run under
  // `smart` although its writer asked for `manual`.
  expect(server.textsOf('phone')).toEqual([]);
  const [message] = app.engine.view.getState().waiting;
  expect(message).toMatchObject({ state: 'failed', offeredMode: 'smart' });

  // Trying again is how the writer agrees to `offeredMode`. `manual` is not asked for once more,
  // which is why the count of calls stays at one.
  app.engine.actions.retryQueued(message?.id ?? '');
  await later();
  expect(server.textsOf('phone')).toEqual(['Hi']);
  expect(setSessionApprovalMode).toHaveBeenCalledTimes(1);
});

test('after a refused choice, the one before it still reaches the server', async () => {
  const setSessionApprovalMode = vi
    .fn()
    .mockImplementationOnce(lost)
    .mockRejectedValueOnce(refusal('policy', 403))
    .mockResolvedValue({});
  const { actions, later } = await openChat({ setSessionApprovalMode });
  void actions.choose({ approvalMode: 'manual' });
  // A second is too short for the lost choice to be tried again. `auto` therefore comes in
  // between, and the calls read manual, auto, manual.
  await later(1000);
  const refused = actions.choose({ approvalMode: 'auto' });
  await later();
  expect(await refused).toBe(false);
  // The refused `auto` ends with false, but it must not take `manual` with it: that one was lost,
  // not refused, and is still owed to the server.
  expect(setSessionApprovalMode.mock.calls.map(([, mode]) => mode)).toEqual(['manual', 'auto', 'manual']);
});

test('a message that is on its way is not kept as one that was sent', async () => {
  const { device, actions, later } = await openChat({
    history: async () => historyOf('Earlier'),
    // The request never settles, so "Hi" stays on its way for the whole test.
    chat: () => new Promise(() => {}),
  });
  actions.reload();
  actions.send('Hi');
  await later(1000);
  // Were "Hi" stored among the turns, the next start would show it as part of the conversation
  // although nobody knows whether it arrived.
  expect(JSON.parse(device.texts.get('turns.chat-a') ?? '')).toMatchObject([{ text: 'Earlier' }]);
});

test('a chat that was left at once keeps what shows of it without signal', async () => {
  const { device, server, actions, later } = await openChat();
  actions.send('Hi');
  await later();
  // A new start on the same storage, this time cut off from the server's word about the chat.
  const app = new SimulatedApp(device.open(), server, cutOff);
  app.show('new-1');
  await later(100);
  app.show('chat-a');
  await later(100);
  // `loading` has to end although both questions failed, and the stored message and its answer are
  // shown in place of an empty chat.
  expect(app.engine.view.getState()).toMatchObject({ loading: false, turns: [{ text: 'Hi' }, {}] });
});

test('an answer that was overtaken by a later one changes nothing', async () => {
  const slow: ((answer: ReturnType<typeof historyOf>) => void)[] = [];
  let asked = 0;
  const { app, state, later } = await openChat({
    // The first question hangs until the test answers it; later ones get "After" at once.
    history: async () => (asked++ === 0 ? new Promise((answer) => slow.push(answer)) : historyOf('After')),
  });
  await later();
  app.comeBack();
  await later();
  // The older answer comes last. If the order of arrival decided, "Before" would replace the newer
  // history.
  for (const answer of slow) answer(historyOf('Before'));
  await later();
  expect(state().turns).toMatchObject([{ text: 'After' }]);
});

test('a stopped run ends, and the next message waits for that', async () => {
  const { server, actions, state, later } = await openChat();
  actions.send('First');
  await later(1000);
  actions.stop();
  // A second tap while the first is under way must do no harm.
  actions.stop();
  await later(100);
  // Asking for a stop doesn't end the reply. It goes on as streaming, marked `stopping`, until the
  // end of the run is known.
  expect(state().doing).toMatchObject({ is: 'streaming', stopping: true });
  await later();
  expect(state().turns.map(({ status }) => status)).toEqual(['done', 'stopped']);
  actions.send('Second');
  await later();
  expect(server.accepted.map(({ text }) => text)).toEqual(['First', 'Second']);
});

test('what waits is held before the run can end: another tab would send it at once', async () => {
  const { app, device, actions, later } = await openChat();
  // Records what the device has stored at the very moment the server is asked to stop. Looking
  // afterwards would not show which of the two came first.
  const stored = vi.fn();
  vi.spyOn(app.host.client, 'stopRun').mockImplementation(async () => {
    stored(device.texts.get('ostrel.outbox.v1'));
    return true;
  });
  actions.send('Go');
  await later(500);
  actions.send('And this');
  await later(10);
  actions.stop();
  await later(100);
  expect(stored.mock.calls).toEqual([[expect.stringContaining('"held"')]]);
});

test('what a run was given and hasn’t read is held when it is stopped', async () => {
  const { server, actions, state, later } = await openChat();
  actions.send('Go');
  await later(500);
  actions.send('And this');
  await later(10);
  // Time passes while the action is under way, and both are awaited together. The message is then
  // `delivered`: the run has it, but hasn't read it.
  await Promise.all([actions.steerNow(state().waiting[0]?.id ?? ''), later(200)]);
  expect(state().waiting).toMatchObject([{ steer: { state: 'delivered' } }]);
  actions.stop();
  await later();
  expect(state().waiting).toMatchObject([{ text: 'And this', steer: { state: 'held' } }]);
  // The server took "And this" once, as an addition to the run. After the stop it is held on the
  // phone and not sent again by itself.
  expect(server.accepted.map(({ text }) => text)).toEqual(['Go', 'And this']);
});

test('a message that was stopped before it arrived is not tried again by itself', async () => {
  const { actions, state, later } = await openChat({
    chat: lost,
  });
  actions.send('Hi');
  // No time passes between the two calls, so the stop comes before anything is known of the
  // message's arrival.
  actions.stop();
  await later();
  expect(state().waiting).toMatchObject([{ state: 'failed', lastError: 'You stopped Ruvo.' }]);
});

test('a stop that the server never answers can be asked for again', async () => {
  const { actions, state, later } = await openChat({
    sessionState: async () => asking,
    attach: () => new Promise(() => {}),
    stopRun: () => new Promise(() => {}),
  });
  actions.stop();
  await later();
  // `stopping` goes back to false, since a reply that stayed marked as stopping would leave no way
  // to ask again.
  expect(state()).toMatchObject({ error: "Couldn't stop it. Try again.", doing: { stopping: false } });
});

// `isHeard` says whether the stop reached the server. The phone gets no answer in either case, so
// it can't tell the two apart until it learns how the run ended.
test.each([
  ['goes out when that ends by itself', false, ['Go', 'And this']],
  ['goes out when that ends by itself after its writer left', false, ['Go', 'And this'], true],
  ['is held when it was stopped after all', true, ['Go']],
  ['is held when it was stopped after its writer left', true, ['Go'], true],
] as const)(
  'what waits for a run that seems not to stop %s',
  async (_, isHeard, accepted, leaves: boolean = false) => {
    const { app, server, actions, state, later } = await openChat();
    const { client } = app.host;
    // Bound before the spy takes its place; calling `client.stopRun` inside the mock would call
    // the mock itself.
    const stopRun = client.stopRun.bind(client);
    vi.spyOn(client, 'stopRun').mockImplementation(async (id) => {
      if (isHeard) await stopRun(id);
      return lost();
    });
    actions.send('Go');
    await later(500);
    actions.send('And this');
    await later(10);
    actions.stop();
    await later(100);
    // Left out when the stop was heard: the run may then be over already, and the state after 100
    // ms is a different one.
    if (!isHeard) {
      expect(state()).toMatchObject({
        error: "Couldn't stop it. Try again.",
        waiting: [{ steer: { state: 'queued' } }],
      });
    }
    if (leaves) app.show('new-1');
    await later();
    expect(server.accepted.map(({ text }) => text)).toEqual(accepted);
    app.show('chat-a');
    const { error, waiting } = app.engine.view.getState();
    // With the run stopped, "And this" is held for its writer to decide. With the run ended by
    // itself, it was sent and nothing waits.
    expect([error, waiting.map(({ steer }) => steer?.state)]).toEqual([null, isHeard ? ['held'] : []]);
  },
);

test('who comes back to a run finds in the conversation what it has, and beside it only what it may have', async () => {
  // Messages given to run `r1` of which the phone doesn't know whether they arrived, hence
  // `unsure`.
  const given = (text: string, more = {}) =>
    forRun(text, { state: 'queued', unsure: true, runId: 'r1', ...more });
  // The history has "Read" as a message that steered the run. That settles it: it shows as a turn
  // and leaves the queue.
  const read = { id: 2, role: 'user', content: 'Read', display_kind: 'steer', timestamp: 2 };
  const { state, later } = await openChat(
    {
      sessionState: async () => asking,
      attach: never,
      history: async () => ({ ...historyOf('Go'), messages: [...historyOf('Go').messages, read] }),
    },
    [given('Taken', { taken: true }), given('Read'), given('Lost')],
  );
  await later(1000);
  // "Read" comes from the history, "Taken" from what the phone knows of it. As the history doesn't
  // have "Taken" yet, it also stays in the outbox as `delivered`, while "Lost" is still just
  // queued.
  expect(state().turns.flatMap(({ steered, text }) => (steered ? text : []))).toEqual(['Read', 'Taken']);
  expect(state().waiting.map(({ text, steer }) => [text, steer?.state])).toEqual([
    ['Taken', 'delivered'],
    ['Lost', 'queued'],
  ]);
});

test('the last request is sent again with what was added to it, and nothing that Ruvo wasn’t asked for', async () => {
  const { app, server, actions, state, later } = await openChat();
  // Puts other rows in the place of the history and has the chat load them, so one test can look
  // at two conversations.
  const asks = (...rows: object[]) => {
    const history = { ...historyOf(''), messages: rows as never };
    vi.spyOn(app.host.client, 'history').mockResolvedValue(history);
    actions.reload();
    return later(1000);
  };
  const request = [
    { id: 1, role: 'user', content: 'Write the invitation', timestamp: 1 },
    { id: 2, role: 'user', content: 'And mail it to Ana', timestamp: 2, display_kind: 'steer' },
    { id: 3, role: 'assistant', content: 'Done', timestamp: 3 },
  ];
  await asks(
    ...request,
    { id: 4, role: 'user', content: '[RUVO WAKE] It is noon.', timestamp: 4 },
    { id: 5, role: 'assistant', content: 'Lunch!', timestamp: 5 },
  );
  expect(state().turns).toHaveLength(4);
  // The last answer follows a wake and not something the writer asked for. Sending the invitation
  // again because of it would repeat a request that was answered long before, so nothing goes out.
  await actions.retry();
  await later();
  expect(server.accepted).toEqual([]);
  await asks(...request);
  await actions.retry();
  await later(1000);
  // The addition is part of what was asked, so both texts go out as one message, joined by a line
  // break. The first alone would lose the mail to Ana.
  expect(server.accepted.map(({ text }) => text)).toEqual(['Write the invitation\nAnd mail it to Ana']);
});

test('a chat that the server refuses is asked for once, whatever waits in it', async () => {
  const history = vi.fn(() => Promise.reject(refusal('forbidden', 403)));
  // A message that waits is a reason of its own to ask for the conversation, and could turn one
  // refusal into a series of them.
  const { later } = await openChat({ history }, [forRun('Held', { state: 'held' })]);
  await later();
  expect(history).toHaveBeenCalledTimes(1);
});

test('a chat that was deleted while the phone slept is found out', async () => {
  const { app, server, actions, later } = await openChat();
  actions.send('Hi');
  await later();
  const checkChat = vi.spyOn(app.host.delivery, 'checkChat');
  server.chats.clear();
  app.comeBack();
  await later();
  expect(checkChat).toHaveBeenCalledWith('chat-a');
});

test('a stop says so when nobody can tell what to stop', async () => {
  const { actions, state, later } = await openChat({
    sessionState: lost,
    // The server accepts the message but never sends an event that names the run. With
    // `sessionState` lost too, there is no id that a stop could be asked for.
    chat: (...[, , , , , , options]) => new Promise(() => options?.onAccepted?.()),
  });
  actions.send('Hi');
  await later(1000);
  actions.stop();
  // The stop looks for a run for a while before it gives up, so the error is not expected at once.
  await later(6000);
  expect(state().error).toBe("Couldn't stop it. Try again.");
});

test('a message for a run stays open for editing when that run has read it', async () => {
  const hear: ((event: ChatEvent) => void)[] = [];
  const { actions, state, later } = await openChat(
    {
      // The run is there at the first look, and over for every look after the stream was opened.
      sessionState: async () => (hear[0] ? { activeRunId: null } : asking),
      attach: (_id, onEvent) => new Promise(() => hear.push(onEvent)),
      messages: async () => [{ role: 'user', content: 'Faster', display_kind: 'steer' }],
    },
    [forRun('Faster', { state: 'queued', unsure: true })],
  );
  actions.editSteer('Faster');
  hear[0]?.({ type: 'run.completed', raw: { run_id: 'r1' } });
  await later();
  // The conversation shows that the run has read "Faster", which would normally take it from the
  // queue. As it is open for editing, it stays until that ends, or the text would vanish under the
  // writer's hands.
  expect(state().waiting).toMatchObject([{ text: 'Faster' }]);
  actions.cancelEditSteer();
  await later();
  expect(state().waiting).toEqual([]);
});

test('an answer that nobody could hear to its end is looked for, not asked for twice', async () => {
  const keys: unknown[] = [];
  const { actions, state, later } = await openChat({
    sessionState: async () => ({ activeRunId: null, runState: 'idle' }),
    attach: () => Promise.reject(refusal('forbidden', 403)),
    chat: async (...[, , onEvent, , , , options]) => {
      keys.push(options?.idempotencyKey);
      if (keys.length > 1) throw refusal('duplicate_message');
      options?.onAccepted?.();
      // The request ends after one piece of text with no end of the run, and listening again is
      // refused. What was heard stays, marked with `error`.
      onEvent({ type: 'assistant.delta', raw: { run_id: 'r1', delta: 'Well' } });
    },
  });
  actions.send('Hi');
  await later(100);
  expect(state().turns.at(-1)).toMatchObject({ role: 'assistant', status: 'error' });
  actions.retry();
  actions.retry();
  await later();
  // Two taps make one more request, under the same key as the first. That key lets the server
  // answer `duplicate_message` and not run the message a second time.
  expect(keys).toEqual([keys[0], keys[0]]);
  expect([state().waiting, state().doing.is]).toEqual([[], 'idle']);
});

test('a rewritten message takes the place of everything from there on', async () => {
  const { actions, state, later, server } = await openChat();
  for (const text of ['First', 'Second']) {
    actions.send(text);
    await later();
  }
  void actions.editMessage(state().turns[0]?.id ?? '', 'First, but better');
  await later();
  expect(
    state()
      .turns.filter(({ role }) => role === 'user')
      .map(({ text }) => text),
  ).toEqual(['First, but better']);
  // Not in the order of sending: the rewritten text was sent last and stands before "Second".
  expect(server.textsOf('phone')).toEqual(['First', 'First, but better', 'Second']);
});

test.each([true, false])(
  'so does one whose rewriting got no answer, whether or not the server had done it: %s',
  async (isDone) => {
    const { app, server, actions, state, later, shown } = await openChat();
    server.namesMessages = false;
    actions.send('First');
    await later();
    const rewind = app.host.client.rewindSession.bind(app.host.client);
    vi.spyOn(app.host.client, 'rewindSession').mockImplementationOnce(async (id, messageId) => {
      // The server either takes the old messages away or doesn't, and the phone hears nothing in
      // both cases. It has to find out before it sends the new text.
      if (isDone) await rewind(id, messageId);
      return lost();
    });
    void actions.editMessage(state().turns[0]?.id ?? '', 'Better');
    await later(5000);
    // The new text shows in its place while the outcome is still open.
    expect(shown()[0]).toBe('> Better');
    await later();
    expect(shown()).toEqual(['> Better', expect.any(String)]);
    expect(server.textsOf('phone')).toEqual(['Better', 'First']);
  },
);

/** Sends "First", and writes it anew in an app that ends after so many milliseconds. */
async function endInEdit(ms: number, meanwhile: (server: SimulatedChats) => void = () => {}) {
  const { app, device, server, actions, state, later } = await openChat();
  actions.send('First');
  await later();
  void actions.editMessage(state().turns[0]?.id ?? '', 'Better');
  await later(ms);
  // The rewriting may be cut off anywhere: before the server heard of it, between taking the old
  // message away and sending the new one, or after both. What `meanwhile` does to the server
  // happens while no app is running.
  app.end();
  meanwhile(server);
  await later();
  // Starts from what the device stored, so an unfinished rewriting has to be found and completed
  // from there.
  const next = new SimulatedApp(device.open(), server);
  await later();
  return { next, texts: server.chats.get('chat-a')?.messages.filter(({ role }) => role === 'user') };
}

// The delays cut the rewriting at different moments. The result must be the same for each: one
// message from the user, with nothing waiting.
test.each([10, 100, 300, 600, 1000])(
  'a message that is written anew as the app ends (%i ms) takes its place',
  async (ms) => {
    const { next, texts } = await endInEdit(ms);
    expect(texts).toMatchObject([{ content: 'Better' }]);
    expect(next.engine.view.getState()).toMatchObject({ waiting: [], turns: [{ text: 'Better' }, {}] });
  },
);

test('it goes back to its writer when somebody has written since', async () => {
  const { next, texts } = await endInEdit(10, (server) => server.startElsewhere());
  // Completing the rewriting now would also remove what was written elsewhere since. "First" and
  // the newer message stay, and the new text goes to the field.
  expect(texts).toMatchObject([{ content: 'First' }, {}]);
  expect(next.field.view.getState()).toEqual(['Better']);
  expect(next.engine.view.getState().waiting).toEqual([]);
});

// A lost call may have made the branch all the same, so the sentence sends the reader to the list
// of chats first. A refusal is certain and is passed on as it is.
test.each([
  [
    'may have been made',
    lost,
    'No answer yet. Look in your chats before you try again: the new one may be there.',
  ],
  ['was refused', () => Promise.reject(refusal('other')), 'Refused: other'],
])('a branch that %s says so', async (_, branchSession, error) => {
  const { actions, state, later } = await openChat({ branchSession });
  actions.send('First');
  await later();
  const branch = actions.branchFrom(state().turns[0]?.id ?? '');
  await later();
  expect(await branch).toBe(null);
  expect(state().error).toBe(error);
});

test.each([
  ['run_active', 'Ruvo is still working in this chat. Stop it first, or wait until it’s done.'],
  ['helpers_running', 'Ruvo’s helpers are still working in this chat. Stop them first.'],
  ['not_rewindable', 'This message can’t be changed anymore.'],
  ['other', 'Refused: other'],
])('a new text that is refused with "%s" goes back to its writer', async (code, sentence) => {
  const { app, actions, state, later } = await openChat({
    rewindSession: () => Promise.reject(refusal(code)),
  });
  actions.send('First');
  await later();
  void actions.editMessage(state().turns[0]?.id ?? '', 'Better');
  await later();
  expect(app.field.view.getState()).toEqual(['Better']);
  // The original message is back among the turns, and the new text is in the field alone, not in
  // the queue, where it would be tried again.
  expect([state().error, state().turns[0]?.text, state().waiting]).toEqual([sentence, 'First', []]);
});

// `nothing_to_resume` is no error to its reader: there is just nothing left to continue. The other
// codes get a sentence, and the chat ends idle in each case, so it can be used again.
test.each([
  ['nothing_to_resume', null],
  ['instance_unavailable', 'Ruvo is still waking up. Try again in a moment.'],
  ['other', 'Something went wrong.'],
])("a run that can't be continued: %s", async (code, sentence) => {
  const { actions, state, later } = await openChat({
    sessionState: async () => ({ activeRunId: null, runState: 'idle', interrupted: true }),
    resumeSession: () => Promise.reject(refusal(code, 503)),
  });
  actions.send('Go on');
  await later();
  await actions.resume();
  await later();
  expect(state().error).toBe(sentence);
  expect(state().doing.is).toBe('idle');
});

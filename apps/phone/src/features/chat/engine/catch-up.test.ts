import type { MessageRow } from '@ruvo/client/transcript/turns';
import { expect, test, vi } from 'vitest';
import { SharedDevice } from '#/state/testing/shared-device';
import { lost, never, openChat, refusal } from './testing/open-chat';
import { SimulatedApp } from './testing/simulated-app';
import { SimulatedChats } from './testing/simulated-chats';

const idle = { activeRunId: null, runState: 'idle' };
const historyOf = async (...messages: MessageRow[]) => ({ messages, runs: [], changes: [], more: false });

test('a message whose reply never comes keeps saying so', async () => {
  const { actions, app, shown, later } = await openChat({
    sessionState: async () => idle,
    history: () => historyOf(),
    chat: async (...[, , , , , , options]) => options?.onAccepted?.(),
  });
  void actions.send('Hi');
  await later();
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
  expect(app.engine.view.getState().doing.is).toBe('looking');
  void actions.retry();
  void actions.retry();
  await later();
  expect(posted).toBe(2);
});

test('a message that was stopped too late shows once, with its answer', async () => {
  const rows: MessageRow[] = [];
  const onDone = vi.fn();
  const { actions, app, state, shown, later } = await openChat({
    sessionState: async () => idle,
    history: () => historyOf(...rows),
    chat: () => {
      rows.push({ id: 1, role: 'user', content: 'Hi' }, { id: 2, role: 'assistant', content: 'Hello' });
      return never();
    },
  });
  app.engine.onDone(onDone);
  void actions.send('Hi');
  actions.stop();
  await later();
  expect(shown()).toEqual(['> Hi', 'Hello']);
  expect(state().waiting).toEqual([]);
  expect(onDone).toHaveBeenCalledTimes(1);
});

test('a run that was resumed is followed though the server tells nothing else of it', async () => {
  let isDown = false;
  const { actions, state, later } = await openChat({
    sessionState: () => (isDown ? Promise.reject(refusal('unavailable', 503)) : Promise.resolve(idle)),
    async resumeSession() {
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
  const answers = { sessionState: lost, history: lost, attach: never };
  const app = new SimulatedApp(new SharedDevice(server.network).open(), server, answers);
  server.onActivity = (chat) => app.hear(chat);
  server.startElsewhere();
  await server.network.clock.advance(10_000);
  expect(app.engine.view.getState()).toMatchObject({
    turns: [],
    loading: false,
    loadError: expect.stringContaining('reach the server'),
  });
});

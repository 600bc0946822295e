import { OstrelApiError } from '@ruvo/client/calls/errors';
import type { OstrelClient } from '@ruvo/client/ostrel-client';
import type { Steering } from '@ruvo/client/transcript/steering';
import { newEntry, type OutboxEntry } from '#/state/outbox/outbox-rules';
import { SharedDevice } from '#/state/testing/shared-device';
import { SimulatedApp } from './simulated-app';
import { SimulatedChats } from './simulated-chats';

export const refusal = (code: string, status = 409) => new OstrelApiError(status, code, `Refused: ${code}`);
export const lost = () => Promise.reject(new TypeError('Failed to fetch'));
export const never = () => new Promise<never>(() => {});

/** A good day on which the server answers some calls as the test says. */
export async function openChat(answers: Partial<OstrelClient> = {}, waiting: OutboxEntry[] = []) {
  const server = new SimulatedChats(1);
  const { network } = server;
  network.unlucky = false;
  const device = new SharedDevice(network);
  device.texts.set('ostrel.outbox.v1', JSON.stringify(waiting));
  const app = new SimulatedApp(device.open(), server, answers);
  server.onActivity = (chat) => app.hear(chat);
  await network.clock.advance(2000);
  const { view, actions } = app.engine;
  return {
    app,
    device,
    server,
    actions,
    state: () => view.getState(),
    later: (ms = 60_000) => network.clock.advance(ms),
    /** The conversation as people see it: "> message" and "answer", with its ending unless that is good. */
    shown: () =>
      view.getState().turns.map(({ role, text, status }) => {
        const ending = status === 'done' ? '' : ` (${status})`;
        return `${role === 'user' ? '> ' : ''}${text}${ending}`;
      }),
    messages: () => server.chats.get('chat-a')?.messages.map(({ role, content }) => [role, content]),
  };
}

/** A message that was written while a run went on. */
export const forRun = (text: string, steer: Steering) =>
  newEntry({ id: text, sessionId: 'chat-a', text, steer, now: Date.UTC(2030, 0, 1) });

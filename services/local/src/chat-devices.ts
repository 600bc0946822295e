// Which of the paired computers a chat may use, as the app reads and changes it.

import { z } from 'zod';
import type { App, Call } from './app';
import type { Chat } from './chat';
import { chatComputers, connectedTo } from './chat-computers';
import { chatIn } from './chat-in';
import { announceChat } from './chat-rows';
import { computersOf } from './computers';
import { readBody } from './read-body';
import { notFound } from './refusal';

export function chatDevices(app: App) {
  const path = '/u/ostrel-cloud/sessions/:id/devices';

  app.get(path, (c) => c.json(deviceList(chatIn(c))));

  app.put(`${path}/:deviceId`, async (c) => {
    const chat = chatIn(c);
    const { default: preferred } = await readBody(c, z.object({ default: z.boolean().optional() }));
    const connected = connectedTo(chat);
    // Looked up before the set is touched, so an unknown computer leaves the chat as it was.
    const id = computerIn(c);
    connected.ids.add(id);
    // The first computer of a chat becomes its default without being asked for. A later one does
    // so only with `default: true`, and `default: false` doesn't take the role from the computer
    // that has it.
    if (preferred || connected.defaultId === null) connected.defaultId = id;
    announceChat(chat);
    return c.json(deviceList(chat));
  });

  app.delete(`${path}/:deviceId`, (c) => {
    const chat = chatIn(c);
    const connected = connectedTo(chat);
    const id = computerIn(c);
    connected.ids.delete(id);
    if (connected.defaultId === id) {
      // A set keeps the order of insertion, so the computer that was connected earliest takes
      // over: with a, b and c connected and a the default, removing a makes b the default. With
      // none left it is null.
      const [next = null] = connected.ids;
      connected.defaultId = next;
    }
    announceChat(chat);
    return c.json(deviceList(chat));
  });
}

const deviceList = (chat: Chat) => ({
  devices: chatComputers(chat).map(({ id, state, isDefault }) => ({ deviceId: id, state, isDefault })),
  defaultDeviceId: connectedTo(chat).defaultId,
});

function computerIn(c: Call): string {
  const computer = computersOf(c.var.account).find(({ id }) => id === c.req.param('deviceId'));
  if (!computer) throw notFound('computer');
  return computer.id;
}

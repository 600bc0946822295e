// What is written in a chat goes out in one line, wherever it was written and whoever sends it.

import { expect, test } from 'vitest';
import { openChat } from './testing/open-chat';

async function writeDuringReply() {
  const chat = await openChat();
  void chat.actions.send('First');
  await chat.later(1000);
  void chat.actions.send('Second');
  await chat.later(10);
  return { ...chat, accepted: () => chat.server.accepted.map(({ text }) => text) };
}

test('what is written later never overtakes what waits for the run', async () => {
  const { actions, accepted, later } = await writeDuringReply();
  actions.stop();
  void actions.send('Third');
  await later();
  // It was kept back with the run.
  expect(accepted()).toEqual(['First', 'Third']);
});

test('a message that was written during a reply goes out though nobody looks at the chat any more', async () => {
  const { app, accepted, later } = await writeDuringReply();
  app.show('new-1');
  await later(300_000);
  expect(accepted()).toEqual(['First', 'Second']);
});

test('a message that is too long for the run waits for its end', async () => {
  const { actions, accepted, state, later } = await writeDuringReply();
  const long = 'word '.repeat(1000).trim();
  void actions.send(long);
  await later(10);
  await actions.steerNow(state().waiting.at(-1)?.id ?? '');
  await later();
  // It goes before the others all the same.
  expect(accepted()).toEqual(['First', long, 'Second']);
});

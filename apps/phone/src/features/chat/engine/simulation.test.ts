// A person types, sends, steers, stops and edits, leaves the chat and comes back, also in another tab, while streams
// break, answers arrive late, runs begin on other devices and the app ends at any moment. Nothing typed may be lost, sent
// twice or end up in another chat, nothing may act under a laxer approval mode than was chosen, and in the end every
// conversation must be the server's. A failure names its seed; `SEED=123 npx vitest run features/chat` lives that run
// again.

import { messagesToTurns } from '@ruvo/client/transcript/stored-turns';
import type { Turn } from '@ruvo/client/transcript/turns';
import { expect, test } from 'vitest';
import { SimulatedChats } from './testing/simulated-chats';
import { SimulatedPerson, strictness } from './testing/simulated-person';

const SEEDS = process.env.SEED ? [Number(process.env.SEED)] : Array.from({ length: 900 }, (_, i) => i + 1);
const STEPS = 40;

async function live(seed: number) {
  const server = new SimulatedChats(seed);
  const { network } = server;
  const person = new SimulatedPerson(server);
  for (let step = 0; step < STEPS; step++) {
    person.act();
    if (network.strikes(0.1)) server.startElsewhere();
    // Much happens at the same moment.
    await network.clock.advance(network.pick([0, 1, 20, 300, network.between(0, 10_000)]));
    expect(person.look(), `seed ${seed}, step ${step}`).toEqual([]);
  }

  // Later all is well.
  network.unlucky = false;
  await network.clock.advance(200_000);
  expect(person.missed(), `seed ${seed}`).toEqual([]);
  for (const { id, messages, outcomes } of server.chats.values()) {
    await person.tidyUp(id);
    const stored = messagesToTurns(messages, outcomes);
    expect(said(person.chat.turns, stored), `seed ${seed}: ${id}`).toEqual(said(stored, stored));
  }
  const laxer = server.accepted.filter(
    ({ text, mode }) => strictness(mode) < (person.sent.get(text)?.strictness ?? 0),
  );
  expect(laxer, `seed ${seed}`).toEqual([]);
  const chatOf = (text: string) => person.sent.get(text)?.chat[0];
  const homes = new Map(server.accepted.map(({ text, chat }) => [chatOf(text), chat]));
  const astray = server.accepted.filter(
    ({ text, chat }) => person.sent.has(text) && homes.get(chatOf(text)) !== chat,
  );
  expect(astray, `seed ${seed}`).toEqual([]);
  const order = [...person.sent.keys()];
  const inLine = server.accepted.filter(({ text }) => !person.outOfLine.has(text));
  const overtaken = inLine.filter(({ text, chat }, index) =>
    inLine
      .slice(0, index)
      .some((other) => other.chat === chat && order.indexOf(other.text) > order.indexOf(text)),
  );
  expect(overtaken, `seed ${seed}`).toEqual([]);
  const contents = [...server.chats.values()].flatMap(({ messages }) =>
    messages.map(({ content }) => content),
  );
  const beside = [...person.edits].filter((texts) => texts.every((text) => contents.includes(text)));
  expect(beside, `seed ${seed}`).toEqual([]);
  expect(server.textsOf('phone'), `seed ${seed}`).toEqual(person.written.sort());
}

/** What was seen of an answer that broke off stays on screen, even when the server has lost the end of it. */
const said = (turns: Turn[], stored: Turn[]) =>
  withoutEnds(turns, stored).map(({ role, text, status }, index) => {
    const [shown, kept = ''] = [text.trim(), stored[index]?.text.trim()];
    return [role, status !== 'done' && shown.startsWith(kept) ? kept : shown, status];
  });

/** The phone says why a message has no answer. The server says nothing. */
function withoutEnds(turns: Turn[], stored: Turn[]): Turn[] {
  let place = 0;
  return turns.filter(({ role, status }) => {
    const isEnd = role === 'assistant' && status !== 'done' && stored[place]?.role !== 'assistant';
    if (!isEnd) place += 1;
    return !isEnd;
  });
}

test('nothing typed is lost or sent twice, and every chat ends as the server has it', async () => {
  for (const seed of SEEDS) await live(seed);
});

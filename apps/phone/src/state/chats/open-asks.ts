// The open questions of helper teams, by chat: seeded from the server, kept current by its events.

import { OpenAsks } from '@ruvo/client/chats/open-asks';
import { setState } from '#/state/account/account-store';
import { newestWins } from '#/state/account/newest-wins';
import { ostrel } from '#/state/connection/ostrel';

let asks = new OpenAsks();

const publish = () => setState({ asks: asks.map });

/** Follows the events. Returns a function that stops it. */
export function followAsks(): () => void {
  asks = new OpenAsks();
  const ends = [
    ostrel.events.on('swarm.ask', ({ sessionId, ask }) => {
      if (asks.add(sessionId, ask.request_id, { ...ask, session_id: sessionId })) publish();
    }),
    ostrel.events.on('swarm.ask.done', ({ sessionId, requestId }) => {
      if (asks.settle(sessionId, requestId)) publish();
    }),
  ];
  return () => {
    for (const end of ends) end();
  };
}

/** Loads the open questions. A sleeping instance isn't woken for that, and has none. */
export const reseedAsks = newestWins(async (signal) => {
  const before = asks.map;
  const answer = await ostrel.swarm.asks().catch(() => null);
  if (!answer || answer.asleep || signal.aborted) return;
  // The answer may lack a question that arrived meanwhile: load again.
  if (asks.map !== before) return void reseedAsks();
  asks.seed(answer.asks);
  publish();
});

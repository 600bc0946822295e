// The open questions of helper teams, by chat: seeded from the server, kept current by its events.

import { OpenAsks } from '@ruvo/client/open-asks';
import { setState } from './account-store';
import { newestWins } from './newest-wins';
import { ostrel } from './ostrel';

let asks = new OpenAsks();

const publish = () => setState({ asks: asks.map });

/** Follows the events; returns what ends that. */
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

/** A sleeping instance has nothing to tell, and isn't woken for it. */
export const reseedAsks = newestWins(async (signal) => {
  const before = asks.map;
  const answer = await ostrel.swarm.asks().catch(() => null);
  if (!answer || answer.asleep || signal.aborted) return;
  // The answer may lack what was asked meanwhile.
  if (asks.map !== before) return void reseedAsks();
  asks.seed(answer.asks);
  publish();
});

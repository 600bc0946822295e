// The open questions of helper teams, by chat: seeded from the server, kept current by its events.

import { OpenAsks } from '@ruvo/client/chats/open-asks';
import { toSwarmAsk } from '@ruvo/client/helper-teams/swarm-live-api';
import { isText, recordOf } from '@ruvo/protocol/values/json-record';
import { setState } from '#/state/account/account-store';
import { newestWins } from '#/state/account/newest-wins';
import { ostrel } from '#/state/connection/ostrel';
import { onAccountEvent } from '#/state/registries';

let asks = new OpenAsks();

const publish = () => setState({ asks: asks.map });

onAccountEvent('swarm.ask', (body) => {
  const { sessionId, ask } = recordOf(body);
  const asked = isText(sessionId) ? toSwarmAsk(ask, sessionId) : null;
  if (asked && asks.add(asked.session_id, asked.request_id, asked)) publish();
});
onAccountEvent('swarm.ask.done', (body) => {
  const done = recordOf(body);
  const { sessionId, requestId } = done;
  if (isText(sessionId) && isText(requestId) && asks.settle(sessionId, requestId, done)) publish();
});

/** What its last event has told of how it ended. */
export const endingOfAsk = (requestId: string) => asks.endingOf(requestId);

/** The account before had its own. */
export function forgetAsks() {
  asks = new OpenAsks();
}

/** Loads the open questions. A sleeping instance isn't woken for that, and has none. */
export const reseedAsks = newestWins(async (signal) => {
  const before = asks.map;
  const answer = await ostrel.swarm.asks().catch(() => null);
  if (!answer || answer.asleep || signal.aborted) return false;
  // The answer may lack a question that arrived meanwhile: load again.
  if (asks.map !== before) return void reseedAsks();
  asks.seed(answer.asks);
  publish();
});

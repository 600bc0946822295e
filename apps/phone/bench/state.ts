import type { SessionRow } from '@ruvo/client/chats/session-rows';
import { getState, setState } from '#/state/account/account-store';
import { onFrame } from '#/state/lifecycle/realtime';
// Follows every change, as in the running app.
import '#/state/account/snapshot';
import type { Bench } from '../../../scripts/bench-types';

const CHATS = 1000;

const rows: SessionRow[] = Array.from({ length: CHATS }, (_, index) => ({
  id: `chat-${index}`,
  title: `Chat ${index}`,
  run_state: 'idle',
  last_active: 1_700_000_000 - index,
}));
setState({ signedIn: true, sessions: rows });

let events = 0;

function activity() {
  events += 1;
  onFrame({
    ch: 'events',
    kind: 'session.activity',
    // Another chat each time, near and far.
    body: {
      sessionId: `chat-${(events * 7919) % CHATS}`,
      runId: 'run',
      runState: 'running',
      lastSeq: events,
      lastActive: 0,
    },
  });
}

// Every chat had its news before, as in an app that has been open for a while. Else the engine compiles anew midway,
// when the last row of the first shape goes.
while (events < CHATS) activity();

export const benches: Bench[] = [
  {
    name: `one activity event among ${CHATS} chats`,
    limit: 3,
    baseline: () => getState().sessions.map((row) => row),
    run: activity,
  },
];

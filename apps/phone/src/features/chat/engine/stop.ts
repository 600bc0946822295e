import { holdSteers } from '@ruvo/client/transcript/steering';
import { catchUp } from './catch-up';
import type { ChatCore } from './chat-core';
import { notSent, runOf, stopping, unheard } from './chat-state';
import { stopRun } from './run';

/** How long a run may take to say its name. */
const NAME_MS = 5000;

export function stop(core: ChatCore) {
  const { state, steers, job, host } = core;
  const { doing, sessionId } = state;
  if (sessionId) void steers?.change((list) => holdSteers(list, sessionId));
  if (!('live' in doing) || doing.stopping) return;
  core.change((now) => stopping(now, true));
  const runId = runOf(doing)?.runId;
  if (runId) return void stopRun(core, runId);

  // Whoever hears the run's name stops it. The server may have the message all the same when it never comes.
  host.clock.after(NAME_MS, () => {
    if (job.aborted || runOf(core.state.doing)?.runId) return;
    void catchUp(core, { from: (now) => unheard(notSent(now), host.clock.now()), stop: true });
  });
}

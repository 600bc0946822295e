import { holdSteers, type SteerItem, unheard } from '@ruvo/client/transcript/steering';
import { catchUp } from './catch-up';
import type { ChatCore } from './chat-core';
import { replyOf } from './chat-state';
import { stopping } from './reply-steps';
import { stopRun } from './run';

/** How long a run may take to say its name. */
const NAME_MS = 5000;

/** What the run was given and doesn't read any more must not go out after the stop either. */
const withGiven = (steers: SteerItem[]) =>
  steers.map((item) => (unheard(item) === item ? item : { ...item, unstopped: item.runId }));

export function stop(core: ChatCore) {
  const { job, host, names } = core;
  const reply = replyOf(core.state.doing);
  if (!reply?.stopping) core.keptBack.clear();
  for (const { id, steer } of core.state.waiting) if (steer?.state === 'queued') core.keptBack.add(id);
  core.steer((list) => withGiven(names.reduce((held, name) => holdSteers(held, name), list)));
  if (!reply || reply.stopping) return;
  core.change((state) => stopping(state, true));
  const runId = replyOf(core.state.doing)?.runId;
  if (runId) return void stopRun(core, runId);

  // Whoever hears the run's name stops it. The server may have the message all the same when it never comes.
  host.clock.after(NAME_MS, () => {
    if (!job.aborted && !replyOf(core.state.doing)?.runId) void catchUp(core);
  });
}

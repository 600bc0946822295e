import type { GradingJob } from '@ruvo/protocol/learning/class-answers';
import { useEffect, useEffectEvent, useState } from 'react';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { edu } from '#/features/learning/edu';
import { useAsked } from '#/features/learning/kit/useAsked';
import { useLookAgain } from '#/features/learning/kit/useLookAgain';
import { makeSure } from '#/features/shared/make-sure';
import { clock } from '#/platform/clock';
import { useInForeground } from '#/state/useInForeground';

const POLL_MS = 700;

export const isRunning = (job: GradingJob | null): job is GradingJob =>
  job?.status === 'queued' || job?.status === 'running';

/** Null when it has begun, and only the answer got lost: the work itself shows it then. */
function begin(assignmentId: string) {
  const look = async () =>
    (await edu.submissions(assignmentId)).some(({ status }) => status === 'submitted') ? undefined : null;
  return makeSure<GradingJob | null>(() => edu.grade(assignmentId), look);
}

/** Has the assistant grade what came in, and follows it for as long as somebody looks. */
export function useGradingJob(assignmentId: string, isGrading: boolean, reload: () => void) {
  const [job, setJob] = useState<GradingJob | null>(null);
  const { busy, ask } = useAsked("Couldn't start grading", () => begin(assignmentId));
  const [failures, setFailures] = useState(0);
  const isSeen = useScreenFocused();
  const isWatched = useInForeground() && isSeen;
  const look = useEffectEvent(reload);
  const id = isRunning(job) ? job.id : null;

  // biome-ignore lint/correctness/useExhaustiveDependencies: each answer and each failure sets the next timer
  useEffect(() => {
    if (!id || !isWatched) return;
    let isCurrent = true;
    const cancel = clock.after(POLL_MS * (1 + Math.min(failures, 9)), () => {
      edu.gradingJob(id).then(
        (next) => {
          if (!isCurrent) return;
          setFailures(0);
          setJob(next);
          if (!isRunning(next)) look();
        },
        () => isCurrent && setFailures(failures + 1),
      );
    });
    return () => {
      isCurrent = false;
      cancel();
    };
  }, [job, id, isWatched, failures]);

  // What was begun elsewhere, or before, shows in the work alone.
  useLookAgain(isGrading && !id, reload);

  async function start() {
    const begun = await ask();
    if (begun) setJob(begun);
    else reload();
  }
  return { job, starting: busy, start };
}

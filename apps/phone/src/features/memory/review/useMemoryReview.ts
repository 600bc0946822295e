import type { MemoryReviewStatus, ReviewProposal } from '@ruvo/protocol/memory/memory-records';
import { useEffect, useRef, useState } from 'react';
import { useRecord } from '#/features/shared/useRecord';
import { clock } from '#/platform/clock';
import { ostrel } from '#/state/connection/ostrel';
import { sure } from '#/state/connection/sure';

const ASK_AGAIN_MS = 1500;
const SNOOZE_DAYS = 30;

const find = ({ review }: MemoryReviewStatus, id: string): ReviewProposal | undefined =>
  review?.proposals.find((proposal) => proposal.id === id);

/** The server's review of everything that the assistant remembers. While it reviews, it is asked how far it is. */
export function useMemoryReview() {
  const { data: status, error, slow, setData, reload } = useRecord(() => ostrel.memoryReview());
  const [isAnswered, setAnswered] = useState(false);
  if (!isAnswered && (status || error || slow)) setAnswered(true);
  const ask = useRef(reload);
  ask.current = reload;
  useEffect(() => {
    if (status?.running) return clock.after(ASK_AGAIN_MS, () => void ask.current());
  }, [status]);

  async function act(
    send: () => Promise<MemoryReviewStatus>,
    isDone: (now: MemoryReviewStatus) => boolean,
    again = true,
  ): Promise<MemoryReviewStatus> {
    const look = async () => {
      const now = await ostrel.memoryReview();
      setData(now);
      return isDone(now) ? now : undefined;
    };
    const now = await sure(send, look, { again });
    setData(now);
    return now;
  }

  const starting = useRef<Promise<MemoryReviewStatus>>(null);
  return {
    status,
    /** Whether a review is due is known, or won't be for a while. */
    isAnswered,
    /** Whoever closes the sheet and opens it again waits for the same start. */
    start() {
      const hasStarted = ({ running, pending, last_run }: MemoryReviewStatus) =>
        running || pending > 0 || last_run !== status?.last_run;
      starting.current ??= act(() => ostrel.startMemoryReview(), hasStarted).finally(() => {
        starting.current = null;
      });
      return starting.current;
    },
    apply: (approve: string[], dismiss: string[]) =>
      act(
        () => ostrel.applyMemoryReview(approve, dismiss),
        (now) => [...approve, ...dismiss].every((id) => find(now, id)?.status !== 'pending'),
      ),
    snooze: () =>
      act(
        () => ostrel.snoozeMemoryReview(SNOOZE_DAYS),
        ({ due }) => !due,
      ),
    /** Twice, it would be as before. */
    swap(id: string) {
      const kept = (now: MemoryReviewStatus | null) => (now && find(now, id))?.facts[0]?.text;
      const before = kept(status);
      return act(
        () => ostrel.swapMemoryReview(id),
        (now) => kept(now) !== before,
        false,
      );
    },
  };
}

export type MemoryReview = ReturnType<typeof useMemoryReview>;

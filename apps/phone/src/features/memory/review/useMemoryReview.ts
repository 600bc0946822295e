import type { MemoryReviewStatus, ReviewProposal } from '@ruvo/protocol/memory/memory-records';
import { useEffect, useRef, useState } from 'react';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { useRecord } from '#/features/shared/useRecord';
import { ostrel } from '#/state/connection/ostrel';
import { sure } from '#/state/connection/sure';
import { followReview } from './follow-review';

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
  const isInFront = useScreenFocused();
  const isFollowed = isInFront && status?.running === true;
  useEffect(() => {
    if (isFollowed) return followReview(() => ask.current());
  }, [isFollowed]);

  async function look() {
    const now = await ostrel.memoryReview();
    setData(now);
    return now;
  }

  async function act(
    send: () => Promise<MemoryReviewStatus>,
    isDone: (now: MemoryReviewStatus) => boolean,
    again = true,
  ): Promise<MemoryReviewStatus> {
    const lookForIt = async () => {
      const now = await look();
      return isDone(now) ? now : undefined;
    };
    const now = await sure(send, lookForIt, { again });
    setData(now);
    return now;
  }

  const starting = useRef<Promise<MemoryReviewStatus>>(null);
  return {
    status,
    /** Whether a review is due is known, or won't be for a while. */
    isAnswered,
    /** Asks how it stands. */
    look,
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
    /** Twice, it would be as before. Gives the suggestion as it is then. */
    async swap({ id, facts }: ReviewProposal) {
      const now = await act(
        () => ostrel.swapMemoryReview(id),
        (after) => find(after, id)?.facts[0]?.text !== facts[0]?.text,
        false,
      );
      return find(now, id);
    },
  };
}

export type MemoryReview = ReturnType<typeof useMemoryReview>;

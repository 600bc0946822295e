import type { Cancel } from '@ruvo/client/clock';
import type { MemoryReviewStatus } from '@ruvo/protocol/memory/memory-records';
import { useEffect, useState } from 'react';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { whenAwake } from '#/features/memory/when-awake';
import { clock } from '#/platform/clock';
import { ostrel } from '#/state/connection/ostrel';

const ASK_AGAIN_MS = 1500;
const SNOOZE_DAYS = 30;

/** The server's review of everything that the assistant remembers. While it reviews, it is asked how far it is. */
function memoryReview() {
  const status = createStore<MemoryReviewStatus | null>(() => null);
  let isOver = false;
  let waiting: Cancel = () => {};
  let asked = 0;

  async function reload() {
    asked += 1;
    const own = asked;
    const answer = await whenAwake(() => ostrel.memoryReview()).catch(() => null);
    if (isOver || own !== asked) return;
    if (answer) take(answer);
    // One question without an answer ends nothing: the review goes on.
    else if (status.getState()?.running) askLater();
  }

  function askLater() {
    waiting();
    waiting = clock.after(ASK_AGAIN_MS, () => void reload());
  }

  function take(answer: MemoryReviewStatus) {
    if (isOver) return;
    waiting();
    status.setState(answer, true);
    if (answer.running) askLater();
  }

  /** `hasWorked` knows it from how the review stands afterwards. */
  async function act(
    send: () => Promise<MemoryReviewStatus>,
    hasWorked?: (now: MemoryReviewStatus) => boolean,
  ): Promise<MemoryReviewStatus> {
    try {
      const answer = await whenAwake(send);
      // A question that was asked before tells of the time before.
      asked += 1;
      take(answer);
      return answer;
    } catch (error) {
      // It may have worked all the same, if only the answer got lost.
      const looked = reload();
      if (!hasWorked) throw error;
      await looked;
      const now = status.getState();
      if (!now || !hasWorked(now)) throw error;
      return now;
    }
  }

  let starting: Promise<MemoryReviewStatus> | null = null;

  return {
    status,
    reload,
    /** Whoever closes the sheet and opens it again waits for the same start. */
    start() {
      const hasStarted = ({ running, pending }: MemoryReviewStatus) => running || pending > 0;
      starting ??= act(() => ostrel.startMemoryReview(), hasStarted).finally(() => {
        starting = null;
      });
      return starting;
    },
    apply: (approve: string[], dismiss: string[]) => act(() => ostrel.applyMemoryReview(approve, dismiss)),
    snooze: () =>
      act(
        () => ostrel.snoozeMemoryReview(SNOOZE_DAYS),
        ({ due }) => !due,
      ),
    swap: (id: string) => act(() => ostrel.swapMemoryReview(id)),
    begin() {
      isOver = false;
      void reload();
      return () => {
        isOver = true;
        waiting();
      };
    },
  };
}

export function useMemoryReview() {
  const [review] = useState(memoryReview);
  useEffect(() => review.begin(), [review]);
  return { ...review, status: useStore(review.status) };
}

export type MemoryReview = ReturnType<typeof useMemoryReview>;

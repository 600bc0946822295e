import type { Quiz } from '@ruvo/protocol/learning/study-answers';
import { useEffect, useEffectEvent, useState } from 'react';
import { useStore } from 'zustand';
import { edu } from '#/features/learning/edu';
import { clock } from '#/platform/clock';
import { type QuizWork, quizWork } from './quiz-attempt';

export function useQuizWork(quiz: Quiz) {
  const [work] = useState(() => quizWork(quiz, edu, clock));
  return { work, ...useStore(work.state) };
}

/** The seconds that are left, drawn anew with each. Null without a limit. */
export function useSecondsLeft(work: QuizWork, onTimeUp: () => void): number | null {
  const [left, setLeft] = useState(work.secondsLeft);
  const attempt = useStore(work.state, (state) => (state.result ? null : state.attempt));
  const timeUp = useEffectEvent(onTimeUp);
  useEffect(() => {
    let cancel = () => {};
    const look = () => {
      const seconds = work.secondsLeft();
      setLeft(seconds);
      if (seconds === 0) timeUp();
      else if (seconds !== null) cancel = clock.after(1000, look);
    };
    if (attempt) look();
    return () => cancel();
  }, [attempt, work]);
  return left;
}

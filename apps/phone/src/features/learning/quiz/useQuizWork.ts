import type { Quiz } from '@ruvo/protocol/learning/study-answers';
import { useState } from 'react';
import { useStore } from 'zustand';
import { edu } from '#/features/learning/edu';
import { clock } from '#/platform/clock';
import { quizWork } from './quiz-attempt';

export function useQuizWork(quiz: Quiz) {
  const [work] = useState(() => quizWork(quiz, edu, clock));
  return { work, ...useStore(work.state) };
}

/*
 * Joins a quiz's kept attempt with its live state. The attempt is taken on the first render, so a
 * later quiz prop doesn't replace it.
 */
import type { Quiz } from '@ruvo/protocol/learning/study-answers';
import { useState } from 'react';
import { useStore } from 'zustand';
import { keptQuizWork } from './kept-attempts';

export function useQuizWork(quiz: Quiz) {
  const [{ work, giveUp }] = useState(() => keptQuizWork(quiz));
  return { work, giveUp, ...useStore(work.state) };
}

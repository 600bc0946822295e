// What the education service answers about study material, as far as the app reads it.

import type { CardState } from './card-state';
import type { CardInput, PlanItem, QuizQuestion, SourceRef } from './study-records';

export interface StudySource {
  id: string;
  /** "file", "url", "youtube" or another. */
  kind: string;
  title: string;
  pages?: number;
  /** "ready", "pending" while it is being read, anything else when that failed. */
  status: string;
}

export interface StudySet {
  id: string;
  title: string;
  emoji?: string;
  subject?: string;
  sources: StudySource[];
  notes: { id: string; title: string; depth: string; citations: unknown[] }[];
  decks: { id: string; title: string; cardCount: number; description?: string }[];
  quizzes: {
    id: string;
    title: string;
    mode: 'practice' | 'test';
    questionCount: number;
    timeLimitSec?: number;
    examFormat?: string;
  }[];
  plans: StudyPlan[];
  counts?: { dueCards?: number };
}

export interface StudyNotes {
  id: string;
  title: string;
  depth: string;
  bodyMd: string;
  citations: Partial<SourceRef>[];
}

export interface StudyCard extends CardInput {
  id: string;
  /** Left out of reviews. */
  suspended?: boolean;
}

export interface StudyDeck {
  id: string;
  title: string;
  description?: string;
  cards: StudyCard[];
  /** By card. One that was never reviewed has none. */
  states?: Record<string, CardState>;
}

export interface DueCards {
  cards: { card: StudyCard; deckId: string; state?: CardState | null }[];
  counts: { new: number; learning: number; review: number };
}

export interface Quiz {
  id: string;
  title: string;
  mode: 'practice' | 'test';
  examFormat?: string;
  timeLimitSec?: number;
  questions: QuizQuestion[];
  hasKey: boolean;
}

export interface QuizAttempt {
  id: string;
  startedAt: string;
  timeLimitSec?: number;
}

/** An answer in a test, which is judged later. */
interface Recorded {
  recorded: true;
}

export interface AnswerFeedback {
  correct: boolean;
  score: number;
  max: number;
  expected?: string;
  feedback_md?: string;
  explanation_md?: string;
}

/** Work that its teacher looks at first. */
interface Submitted {
  submitted: true;
}

export interface AttemptResult {
  score: number;
  max: number;
  missed: string[];
  byTopic: Record<string, { score: number; max: number }>;
}

export type AnswerReply = Recorded | AnswerFeedback;
export type FinishReply = Submitted | AttemptResult;

const isTrueIn = (value: unknown, name: string) =>
  typeof value === 'object' && value !== null && name in value && value[name as keyof typeof value] === true;

export const isRecorded = (value: unknown): value is Recorded => isTrueIn(value, 'recorded');
export const isSubmitted = (value: unknown): value is Submitted => isTrueIn(value, 'submitted');

export interface StudyPlan {
  id: string;
  title: string;
  examAt?: string | null;
  items: PlanItem[];
}

export interface CaptureSession {
  id: string;
  token: string;
}

/** What whoever has the token may know. */
export interface PublicCapture {
  status: 'open' | 'closed' | 'expired';
  targetLabel: string;
  max: number;
  count: number;
}

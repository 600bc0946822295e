/** When a flashcard is due again, and how well it is known. Times are ISO 8601 texts. */
export interface CardState {
  due: string;
  /** In days; 0 for a new card. */
  stability: number;
  /** From 1 to 10; 0 for a new card. */
  difficulty: number;
  /** Between the last two reviews. */
  elapsedDays: number;
  /** Given at the last review; 0 when it was a matter of minutes. */
  scheduledDays: number;
  reps: number;
  lapses: number;
  state: 'new' | 'learning' | 'review' | 'relearning';
  lastReview: string | null;
  /** The place in the steps of minutes. */
  step?: number;
}

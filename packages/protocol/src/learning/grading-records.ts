// Assignments, and how their questions are marked.

import { z } from 'zod';

const Page = z.int().min(1);
/** Left, top, width and height, as shares of the page. */
const Box = z.tuple([z.number(), z.number(), z.number(), z.number()]);
const Share = z.number().min(0).max(1);
const BoxOnPage = z.tuple([Share, Share, Share, Share]);

/** "Question 2b" as "2b": whoever shows it writes the word in the reader's language. */
export function questionLabel(label: string): string {
  const trimmed = label.trim();
  return trimmed.replace(/^(?:(?:question|qu|q)\.?|#)\s*[.:)-]?\s*(?=\d)/i, '') || trimmed;
}

export const AssignmentQuestion = z.object({
  id: z.string().max(40),
  label: z.string().max(40).transform(questionLabel),
  prompt_md: z.string().max(8000),
  points: z.number().min(0),
  expected_md: z.string().max(8000).optional(),
  topic: z.string().max(120).optional(),
  region: z.object({ page: Page, box: Box }).optional(),
});
export type AssignmentQuestion = z.infer<typeof AssignmentQuestion>;

export const RubricItem = z.object({
  id: z.string().optional(),
  questionId: z.string(),
  label: z.string().max(200),
  /** What it changes: below zero for a deduction. */
  points: z.number(),
  description: z.string().max(2000).default(''),
  kind: z.enum(['deduction', 'credit']),
});
export type RubricItem = z.infer<typeof RubricItem>;

/** A change that a teacher makes by hand. */
export const Adjustment = z.object({
  points: z.number(),
  reason: z.string().max(1000),
  page: Page.optional(),
  box: BoxOnPage.optional(),
});
export type Adjustment = z.infer<typeof Adjustment>;

/** Where in the work something was found. */
export const ItemAnchor = z.object({ itemId: z.string(), page: Page, box: BoxOnPage });
export type ItemAnchor = z.infer<typeof ItemAnchor>;

type Points = Pick<RubricItem, 'points'>;

/** Marked by deductions, a question starts full; marked by credits, empty. */
export function questionScore(
  max: number,
  rubric: readonly Pick<RubricItem, 'kind'>[],
  applied: readonly Points[],
  adjustments: readonly Points[],
): number {
  const base = rubric.some(({ kind }) => kind === 'deduction') ? max : 0;
  const sum = [...applied, ...adjustments].reduce((total, { points }) => total + points, base);
  return Math.round(Math.min(max, Math.max(0, sum)) * 100) / 100;
}

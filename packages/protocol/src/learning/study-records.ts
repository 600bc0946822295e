// Study material, as the service, the assistant and all clients write it. Members that end in `_md` hold Markdown.

import { z } from 'zod';

export const QUESTION_KINDS = [
  'mcq',
  'multi',
  'truefalse',
  'fill',
  'numeric',
  'math',
  'short',
  'order',
] as const;

export const Choice = z.object({ id: z.string().max(16), md: z.string().max(2000) });
export type Choice = z.infer<typeof Choice>;

/** Where in the set's sources something comes from. */
export const SourceRef = z.object({
  sourceId: z.string(),
  page: z.int().optional(),
  quote: z.string().max(500).optional(),
});
export type SourceRef = z.infer<typeof SourceRef>;

export const QuizQuestion = z.object({
  id: z.string().max(40),
  kind: z.enum(QUESTION_KINDS),
  prompt_md: z.string().max(8000),
  points: z.number().min(0).default(1),
  topic: z.string().max(120).optional(),
  choices: z.array(Choice).max(12).optional(),
  /** The key: ids of choices, or what has to be written. */
  answer: z.union([z.string(), z.array(z.string()), z.number(), z.boolean()]).optional(),
  tolerance: z.number().min(0).optional(),
  unit: z.string().max(24).optional(),
  /** Counts as well. */
  accept: z.array(z.string().max(200)).max(20).optional(),
  expected_md: z.string().max(4000).optional(),
  rubric_md: z.string().max(4000).optional(),
  explanation_md: z.string().max(8000).optional(),
  source: SourceRef.optional(),
  difficulty: z.union([z.literal(1), z.literal(2), z.literal(3)]).optional(),
});
export type QuizQuestion = z.infer<typeof QuizQuestion>;

export const ANSWER_KEYS = [
  'answer',
  'tolerance',
  'accept',
  'expected_md',
  'rubric_md',
  'explanation_md',
] as const;

/** The question as whoever has to answer it may see it. */
export const stripAnswers = <Question extends object>(question: Question) =>
  Object.fromEntries(
    Object.entries(question).filter(([key]) => !ANSWER_KEYS.some((secret) => secret === key)),
  ) as Omit<Question, (typeof ANSWER_KEYS)[number]>;

export const CARD_KINDS = ['basic', 'cloze', 'mcq', 'image'] as const;

export const CardInput = z.object({
  kind: z.enum(CARD_KINDS).default('basic'),
  front_md: z.string().max(4000),
  back_md: z.string().max(8000),
  choices: z.array(Choice).max(8).optional(),
  tags: z.array(z.string().max(60)).max(20).optional(),
  source: SourceRef.optional(),
});
export type CardInput = z.infer<typeof CardInput>;

/** From the lowest to the highest. */
export const LEVELS = ['middle', 'high', 'college', 'grad', 'pro'] as const;

/** One sitting of a study plan. */
export const PlanItem = z.object({
  id: z.string(),
  title: z.string().max(200),
  topicKeys: z.array(z.string()).default([]),
  at: z.string().optional(),
  minutes: z.int().min(5).max(480),
  activity: z.enum(['notes', 'cards', 'quiz', 'test', 'tutor']),
  done: z.boolean().optional(),
  /** A link to what it works on. */
  ref: z.string().optional(),
});
export type PlanItem = z.infer<typeof PlanItem>;

/** How the assistant helps to learn. */
export const TUTOR_MODES = ['explain', 'socratic', 'cram'] as const;

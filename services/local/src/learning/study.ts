// Study sets with their notes, cards, quizzes and plans.

import { randomUUID } from 'node:crypto';
import { type AnswerResult, checkAnswer } from '@ruvo/learning/answers/check-answer';
import { normalizeText } from '@ruvo/learning/answers/same-text';
import { summarizeAttempt } from '@ruvo/learning/answers/summarize-attempt';
import { dueCounts, isDue, next } from '@ruvo/learning/scheduler/scheduler';
import type { CardState } from '@ruvo/protocol/learning/card-state';
import type { Quiz, StudyPlan, StudySet } from '@ruvo/protocol/learning/study-answers';
import { PlanItem, type QuizQuestion, stripAnswers } from '@ruvo/protocol/learning/study-records';
import { z } from 'zod';
import type { App } from '../app';
import { ownState } from '../own-state';
import { readBody } from '../read-body';
import { readQuery } from '../read-query';
import { notFound, Refusal } from '../refusal';
import type { Account } from '../world';
import { handInQuiz } from './classes';
import { DECK, HOMEWORK_QUIZ_ID, NOTES, PLAN, QUIZZES, SET } from './material';

/**
 * One go at a quiz. It is kept in the account's own state under its id, from the start route
 * through the answers to the finish.
 */
interface Attempt {
  id: string;
  /**
   * The very object from QUIZZES and not a copy: the quiz route finds the attempts at a quiz by
   * comparing references.
   */
  quiz: Quiz;
  /**
   * In milliseconds since the epoch, since the deadline is worked out from it. Only the reply to
   * the client has it as an ISO string.
   */
  startedAt: number;
  /** By question. */
  answers: Map<string, AnswerResult>;
  /**
   * Once set it stays set: from then on answers are refused, and the quiz may show its key.
   */
  isFinished: boolean;
}

/** The last answer may be on its way when the time runs out. */
const GRACE_MS = 5000;

/**
 * The plan is cloned because the plan routes assign new items to it. Without the copy, such a
 * change would reach PLAN itself.
 */
export const studyOf = ownState((_account: Account) => ({
  /** The assistant has made the cards, so they want to be learned. */
  isMade: false,
  cards: new Map<string, CardState>(),
  attempts: new Map<string, Attempt>(),
  plan: structuredClone(PLAN) as StudyPlan,
  /** Ratings as they came in, for tests that count them. */
  reviews: [] as { cardId: string; rating: number }[],
}));

const Review = z.object({
  cardId: z.string(),
  rating: z.union([z.literal(1), z.literal(2), z.literal(3), z.literal(4)]),
  durationMs: z.number().min(0),
});
/**
 * Only the outer shape is checked here. Whether a text, number, boolean or list suits the question
 * is left to checkAnswer, which gets the question as well.
 */
const Answer = z.object({
  questionId: z.string(),
  response: z.union([z.string(), z.number(), z.boolean(), z.array(z.string())]),
});
/**
 * Query values arrive as text, so the limit is coerced: "20" becomes 20, while "0", "1.5" and
 * "abc" are refused. Left out, it is 50.
 */
const DueQuery = z.object({
  deckId: z.string().optional(),
  limit: z.coerce.number().int().min(1).default(50),
});

/**
 * There is one record to compare with, so a lookup comes down to its id: any other id is answered
 * as not found, and the name says what was missing.
 */
const ownRecord = <T extends { id: string }>(record: T, id: string, name: string): T => {
  if (record.id !== id) throw notFound(name);
  return record;
};

/**
 * Knows the homework quiz too, although the study set doesn't list it. The object is shared by all
 * accounts, so callers must not change it.
 */
export const quizNamed = (id: string): Quiz => {
  const quiz = QUIZZES.find((known) => known.id === id);
  if (!quiz) throw notFound('quiz');
  return quiz;
};

export function study(app: App) {
  app.get('/v1/edu/sets/:id', (c) => c.json(setOf(c.var.account, c.req.param('id'))));
  app.get('/v1/edu/notes/:id', (c) => c.json(ownRecord(NOTES, c.req.param('id'), 'notes')));
  app.get('/v1/edu/decks/:id', (c) => {
    const deck = ownRecord(DECK, c.req.param('id'), 'deck');
    // Only cards that have been rated have a state here. The Map has to become a plain object, as
    // JSON would write it as {}.
    return c.json({ ...deck, states: Object.fromEntries(studyOf(c.var.account).cards) });
  });

  app.get('/v1/edu/review/due', (c) => {
    const { deckId = DECK.id, limit } = readQuery(c, DueQuery);
    const { cards, isMade } = studyOf(c.var.account);
    const now = new Date();
    // Until the cards are made the list is empty, and the deck's id isn't looked at: an unknown
    // deck gets an empty answer then, and a not found later.
    const made = isMade ? ownRecord(DECK, deckId, 'deck').cards : [];
    const known = made.map((card) => ({
      card,
      deckId,
      state: cards.get(card.id) ?? null,
    }));
    // The limit cuts the list alone. The counts are taken from the states of all cards, so they
    // can tell of more than the list shows.
    return c.json({
      cards: known.filter(({ state }) => isDue(state, now)).slice(0, limit),
      counts: dueCounts(
        known.map(({ state }) => state),
        now,
      ),
    });
  });
  app.post('/v1/edu/review', async (c) => {
    const { cardId, rating } = await readBody(c, Review);
    // Checked before anything is stored, so a rating can't leave a state behind for a card that
    // the deck lacks.
    if (!DECK.cards.some(({ id }) => id === cardId)) throw notFound('card');
    const { cards, reviews } = studyOf(c.var.account);
    // A card that was never rated goes in as null. The state that comes out replaces the old one
    // as a whole.
    const { state } = next(cards.get(cardId) ?? null, rating, new Date(), { seed: cardId });
    cards.set(cardId, state);
    reviews.push({ cardId, rating });
    return c.json({ state });
  });

  quizzes(app);
  plans(app);
}

function setOf(account: Account, id: string): StudySet {
  const { cards, plan } = studyOf(account);
  const now = new Date();
  // The title data comes from the fixed material, the plan and the due count from the account.
  // Quizzes are listed with the number of their questions instead of the questions, so the list
  // gives no answers away.
  return {
    ...ownRecord(SET, id, 'study set'),
    notes: [{ id: NOTES.id, title: NOTES.title, depth: NOTES.depth, citations: NOTES.citations }],
    decks: [{ id: DECK.id, title: DECK.title, description: DECK.description, cardCount: DECK.cards.length }],
    quizzes: QUIZZES.filter((quiz) => quiz.id !== HOMEWORK_QUIZ_ID).map(
      ({ questions, hasKey: _, ...quiz }) => ({
        ...quiz,
        questionCount: questions.length,
      }),
    ),
    plans: [plan],
    counts: { dueCards: DECK.cards.filter((card) => isDue(cards.get(card.id), now)).length },
  };
}

function quizzes(app: App) {
  app.get('/v1/edu/quizzes/:id', (c) => {
    const quiz = quizNamed(c.req.param('id'));
    const attempts = [...studyOf(c.var.account).attempts.values()];
    // Who has yet to answer gets no answers.
    const isDone = attempts.some((attempt) => attempt.quiz === quiz && attempt.isFinished);
    // The key needs all three: the client asks with key=1, the account has finished an attempt at
    // this quiz, and it isn't the homework. Otherwise each question goes through stripAnswers.
    const hasKey = c.req.query('key') === '1' && isDone && quiz.id !== HOMEWORK_QUIZ_ID;
    return c.json({ ...quiz, hasKey, questions: hasKey ? quiz.questions : quiz.questions.map(stripAnswers) });
  });

  app.post('/v1/edu/quizzes/:id/attempts', (c) => {
    const quiz = quizNamed(c.req.param('id'));
    // The server's clock starts the time limit. Each call makes a new attempt and leaves earlier
    // ones as they are.
    const attempt = { id: randomUUID(), quiz, startedAt: Date.now(), answers: new Map(), isFinished: false };
    studyOf(c.var.account).attempts.set(attempt.id, attempt);
    const { id, startedAt } = attempt;
    return c.json({ id, startedAt: new Date(startedAt).toISOString(), timeLimitSec: quiz.timeLimitSec });
  });

  app.post('/v1/edu/attempts/:id/answer', async (c) => {
    const { quiz, startedAt, answers, isFinished } = attemptNamed(c.var.account, c.req.param('id'));
    const { questionId, response } = await readBody(c, Answer);
    const question = quiz.questions.find(({ id }) => id === questionId);
    if (!question) throw notFound('question');
    // Without a time limit the end is Infinity, which never passes. With a limit of 600 seconds it
    // is 600,000 + 5,000 = 605,000 ms after the start.
    const endsAt = startedAt + (quiz.timeLimitSec ?? Number.POSITIVE_INFINITY) * 1000 + GRACE_MS;
    if (isFinished || Date.now() > endsAt) throw new Refusal(409, 'attempt_over', 'This attempt is over.');
    const result = inOwnWords(question, response, checkAnswer(question, response));
    // Refused before the map is touched, so an earlier answer to the question stays.
    if (!result) throw new Refusal(400, 'invalid', 'questionId: its kind is unknown');
    // A second answer to the same question replaces the first.
    answers.set(questionId, result);
    // In a test the client learns only that the answer has arrived. In other modes it gets the
    // result at once.
    return c.json(quiz.mode === 'test' ? { recorded: true } : result);
  });

  // Closes the attempt first, so that no later answer can change it. If handInQuiz takes the quiz,
  // the client hears only that it was submitted; otherwise it gets the summary.
  app.post('/v1/edu/attempts/:id/finish', (c) => {
    const attempt = attemptNamed(c.var.account, c.req.param('id'));
    attempt.isFinished = true;
    if (handInQuiz(c.var.account, attempt.quiz.id)) return c.json({ submitted: true });
    // Questions without an answer have no entry here, which is why summarizeAttempt gets the full
    // list of questions too.
    const results = [...attempt.answers].map(([questionId, result]) => ({ questionId, ...result }));
    return c.json(summarizeAttempt(attempt.quiz.questions, results));
  });
}

/** Stands in for the assistant, which judges what no key foresees: whoever names the thing is right. */
function inOwnWords(
  { accept = [] }: QuizQuestion,
  response: unknown,
  result: AnswerResult | undefined,
): AnswerResult | undefined {
  // A result that needs no judging passes through unchanged, and so does a missing one, which the
  // caller refuses.
  if (!result?.needsJudge) return result;
  const words = normalizeText(String(response));
  // The key only has to occur somewhere in the response: with the key "tide", "because of the
  // tide" is right. Without any accepted keys every response is wrong.
  const isRight = accept.some((key) => words.includes(normalizeText(key)));
  // There is no part credit: the score is the maximum or 0. The flag is cleared, as the judging is
  // done.
  return { ...result, correct: isRight, score: isRight ? result.max : 0, needsJudge: undefined };
}

/**
 * Looks in the account's own attempts alone, so the id of somebody else's attempt is answered like
 * an unknown one. The attempt is the stored object itself, and finishing it relies on that.
 */
function attemptNamed(account: Account, id: string): Attempt {
  const attempt = studyOf(account).attempts.get(id);
  if (!attempt) throw notFound('attempt');
  return attempt;
}

function plans(app: App) {
  app.get('/v1/edu/plans/:id', (c) =>
    c.json(ownRecord(studyOf(c.var.account).plan, c.req.param('id'), 'plan')),
  );
  app.patch('/v1/edu/plans/:id', async (c) => {
    const plan = ownRecord(studyOf(c.var.account).plan, c.req.param('id'), 'plan');
    const { items } = await readBody(c, z.object({ items: z.array(PlanItem) }));
    // The list is replaced as a whole: a client that changes one item has to send the others
    // along, or they are gone.
    plan.items = items;
    return c.json(plan);
  });
  app.post('/v1/edu/plans/:id/calendar', async (c) => {
    const plan = ownRecord(studyOf(c.var.account).plan, c.req.param('id'), 'plan');
    await readBody(c, z.object({ provider: z.literal('google') }));
    // Counts the items that have a time and aren't done yet. The plan stays as it is.
    return c.json({ events: plan.items.filter(({ at, done }) => at && !done).length });
  });
}

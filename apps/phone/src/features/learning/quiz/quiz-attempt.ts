// One attempt at a quiz, apart from what is drawn. The server judges; one thing is asked of it at a time.

import { isRefusal, transient } from '@ruvo/client/calls/errors';
import type { Clock } from '@ruvo/client/clock';
import type { EduApi } from '@ruvo/client/learning/edu-api';
import {
  type AnswerReply,
  type AttemptResult,
  isSubmitted,
  type Quiz,
  type QuizAttempt,
} from '@ruvo/protocol/learning/study-answers';
import type { QuizQuestion } from '@ruvo/protocol/learning/study-records';
import { createStore } from 'zustand/vanilla';
import { insist } from '#/features/shared/make-sure';
import { ifGone } from '#/state/connection/sure';
import { canSubmit, initialResponse, type Response, toWire } from './question-rules';
import { secondsLeft } from './score-words';

type Doing = 'start' | 'answer' | 'finish';

interface AttemptState {
  attempt: QuizAttempt | null;
  /** Of the question on screen. */
  index: number;
  /** What was chosen or typed, by question. */
  responses: Readonly<Record<string, Response>>;
  /** What the server said to it. */
  replies: Readonly<Record<string, AnswerReply>>;
  /** "submitted": a teacher looks at it first. */
  result: AttemptResult | 'submitted' | null;
  doing: Doing | null;
  /** The time is over. */
  isOver: boolean;
}

/** An attempt that goes on, as it is kept. */
export interface BegunAttempt extends Pick<AttemptState, 'index' | 'responses' | 'replies'> {
  attempt: QuizAttempt;
  /** When the server began to count, by the clock that outlives the app. */
  since: number;
}

const FRESH: AttemptState = {
  attempt: null,
  index: 0,
  responses: {},
  replies: {},
  result: null,
  doing: null,
  isOver: false,
};

export type AttemptCalls = Pick<EduApi, 'startAttempt' | 'answer' | 'attempt' | 'finishAttempt'>;

/** What becomes of an attempt whose time ran out while nobody was there. */
export type AskWhetherToHandIn = () => Promise<'handIn' | 'discard' | 'later' | undefined>;

/** The server has ended or forgotten what was asked about. */
const isPast = (error: unknown) => isRefusal(error, 404, 409, 410);

/** Behind other tabs, browsers look at the clock once a minute. */
const AWAY_MS = 90_000;

export type QuizWork = ReturnType<typeof quizWork>;

/** Every step tells whether it was done, and fails as its call does. `kept`: the attempt that the app's end has cut off. */
export function quizWork(
  quiz: Pick<Quiz, 'id' | 'questions'>,
  calls: AttemptCalls,
  clock: Clock,
  ask: AskWhetherToHandIn,
  kept?: BegunAttempt,
) {
  const { since = clock.now(), ...begunBefore } = kept ?? {};
  const state = createStore<AttemptState>(() => ({ ...FRESH, ...begunBefore }));
  const { getState, setState } = state;
  /** When the server began to count, by the clock that nobody can set. */
  let begunAt = clock.elapsed() - Math.max(0, clock.now() - since);
  /** When somebody last saw that there was time left. */
  let seenAt = Number.NEGATIVE_INFINITY;
  let running: Promise<unknown> = Promise.resolve();
  /** What went out shortly before the time was over. */
  let early: Promise<unknown> | undefined;

  const question = (): QuizQuestion | undefined => quiz.questions[getState().index];
  const responseTo = (asked: QuizQuestion): Response =>
    asked.id in getState().responses ? (getState().responses[asked.id] ?? null) : initialResponse(asked);

  async function alone(doing: Doing, work: () => Promise<void>): Promise<boolean> {
    if (getState().doing) return false;
    setState({ doing });
    const done = work();
    running = done.catch(() => {});
    try {
      await done;
      return true;
    } finally {
      setState({ doing: null });
    }
  }

  async function begin(): Promise<QuizAttempt> {
    const attempt = await insist(() => {
      // Where an answer got lost, the time of the next try counts.
      begunAt = clock.elapsed();
      seenAt = begunAt;
      return calls.startAttempt(quiz.id);
    });
    setState({ attempt });
    return attempt;
  }

  /** A card in a chat begins with the first answer. */
  const begun = async () => getState().attempt ?? begin();

  async function send(asked: QuizQuestion) {
    const response = responseTo(asked);
    const { id } = await begun();
    const given = { questionId: asked.id, response: toWire(asked, response) };
    // The same answer gets the same verdict.
    const reply = await insist(() => calls.answer(id, given));
    setState(({ replies, responses }) => ({
      replies: { ...replies, [asked.id]: reply },
      // An order that was right from the start is an answer, too.
      responses: { ...responses, [asked.id]: response },
    }));
  }

  const mayAnswer = (asked: QuizQuestion): boolean =>
    !getState().replies[asked.id] && canSubmit(asked, responseTo(asked));

  /** What has an answer that the server doesn't know. */
  const unsent = () => quiz.questions.filter((asked) => asked.id in getState().responses && mayAnswer(asked));

  /** What is refused came too late, and stays unsent. Whatever else goes wrong is tried again with the next end. */
  const sendAll = (questions: readonly QuizQuestion[]) =>
    Promise.all(
      questions.map((asked) =>
        send(asked).catch((error) => {
          if (transient(error)) throw error;
        }),
      ),
    );

  /** Null without a limit. */
  function timeLeft(): number | null {
    const { attempt, result } = getState();
    if (!attempt || result) return null;
    const serverNow = Date.parse(attempt.startedAt) + clock.elapsed() - begunAt;
    return secondsLeft(attempt.startedAt, attempt.timeLimitSec, serverNow);
  }

  /** Who was away when the time ran out may have handed in something better elsewhere, and this would replace it. */
  async function mayEnd(): Promise<boolean> {
    if (timeLeft() !== 0) return true;
    if (clock.elapsed() - seenAt >= AWAY_MS) {
      const choice = await ask();
      if (choice === 'discard') setState(FRESH);
      if (choice !== 'handIn') return false;
    }
    // A second try needs no other answer.
    seenAt = Number.POSITIVE_INFINITY;
    return true;
  }

  async function end(id: string) {
    try {
      const reply = await insist(() => calls.finishAttempt(id));
      setState({ result: isSubmitted(reply) ? 'submitted' : reply });
    } catch (error) {
      if (isPast(error)) setState(FRESH);
      throw error;
    }
  }

  /** An answer that is on its way arrives first. */
  async function finish(): Promise<boolean> {
    if (getState().doing === 'answer') await running;
    if (getState().result !== null) return true;
    if (!(await mayEnd())) return false;
    return alone('finish', async () => {
      const { id } = await begun();
      await early;
      await sendAll(unsent());
      await end(id);
    });
  }

  /** An attempt may have ended elsewhere, or its time be over. Then its result is seen, or another one can begin. */
  async function letGo({ id }: QuizAttempt, error: unknown) {
    if (!isPast(error)) return;
    const isQuestionGone = isRefusal(error, 404) && !(await ifGone(() => calls.attempt(id)));
    if (!isQuestionGone && (await mayEnd())) await alone('finish', () => end(id));
  }

  return {
    state,
    responseTo,

    start: () =>
      alone('start', async () => {
        const attempt = await begin();
        early = undefined;
        setState({ ...FRESH, attempt, doing: 'start' });
      }),

    respond(asked: QuizQuestion, response: Response) {
      setState(({ responses }) => ({ responses: { ...responses, [asked.id]: response } }));
    },

    async answer(): Promise<boolean> {
      const asked = question();
      if (!asked || !mayAnswer(asked)) return false;
      try {
        return await alone('answer', () => send(asked));
      } catch (error) {
        const { attempt } = getState();
        if (attempt) await letGo(attempt, error).catch(() => {});
        throw error;
      }
    },

    finish,

    /** The server takes answers only a little longer than the time allows: what nobody is at work on goes out before. */
    timeIsShort() {
      early ??= sendAll(unsent().filter((asked) => asked !== question())).catch(() => {});
    },

    async timeUp(): Promise<boolean> {
      if (getState().isOver) return false;
      setState({ isOver: true });
      await running;
      return finish();
    },

    go: (index: number) => setState({ index }),

    /** What is to be kept, should the app end now. */
    toKeep(): BegunAttempt | undefined {
      const { attempt, index, responses, replies, result } = getState();
      const since = clock.now() - (clock.elapsed() - begunAt);
      return attempt && !result ? { attempt, index, responses, replies, since } : undefined;
    },

    /** For who sees it. Null without a limit. */
    secondsLeft(): number | null {
      const left = timeLeft();
      if (left) seenAt = clock.elapsed();
      return left;
    },

    /** The numbers of the questions whose answers didn't arrive. */
    unsent: () => unsent().map((asked) => quiz.questions.indexOf(asked) + 1),
  };
}

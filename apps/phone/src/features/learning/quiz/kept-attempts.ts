// A phone may end the app while somebody takes a call. Their attempt at a quiz waits for them, and its clock runs on.

import type { Quiz } from '@ruvo/protocol/learning/study-answers';
import { edu } from '#/features/learning/edu';
import { clock } from '#/platform/clock';
import { accountSignal } from '#/state/account/account-signal';
import { keptByKey, pathKey } from '#/state/storage/kept-by-key';
import { type BegunAttempt, quizWork } from './quiz-attempt';

const attempts = keptByKey<BegunAttempt>('ostrel.drafts.attempts.v1', 20);

/** Settles once it is known which attempts were cut off. */
export const attemptsReady = attempts.ready;

/** Goes on with the attempt that was cut off, if there is one. A chat has its own. `giveUp` ends the keeping. */
export function keptQuizWork(quiz: Quiz, ...chat: (string | null)[]) {
  // The assistant may have put other questions into it.
  const key = pathKey(...chat, quiz.id, ...quiz.questions.map(({ id }) => id));
  const account = accountSignal();
  const work = quizWork(quiz, edu, clock, attempts.at(key));
  const keep = (attempt?: BegunAttempt) => {
    if (!account.aborted && (attempt || attempts.at(key))) void attempts.change(key, () => attempt);
  };
  const end = work.state.subscribe(() => keep(work.toKeep()));
  const giveUp = () => {
    end();
    keep();
  };
  return { work, giveUp };
}

// A phone may end the app while somebody takes a call. Their attempt at a quiz waits for them, and its clock runs on.

import type { Quiz } from '@ruvo/protocol/learning/study-answers';
import { choose } from '#/design/overlays/dialog';
import { edu } from '#/features/learning/edu';
import { clock } from '#/platform/clock';
import { accountSignal } from '#/state/account/account-signal';
import { keptByKey, pathKey } from '#/state/storage/kept-by-key';
import { type BegunAttempt, quizWork } from './quiz-attempt';

const attempts = keptByKey<BegunAttempt>('ostrel.drafts.attempts.v1', 20);

/** Settles once it is known which attempts were cut off. */
export const attemptsReady = attempts.ready;

const askWhetherToHandIn = () =>
  choose({
    title: 'Hand in these answers?',
    message: 'Their time ran out before you came back. They may replace what was handed in elsewhere.',
    choices: [
      { id: 'later', label: 'Not now', style: 'cancel' },
      { id: 'discard', label: 'Discard', style: 'destructive' },
      { id: 'handIn', label: 'Hand in' },
    ],
  });

/** Goes on with the attempt that was cut off, if there is one. A chat has its own. `giveUp` ends the keeping. */
export function keptQuizWork(quiz: Quiz, ...chat: (string | null)[]) {
  // The assistant may have put other questions into it.
  const key = pathKey(...chat, quiz.id, ...quiz.questions.map(({ id }) => id));
  const account = accountSignal();
  const work = quizWork(quiz, edu, clock, askWhetherToHandIn, attempts.at(key));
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

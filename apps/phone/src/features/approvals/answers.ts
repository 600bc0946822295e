// What people answer to whatever asks for their consent. It belongs to the question, not to a card: cards scroll away, and
// several may show the same question.

import { isAbort } from '@ruvo/client/calls/abort-error';
import { OstrelApiError } from '@ruvo/client/calls/errors';
import { createStore } from 'zustand/vanilla';
import { clock } from '#/platform/clock';
import { accountSignal } from '#/state/account/account-signal';
import { failureText } from '#/state/connection/friendly';
import type { Tell } from '#/state/connection/sure';
import { onSignOut } from '#/state/registries';
import { useSelected } from '#/state/useSelected';

interface Answer {
  /** On its way. Until it is known what has come of it, no other is. */
  sent: 'yes' | 'no' | null;
  /** Nobody knows yet whether it has arrived. */
  isUnsure: boolean;
  /** Why nobody knows, or why the last one came to nothing. */
  failure: string | null;
  endedAt: number;
}

const NONE: Answer = { sent: null, isUnsure: false, failure: null, endedAt: Number.NEGATIVE_INFINITY };

/** By the question's id. */
const answers = createStore<ReadonlyMap<string, Answer>>(() => new Map());

onSignOut(function forgetAnswers() {
  answers.setState(new Map(), true);
});

const answerTo = (id: string) => answers.getState().get(id) ?? NONE;
export const useAnswer = (id: string) => useSelected(answers, (all) => all.get(id) ?? NONE);

function note(id: string, change: Partial<Answer>) {
  answers.setState((all) => new Map(all).set(id, { ...answerTo(id), ...change }), true);
}

/** Sends an answer, once. Tells whether it counts; why it doesn't, the question's cards say. `send` tells when nobody knows. */
export async function giveAnswer(
  id: string,
  isYes: boolean,
  send: (tell: Tell) => Promise<unknown>,
  why: (error: unknown) => string = failureText,
): Promise<boolean> {
  if (answerTo(id).sent) return false;
  const account = accountSignal();
  const end = (failure: string | null) => {
    if (!account.aborted) note(id, { sent: null, isUnsure: false, failure, endedAt: clock.elapsed() });
    return failure === null;
  };
  note(id, { sent: isYes ? 'yes' : 'no', failure: null });
  try {
    await send((failure) => note(id, { isUnsure: true, failure }));
    return end(null);
  } catch (error) {
    return end(isAbort(error) ? '' : why(error));
  }
}

/** What `sure` looks for: the question with this answer. One that has another, or is gone, takes none any more. */
export function ifAnswered<Question extends { status: string }>(
  question: Question | null | undefined,
  wanted: string,
): Question | undefined {
  if (question?.status === 'pending') return undefined;
  if (question?.status === wanted) return question;
  throw new OstrelApiError(question ? 409 : 404, 'already_decided', '');
}

/** A question may have changed without any news of that. `shows` tells what its reader has seen of it. */
export function ifUnchanged<Question>(
  now: Question | undefined,
  seen: Question,
  shows: (question: Question) => string,
) {
  if (now && shows(now) !== shows(seen)) {
    throw new Error('This has changed. Read it again before you allow it.');
  }
}

/** Its reader has seen why. */
export const forgetFailure = (id: string) => note(id, { failure: null });

/** So long it can be read what came of an answer. */
const TOLD_MS = 6000;

/** Whether somebody answers it here, or has just done so: it stays in sight, though it waits for nobody any more. */
export const isInSight = (id: string): boolean =>
  answerTo(id).sent !== null || clock.elapsed() - answerTo(id).endedAt < TOLD_MS;

// The classes to which teachers have invited the user.

import { isRefusal } from '@ruvo/client/calls/errors';
import { useRef, useState } from 'react';
import { edu } from '#/features/learning/edu';
import { doOrTell } from '#/features/shared/do-or-tell';
import { makeSure } from '#/features/shared/make-sure';
import { useRecord } from '#/features/shared/useRecord';
import { useStore } from '#/state/account/account-store';

/** Without what the server says that it doesn't have. */
const ifThere = <T, Else>(asked: Promise<T>, otherwise: Else): Promise<T | Else> =>
  asked.catch((error) => {
    if (isRefusal(error, 403, 404)) return otherwise;
    throw error;
  });

/** A server without classes has no such list. */
const loadInvites = () => ifThere(edu.invites(), []);

interface Answer {
  classId: string;
  decision: 'accept' | 'decline';
}

async function send({ classId, decision }: Answer) {
  const isIn = async () => (await ifThere(edu.class(classId), undefined)) && true;
  const isInvited = async () => (await loadInvites()).some((invite) => invite.classId === classId);
  // An invite may also be gone because it was accepted elsewhere.
  const isOut = async () => (!(await isInvited()) && !(await isIn())) || undefined;
  const look = decision === 'accept' ? isIn : isOut;
  await makeSure<unknown>(() => edu.answerInvite(classId, decision), look, { again: true });
}

export function useClassInvites() {
  const news = useStore(({ learningNews }) => learningNews);
  const { data: invites, error, edit, reload } = useRecord(loadInvites, { news });
  /** All others wait for it. */
  const [answering, setAnswering] = useState<Answer | null>(null);
  /** A second press may come before the screen shows the first. */
  const isBusy = useRef(false);

  /** Tells whether the server has taken it. */
  async function answer(given: Answer): Promise<boolean> {
    if (isBusy.current) return false;
    isBusy.current = true;
    setAnswering(given);
    const isDone = await doOrTell('Something went wrong.', () => send(given), '');
    if (isDone) edit((latest) => latest.filter(({ classId }) => classId !== given.classId));
    else void reload();
    isBusy.current = false;
    setAnswering(null);
    return isDone;
  }
  return { invites, error, reload, answering, answer };
}

export type ClassInvites = ReturnType<typeof useClassInvites>;

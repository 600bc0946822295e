import type { NodeApproval } from '@ruvo/client/account/account-types';
import { useState } from 'react';
import { toast } from '#/design/overlays/toast';
import { answerFailure } from './answer-failure';

export type AnswerAction = (approval: NodeApproval, allow: boolean, prompt: string) => Promise<boolean>;

/** Answers a computer, and tells why that came to nothing. `send` returns false when that came too late. */
export function useActionAnswer(approval: NodeApproval, prompt: string, send: AnswerAction) {
  const [failure, setFailure] = useState({ id: '', text: '' });

  /** Whether it counted. */
  async function answer(allow: boolean): Promise<boolean> {
    setFailure({ id: '', text: '' });
    try {
      if (await send(approval, allow, prompt)) return true;
      toast('Already answered on your Mac.', 'alert-circle');
    } catch (error) {
      setFailure({ id: approval.id, text: answerFailure(error) });
    }
    return false;
  }

  return {
    failure: failure.id === approval.id ? failure.text : null,
    async allow() {
      // The hold has no more to say of it, and shows no success.
      if (!(await answer(true))) throw new Error('');
    },
    async decline() {
      await answer(false);
    },
  };
}

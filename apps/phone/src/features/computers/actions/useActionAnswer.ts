import type { NodeApproval } from '@ruvo/client/account/account-types';
import { toast } from '#/design/overlays/toast';
import { giveAnswer } from '#/features/approvals/answers';
import type { Tell } from '#/state/connection/sure';
import { answerFailure } from './answer-failure';

export type AnswerAction = (
  approval: NodeApproval,
  allow: boolean,
  prompt: string,
  tell: Tell,
) => Promise<boolean>;

/** Answers a computer. `send` returns false when that came too late. Its sheet closes then: what it can't tell, a line does. */
export function useActionAnswer(approval: NodeApproval, prompt: string, send: AnswerAction) {
  /** Whether it counted. */
  async function answer(allow: boolean): Promise<boolean> {
    let [isCounted, wasUnsure] = [false, false];
    await giveAnswer(
      approval.id,
      allow,
      async (tell) => {
        const tellHere = (message: string) => {
          wasUnsure = true;
          tell(message);
        };
        isCounted = await send(approval, allow, prompt, tellHere);
        if (!isCounted) toast('Already answered on your Mac.', 'alert-circle');
        else if (wasUnsure) toast(allow ? 'Approved' : 'Denied');
      },
      answerFailure,
    );
    return isCounted;
  }

  return {
    async allow() {
      // The hold has no more to say of it, and shows no success.
      if (!(await answer(true))) throw new Error('');
    },
    async decline() {
      await answer(false);
    },
  };
}

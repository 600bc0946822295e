import type { NodeApproval } from '@ruvo/client/account/account-types';
import { approvalSecondsLeft } from '@ruvo/client/computers/node-approvals';
import { toast } from '#/design/overlays/toast';
import { giveAnswer } from '#/features/approvals/answers';
import { ostrel } from '#/state/connection/ostrel';
import type { Tell } from '#/state/connection/sure';
import type { answerNodeApproval } from '#/state/lifecycle/node-approvals';
import { answerFailure } from './answer-failure';

export type AnswerAction = (
  approval: NodeApproval,
  allow: boolean,
  prompt: string,
  tell: Tell,
) => ReturnType<typeof answerNodeApproval>;

const ANSWERED = 'Already answered on your Mac.';
const TOO_LATE = 'Your answer came too late.';

/** The server's clock is known to a second. */
const isOver = (approval: NodeApproval) => approvalSecondsLeft(approval, ostrel.serverTime.now()) <= 1;

/** Answers a computer. Its sheet closes once it waits no more: what that can't tell, a line does. */
export function useActionAnswer(approval: NodeApproval, prompt: string, send: AnswerAction) {
  /** Whether it counted. */
  async function answer(allow: boolean): Promise<boolean> {
    let isCounted = false;
    await giveAnswer(
      approval.id,
      allow,
      async (tell) => {
        const answered = await send(approval, allow, prompt, tell);
        isCounted = answered === true;
        if (answered === false) toast(isOver(approval) ? TOO_LATE : ANSWERED, 'alert-circle');
        if (answered === null) toast('Look at your Mac to see whether your answer counted.', 'alert-circle');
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

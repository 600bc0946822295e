import { isDuplicateMessage, transient } from '@ruvo/client/calls/errors';
import { withTimeLimit } from '@ruvo/client/calls/time-limit';
import { approvalOf, pendingApprovalEvent } from '@ruvo/client/chats/chat-events';
import { newId } from '@ruvo/client/transcript/new-id';
import { clock } from '#/platform/clock';
import { ostrel } from '#/state/connection/ostrel';
import { deliveryFor } from '#/state/lifecycle/account-delivery';
import { postUnheard } from '#/state/outbox/client-delivery';
import { newEntry } from '#/state/outbox/outbox-rules';
import type { PushActionOps } from './push-action';

const LIMIT_MS = 15_000;
const limited = <T>(call: (signal: AbortSignal) => Promise<T>) => withTimeLimit(clock, LIMIT_MS, call);

const approvalsIn = (stored: unknown[] = []) =>
  stored.map(pendingApprovalEvent).flatMap((event) => approvalOf(event) ?? []);

/** The buttons' way to the server, for as long as the account is signed in. */
export const pushOps = (account: AbortSignal): PushActionOps => ({
  pendingApprovals: async (sessionId) =>
    approvalsIn((await limited(() => ostrel.sessionState(sessionId))).pendingApprovals),
  answerApproval: (runId, choice, requestId, generation) =>
    limited((signal) => ostrel.answerApproval(runId, choice, requestId, generation, undefined, signal)),
  async swarmApprovals(swarmRunId) {
    const { asks } = await limited(() => ostrel.swarm.asks());
    return approvalsIn(asks.filter(({ swarm_run_id }) => swarm_run_id === swarmRunId));
  },
  swarmApprove: (run, request, choice) =>
    limited((signal) => ostrel.swarm.approve(run, request, choice, '', signal)),
  swarmAnswer: (run, question, text) => limited((signal) => ostrel.swarm.answer(run, question, text, signal)),
  async sendMessage(sessionId, text) {
    const message = newEntry({ id: newId('u'), sessionId, text });
    const deliver = postUnheard(deliveryFor(account).post, account);
    const send = () =>
      new Promise<void>((resolve, reject) => {
        deliver(sessionId, message, resolve).then(() => resolve(), reject);
      });
    // The server knows the message again, so a second attempt after a lost answer does no harm.
    const again = (error: unknown) => (transient(error) ? send() : Promise.reject(error));
    await send()
      .catch(again)
      .catch((error) => {
        if (!isDuplicateMessage(error)) throw error;
      });
  },
});

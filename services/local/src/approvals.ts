// Before a risky step the assistant asks the user, and waits until they, or the answer timer, have answered.

import { randomUUID } from 'node:crypto';
import { z } from 'zod';
import type { App, Call } from './app';
import { type Chat, chatsOf } from './chat';
import { chatIn } from './chat-in';
import { ownState } from './own-state';
import { readBody } from './read-body';
import { notFound, Refusal } from './refusal';

export const Choice = z.enum(['once', 'session', 'always', 'deny']);
export type Choice = z.infer<typeof Choice>;

/** What a scene asks for. */
export interface Ask {
  command: string;
  description: string;
  tool_name?: string;
}

interface Answer {
  choice: Choice;
  /** Who gave it, when it wasn't the user. */
  via?: 'auto' | 'timer';
  after_s?: number;
}

export class Approval {
  readonly id = randomUUID();
  answer: Answer | null = null;
  expired = false;
  readonly answered: Promise<Answer>;
  #resolve: (answer: Answer) => void = () => {};

  constructor(
    readonly runId: string,
    /** `swarm`: the helper that asks. */
    readonly ask: Ask & { swarm?: object },
    /** Epoch milliseconds. */
    readonly at: number,
    /** How many tool calls of its turn had begun. */
    readonly tools = 0,
  ) {
    this.answered = new Promise((resolve) => {
      this.#resolve = resolve;
    });
  }

  get open() {
    return !this.answer && !this.expired;
  }

  /** The request as the run's stream carries it. */
  get request() {
    return {
      ...this.ask,
      run_id: this.runId,
      request_id: this.id,
      execution_generation: 1,
      choices: Choice.options,
    };
  }

  settle(answer: Answer) {
    if (!this.open) return;
    this.answer = answer;
    this.#resolve(answer);
  }
}

export const approvalsOf = ownState((_chat: Chat): Approval[] => []);

export function approvals(app: App) {
  app.get('/u/ostrel-cloud/sessions/:id/approvals', (c) => {
    const cards = approvalsOf(chatIn(c)).map(({ request, at, expired, answer, tools }) => ({
      card: { ...request, after: { tools } },
      at,
      expired,
      answer,
    }));
    return c.json({ cards });
  });

  app.post('/u/v1/runs/:runId/approval', async (c) => {
    const record = z.object({
      choice: Choice,
      request_id: z.string().min(1).optional(),
      execution_generation: z.number().optional(),
      reason: z.string().max(2000).optional(),
    });
    const { choice, request_id } = await readBody(c, record);
    const approval = approvalIn(c, request_id);
    if (approval.answer) {
      const details = { ...approval.answer };
      throw new Refusal(409, 'already_answered', 'This was answered already.', { details });
    }
    if (approval.expired) throw new Refusal(409, 'approval_expired', 'This can’t be answered any more.');
    approval.settle({ choice });
    return c.json({ ok: true });
  });
}

/** The approval that the request names, else the run's newest. */
function approvalIn(c: Call, id: string | undefined): Approval {
  const ofRun = [...chatsOf(c.var.account).values()]
    .flatMap(approvalsOf)
    .filter(({ runId }) => runId === c.req.param('runId'));
  const approval = ofRun.findLast((one) => !id || one.id === id);
  if (!approval) throw notFound('approval');
  return approval;
}

import { answerKey } from '@ruvo/client/helper-teams/answer-key';
import type { SwarmAsk, SwarmRun } from '@ruvo/client/helper-teams/records';
import type { ApprovalState } from '@ruvo/client/transcript/turns';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';

interface GivenAnswer {
  text: string;
  /** The service hasn't heard it. */
  failed: boolean;
  /** An approval that ended otherwise, or nobody can tell how. Its run lists it no more. */
  ended?: ApprovalState & { approval: SwarmAsk };
}

/** What was answered to helpers in the open chats: a card may scroll away before the answer has arrived. */
const answers = createStore<ReadonlyMap<string, GivenAnswer>>(() => new Map());

/**
 * Tells an approval from all others: a helper may ask for something else under the same id, or for the same once more
 * after that was settled.
 */
export const approvalKey = ({ id }: SwarmRun, { request_id, at, command, description }: SwarmAsk) =>
  answerKey(id, JSON.stringify([request_id, at, command, description]));

export const givenAnswer = (key: string) => answers.getState().get(key);
export const useGivenAnswers = () => useStore(answers);
export const useGivenAnswer = (key: string) => useStore(answers, (all) => all.get(key));
export const noteAnswer = (key: string, answer: GivenAnswer) =>
  answers.setState(new Map(answers.getState()).set(key, answer), true);

const keep = (isKept: (key: string) => boolean) =>
  answers.setState(new Map([...answers.getState()].filter(([key]) => isKept(key))), true);

export const forgetAnswer = (forgotten: string) => keep((key) => key !== forgotten);

/** Their chat was closed. */
export function forgetAnswers(runIds: Iterable<string>) {
  const forgotten = new Set(runIds);
  keep((key) => !forgotten.has(key.slice(0, key.indexOf('/'))));
}

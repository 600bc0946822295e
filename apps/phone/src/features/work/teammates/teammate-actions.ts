// What people do about AI teammates. Each fails when nothing comes of it, and `tell`s when nobody knows that yet.

import { OstrelApiError } from '@ruvo/client/calls/errors';
import { proposalSummary } from '@ruvo/client/organization/teammate-rules';
import type { AgentStage } from '@ruvo/protocol/organization/teammates';
import type { AgentTask, WorkAgent } from '@ruvo/protocol/organization/work-records';
import { haptic } from '#/design/buttons/haptic';
import { ifUnchanged } from '#/features/approvals/answers';
import { createOnce, type NewForm } from '#/features/shared/create-once';
import { teammates, work } from '#/features/work/work-store';
import { recordAnswer } from '#/state/account/approval-log';
import { sure, type Tell } from '#/state/connection/sure';

async function askFor(id: string): Promise<WorkAgent | undefined> {
  await teammates.reloadOne(id);
  return teammates.find(id);
}

/** What lets a teammate act is sent once. A pause may go out again while nobody can have ended it since. */
export async function changeStage({ id }: WorkAgent, stage: AgentStage, tell: Tell) {
  const isStop = stage === 'paused';
  async function look() {
    const now = await askFor(id);
    return now?.stage === stage ? now : undefined;
  }
  const send = () => work.setStage(id, stage, isStop ? 'Paused from the phone' : undefined);
  await teammates.hearFrom(() => sure(send, look, { again: isStop && 'soon', tell }));
  void haptic.success();
}

/** By space: whether the teammate reads it. Those that aren't named stay as they are, whoever has changed them. */
export type Reads = Readonly<Record<string, boolean>>;

export const readsAll = ({ spaceIds }: WorkAgent, reads: Reads) =>
  Object.entries(reads).every(([space, isOn]) => spaceIds.includes(space) === isOn);

export async function changeSpaces({ id }: WorkAgent, reads: Reads, tell: Tell) {
  const { spaceIds = [] } = (await askFor(id)) ?? {};
  const kept = spaceIds.filter((space) => reads[space] !== false);
  const added = Object.keys(reads).filter((space) => reads[space] && !spaceIds.includes(space));
  async function look() {
    const now = await askFor(id);
    return now && readsAll(now, reads) ? now : undefined;
  }
  const send = () => work.setAgentSpaces(id, [...kept, ...added]);
  await teammates.hearFrom(() => sure(send, look, { tell }));
  void haptic.success();
}

export const MOST_TASKS = 100;
export const loadTasks = (id: string) => work.tasks(id, { limit: MOST_TASKS });

/** Where somebody writes a task. */
export const taskForm = (id: string): NewForm<string, AgentTask> => ({
  key: `task ${id}`,
  near: () => loadTasks(id),
  isTwin: ({ title }, written) => title === written.trim(),
});

export async function giveTask(
  { id }: WorkAgent,
  written: string,
  onBehalfOf: string | undefined,
  tell: Tell,
) {
  const send = () => work.createTask(id, written.trim(), { onBehalfOf });
  const task = await createOnce(taskForm(id), written, send, { tell });
  void haptic.success();
  return task;
}

/** What the card shows of a proposal: an answer is for nothing else. */
export const proposalKey = ({ title, proposal }: AgentTask) => JSON.stringify([title, proposal]);

/** Gives the task as it is after that. */
export async function judge(agentId: string, task: AgentTask, accepted: boolean, tell: Tell) {
  const find = async () => (await loadTasks(agentId)).find(({ id }) => id === task.id);
  if (accepted) ifUnchanged(await find(), task, proposalKey);
  async function look() {
    const now = await find();
    if (typeof now?.accepted !== 'boolean') return undefined;
    if (now.accepted !== accepted)
      throw new OstrelApiError(409, 'already_decided', 'This approval was already decided.');
    return now;
  }
  const send = async () => (await work.decideProposal(agentId, task.id, accepted)) ?? { ...task, accepted };
  const judged = await sure(send, look, { again: !accepted, tell });
  recordAnswer(task.id, proposalSummary(task).title, accepted);
  void (accepted ? haptic.success() : haptic.warn());
  return judged;
}

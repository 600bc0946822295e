// What people do about their stores. Each fails when nothing comes of it, and `tell`s when nobody knows that yet. What changes
// what Ruvo may do there shows only once the service has it, and is never sent twice: somebody may have changed it elsewhere. A no
// goes out until it has arrived.

import { isRefused } from '@ruvo/client/calls/errors';
import { decideFailure, msOf } from '@ruvo/client/stores/store-approvals';
import type {
  AgentCreate,
  AgentCreated,
  CodingAgent,
  CodingTask,
  ShopifyApproval,
  ShopifyChange,
  ShopifyStore,
  ShopifyStorePatch,
} from '@ruvo/protocol/stores/store-records';
import { recordOf, textOf } from '@ruvo/protocol/values/json-record';
import { ifAnswered, ifUnchanged } from '#/features/approvals/answers';
import { recordAnswer } from '#/state/account/approval-log';
import { ostrel } from '#/state/connection/ostrel';
import { sure, type Tell } from '#/state/connection/sure';
import { isSame } from '#/state/records/same';
import {
  agents,
  approvals,
  changes,
  dropStore,
  endDefault,
  findApproval,
  findStore,
  loadAgents,
  loadChanges,
  loadTasks,
  stores,
  tasks,
} from './stores-state';

const { shopify } = ostrel;

export async function changeStore({ id }: ShopifyStore, patch: ShopifyStorePatch, tell: Tell) {
  const look = () => findStore((store) => store.id === id && isSame(patch, store));
  await stores.hearFrom(() => sure(() => shopify.patchStore(id, patch), look, { tell }));
  if (patch.isDefault) endDefault(id);
}

/** Asks the shop whether it still lets Ruvo in. */
export function checkStore({ id, lastCheckAt }: ShopifyStore, tell: Tell) {
  const look = () => findStore((store) => store.id === id && store.lastCheckAt !== lastCheckAt);
  return stores.hearFrom(() => sure(() => shopify.checkStore(id), look, { again: true, tell }));
}

/** Ruvo has no access to it any more. */
export async function disconnectStore(id: string, tell: Tell) {
  const look = async () => ((await findStore((store) => store.id === id)) ? undefined : true);
  await sure<unknown>(() => shopify.disconnectStore(id), look, { again: true, tell });
  dropStore(id);
}

/** What the card shows of the question: an answer is for nothing else. */
export const questionOf = ({ shop, title, reason, details, risk, client }: ShopifyApproval) =>
  JSON.stringify([shop, title, reason, details, risk, client]);

async function lookFor(id: string): Promise<ShopifyApproval | undefined> {
  const found = await findApproval(id);
  if (found) approvals.hear(found);
  return found && approvals.find(id);
}

/** Fails with an error whose message is for the user. */
export async function decide(approval: ShopifyApproval, isYes: boolean, tell: Tell) {
  const { id } = approval;
  if (isYes) ifUnchanged(await lookFor(id), approval, questionOf);
  const wanted = isYes ? 'approved' : 'denied';
  const look = async () => ifAnswered(await lookFor(id), wanted);
  try {
    await approvals.hearFrom(() =>
      sure(() => shopify.decideApproval(id, isYes), look, { again: !isYes, tell }),
    );
  } catch (error) {
    // Somebody else may have decided.
    if (isRefused(error)) lookFor(id).catch(() => {});
    const known = decideFailure(error);
    throw known ? new Error(known) : error;
  }
  recordAnswer(id, approval.title, isYes);
}

export const TOKEN_LOST =
  'The connection was made, but its token got lost. Revoke it and create another one.';
/** Server times are known to the second. */
const CLOCK_STEP_MS = 2000;

/** Only the answer has the token. Whoever never gets it must still be able to revoke the connection. */
export async function createAgent(storeId: string, wish: AgentCreate, tell: Tell): Promise<AgentCreated> {
  const since = ostrel.serverTime.now() - CLOCK_STEP_MS;
  async function look() {
    await loadAgents(storeId);
    const isMade = [...agents.get().rows.values()].some(
      ({ kind, label, createdAt }) => kind === wish.kind && label === wish.label && msOf(createdAt) > since,
    );
    if (isMade) throw new Error(TOKEN_LOST);
    return undefined;
  }
  const created = await sure(() => shopify.createAgent(storeId, wish), look, { tell });
  agents.hear(created.agent);
  return created;
}

export async function revokeAgent(agent: CodingAgent, tell: Tell) {
  const { id, storeId } = agent;
  async function look() {
    await agents.reloadOne(id);
    const now = agents.find(id);
    return !now || now.revokedAt ? true : undefined;
  }
  await sure<unknown>(() => shopify.revokeAgent(id), look, { again: true, tell });
  const revokedAt = agent.revokedAt ?? new Date(ostrel.serverTime.now()).toISOString();
  agents.hear({ ...agent, connected: false, revokedAt });
  // What it worked on was cancelled.
  loadTasks(storeId).catch(() => {});
}

export function cancelTask({ id }: CodingTask, tell: Tell) {
  async function look() {
    await tasks.reloadOne(id);
    const now = tasks.find(id);
    return now?.status === 'cancelled' ? now : undefined;
  }
  return tasks.hearFrom(() => sure(() => shopify.cancelCodingTask(id), look, { again: true, tell }));
}

/** Gives what the service says of it. Only `isForced` does it over what has changed since. */
export async function restoreChange({ id, storeId }: ShopifyChange, isForced: boolean, tell: Tell) {
  async function look() {
    await changes.reloadOne(id);
    return changes.find(id)?.status === 'restored' ? {} : undefined;
  }
  const answer = await sure<unknown>(() => shopify.restoreChange(id, { force: isForced }), look, { tell });
  loadChanges(storeId).catch(() => {});
  return textOf(recordOf(answer).message);
}

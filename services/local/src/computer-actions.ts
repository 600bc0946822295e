// What computers want to do and ask about first, there and on the user's phone. The first answer counts.

import { randomBytes, randomUUID } from 'node:crypto';
import type { NodeApproval } from '@ruvo/client/account/account-types';
import { nodeApprovalProofString } from '@ruvo/protocol/approvals/proofs';
import { z } from 'zod';
import type { App } from './app';
import { computersOf, hearFrom, reportOf } from './computers';
import { ownState } from './own-state';
import { paymentKeyOf } from './payments';
import { readBody } from './read-body';
import { notFound, Refusal } from './refusal';
import { isSigned } from './signature';
import type { Account, Device, World } from './world';

const ASKED_FOR_MS = 60_000;
/** How long a computer works on what it was allowed to do. */
const WORK_MS = 8000;
/** By how many seconds the phone's clock may be wrong. */
const CLOCK_SKEW_S = 120;

interface Action extends NodeApproval {
  allowed?: boolean;
}

/** By id, all that were ever asked about. */
const actionsOf = ownState((_account: Account) => new Map<string, Action>());

export const ComputerAsks = z.object({
  computer: z.string(),
  summary: z.string(),
  label: z.string().optional(),
  forMs: z.number().default(ASKED_FOR_MS),
  /** Software that is too old to check a signature sends none. */
  nonce: z.string().default(() => randomBytes(16).toString('hex')),
});

export function askFrom(
  account: Account,
  computer: Device,
  asked: z.infer<typeof ComputerAsks>,
): NodeApproval {
  const { summary, label, nonce, forMs } = asked;
  const place = { nodeId: computer.id, nodeName: computer.name };
  const action = { id: randomUUID(), ...place, summary, label, nonce, expiresAt: Date.now() + forMs };
  actionsOf(account).set(action.id, action);
  announceActions(account);
  return action;
}

/** Words it in another way, as when the computer has found out more. */
export function reword(account: Account, id: string, summary: string) {
  const action = actionsOf(account).get(id);
  if (action) actionsOf(account).set(id, { ...action, summary });
  announceActions(account);
}

/** False when that came too late. */
export function settleAction(world: World, account: Account, id: string, allowed: boolean): boolean {
  const action = actionsOf(account).get(id);
  if (!action || !isOpen(action)) return false;
  action.allowed = allowed;
  announceActions(account);
  if (allowed) work(world, account, action);
  return true;
}

function work(world: World, account: Account, { nodeId }: Action) {
  const computer = computersOf(account).find(({ id }) => id === nodeId);
  if (!computer) return;
  hearFrom(account, computer, { screen: { holder: 'ruvo' } });
  void world.pause(WORK_MS).then(
    () => hearFrom(account, computer, { screen: undefined }),
    () => {},
  );
}

const isOpen = ({ allowed, expiresAt }: Action) => allowed === undefined && expiresAt > Date.now();
const openActions = (account: Account) => [...actionsOf(account).values()].filter(isOpen);
const announceActions = (account: Account) =>
  account.announce('node_approval', { pending: openActions(account).length });

const Answer = z.discriminatedUnion('allow', [
  z.object({ allow: z.literal(false) }),
  z.object({
    allow: z.literal(true),
    ts: z.int(),
    nonce: z.string(),
    signer: z.string(),
    sig: z.string(),
  }),
]);

export function computerActions(app: App, world: World) {
  const path = '/u/ostrel-cloud/node-approvals';

  app.get(path, (c) => c.json({ approvals: openActions(c.var.account) }));

  app.post(`${path}/:id`, async (c) => {
    const answer = await readBody(c, Answer);
    const { account } = c.var;
    const action = actionsOf(account).get(c.req.param('id'));
    if (!action) throw notFound('action');
    if (isOpen(action) && answer.allow) checkProof(account, action, answer);
    if (!settleAction(world, account, action.id, answer.allow)) {
      throw new Refusal(409, 'conflict', 'This was already answered.');
    }
    return c.json({ allowed: answer.allow });
  });

  app.post('/u/ostrel-cloud/nodes/:id/stop', (c) => {
    const { account } = c.var;
    const computer = computersOf(account).find(({ id }) => id === c.req.param('id'));
    if (!computer) throw notFound('computer');
    stop(world, account, computer);
    return c.json({ stopped: true });
  });
}

/** It does nothing more until its user turns that back on, there. */
function stop(world: World, account: Account, computer: Device) {
  const { online, computer_status: status } = reportOf(computer);
  if (!online || !status) throw new Refusal(409, 'offline', `${computer.name} can't be reached.`);
  for (const { id, nodeId } of openActions(account)) {
    if (nodeId === computer.id) settleAction(world, account, id, false);
  }
  const computer_status = { ...status, stopped: true, ready: false };
  hearFrom(account, computer, { screen: undefined, computer_status });
}

/** A computer believes one of the account's own phones, and only about what it has asked itself. */
function checkProof(
  account: Account,
  { id, nodeId, nonce }: Action,
  proof: Extract<z.infer<typeof Answer>, { allow: true }>,
) {
  const phone = account.devices.find((device) => device.id === proof.signer && !device.revokedAt);
  const text = nodeApprovalProofString(id, nodeId, true, proof.ts, nonce);
  const isRecent = Math.abs(Date.now() / 1000 - proof.ts) <= CLOCK_SKEW_S;
  if (
    !phone ||
    !isRecent ||
    proof.nonce !== nonce ||
    !isSigned(text, proof.sig, paymentKeyOf(phone).publicKey)
  ) {
    throw new Refusal(403, 'signature_rejected', "The computer didn't accept this signature.");
  }
}

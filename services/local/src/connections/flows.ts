// What goes on between the press on "Connect" and its end. The person's part of it happens on a page elsewhere, which knows
// the flow by its id alone.

import { randomUUID } from 'node:crypto';
import type { ConnectPoll } from '@ruvo/protocol/connections/connect-replies';
import { ownState } from '../own-state';
import { notFound } from '../refusal';
import type { Account, World } from '../world';
import { changeLink, linkOf } from './links';

type Link = ReturnType<typeof linkOf>;

/** A page of the outside service, as it is played here. */
export interface Page {
  says: string;
  /** Has to be typed there first. */
  code?: string;
  /** What can be pressed, and what that does. */
  choices: Record<string, () => void>;
}

export interface Flow {
  readonly id: string;
  readonly account: Account;
  /** The id of the service. */
  readonly service: string;
  /** As the service stood before. */
  readonly before: Link;
  /** Where the page leads back to. Without one it can only be closed. */
  readonly returnUrl?: string;
  page?: Page;
  outcome: ConnectPoll;
}

const flowsIn = ownState((_world: World) => new Map<string, Flow>());

export function beginFlow(world: World, account: Account, service: string, returnUrl?: string): Flow {
  // Whoever begins anew has given up what went before.
  for (const other of flowsIn(world).values()) {
    if (other.account === account && other.service === service) ended(other, 'cancelled');
  }
  const before = linkOf(account, service);
  const outcome: ConnectPoll = { state: 'connecting' };
  const flow: Flow = { id: randomUUID(), account, service, before, returnUrl, outcome };
  flowsIn(world).set(flow.id, flow);
  // Whoever allows more stays connected meanwhile.
  if (before.state !== 'connected') changeLink(account, service, { state: 'connecting' });
  return flow;
}

export function flowNamed(world: World, id: string | undefined): Flow {
  const flow = flowsIn(world).get(id ?? '');
  if (!flow) throw notFound('flow');
  return flow;
}

export function connected(flow: Flow, account: string | null, granted: string[] = []) {
  flow.outcome = { state: 'connected', account };
  changeLink(flow.account, flow.service, { state: 'connected', account, granted });
}

/** `error` is absent when nobody said no, such as when time ran out. */
export function ended(flow: Flow, error?: string) {
  if (flow.outcome.state !== 'connecting') return;
  flow.outcome = { state: 'not_connected', error };
  const { account, service, before } = flow;
  if (linkOf(account, service).state === 'connecting') changeLink(account, service, before);
}

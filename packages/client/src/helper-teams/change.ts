// Ways to change one run or one helper, which come into being when they are first heard of.

import type { Swarm, SwarmMember, SwarmRun } from './records';

/**
 * Returning the same run from `change` gives back the same state object, so identity tells callers
 * that nothing happened. A run that wasn't known is stored even when `change` leaves it untouched,
 * since `before` is then undefined.
 */
export function withRun(state: Swarm, id: string, change: (run: SwarmRun) => SwarmRun): Swarm {
  const before = state.runs.get(id);
  const run = change(before ?? newRun(id));
  return run === before ? state : { ...state, runs: new Map(state.runs).set(id, run) };
}

export function withMember(
  run: SwarmRun,
  id: string,
  change: (member: SwarmMember) => SwarmMember,
): SwarmRun {
  const before = run.members.get(id);
  const member = change(before ?? newMember(run, id));
  if (member === before) return run;
  const members = new Map(run.members).set(id, member);
  // The count never falls: a run that gave 5 while only 3 helpers are known stays at 5, and a
  // sixth helper makes it 6. The lead isn't counted.
  return { ...run, members, membersCount: Math.max(run.membersCount, helpersIn(members).length) };
}

/** All but the lead. */
export const helpersIn = (members: SwarmRun['members']) =>
  [...members.values()].filter(({ kind }) => kind !== 'root');

const newRun = (id: string): SwarmRun => ({
  id,
  rootSessionId: null,
  title: '',
  status: 'running',
  createdAt: null,
  updatedAt: null,
  finishedAt: null,
  budgetUsd: null,
  spentUsd: 0,
  membersCount: 0,
  callId: null,
  choice: null,
  members: new Map(),
  board: new Map(),
  messages: [],
  notices: [],
  approvals: [],
  resolved: new Map(),
  loaded: false,
});

/**
 * Must be called before the helper is put into `run.members`: `order` is the size of the map until
 * then, so the first gets 0 and the next 1.
 */
const newMember = (run: SwarmRun, id: string): SwarmMember => ({
  id,
  runId: run.id,
  kind: 'child',
  parentId: null,
  sessionId: null,
  goal: '',
  node: null,
  status: 'queued',
  depth: 0,
  model: null,
  startedAt: null,
  finishedAt: null,
  toolCount: 0,
  costUsd: 0,
  inputTokens: 0,
  outputTokens: 0,
  summary: null,
  result: null,
  resultRef: null,
  boardItem: null,
  tier: null,
  steps: [],
  order: run.members.size,
  waitingOn: null,
  liveText: '',
});

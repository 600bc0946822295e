// What the open chats know of their helper teams, for the screens that show it.

import type { ChatEvent } from '@ruvo/client/chats/chat-events';
import { emptySwarm, type Swarm } from '@ruvo/client/helper-teams/records';
import { isSwarmApprovalEvent, isSwarmEventType } from '@ruvo/client/helper-teams/words';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { clock } from '#/platform/clock';
import { inForeground } from '#/platform/foreground';
import { ostrel } from '#/state/connection/ostrel';
import { ChatTeams } from './chat-teams';
import { forgetAnswers } from './given-answers';

const chats = new Map<string, ChatTeams>();
const shown = createStore<ReadonlyMap<string, Swarm>>(() => new Map());
const NONE = emptySwarm();

function teamsOf(sessionId: string): ChatTeams {
  const known = chats.get(sessionId);
  if (known) return known;
  const host = { service: ostrel.swarm, clock, now: () => ostrel.serverTime.now(), inForeground };
  const show = (swarm: Swarm) => shown.setState(new Map(shown.getState()).set(sessionId, swarm), true);
  const teams = new ChatTeams(host, sessionId, show);
  chats.set(sessionId, teams);
  return teams;
}

/** The chat's history has arrived; `load` when it tells of helpers. */
export function swarmOpen(sessionId: string, load: boolean) {
  if (load) void teamsOf(sessionId).load();
}

/** Whether the event was only about helpers. What they need an OK for, the chat's own turns ask, too. */
export function swarmTap(sessionId: string | null, { type, raw }: Pick<ChatEvent, 'type' | 'raw'>): boolean {
  const isForTurns = !isSwarmEventType(type);
  if (isForTurns && !isSwarmApprovalEvent(type)) return false;
  if (sessionId) teamsOf(sessionId).hear(type, raw);
  return !isForTurns;
}

/** Something has happened of which no event may tell. */
export function swarmRefresh() {
  for (const teams of chats.values()) teams.refresh();
}

export function swarmClose(sessionId: string) {
  chats.get(sessionId)?.close();
  chats.delete(sessionId);
  const others = new Map(shown.getState());
  forgetAnswers(others.get(sessionId)?.runs.keys() ?? []);
  if (others.delete(sessionId)) shown.setState(others, true);
}

/** The same object for as long as nothing of it has changed. */
export const useSwarmState = (sessionId: string | null | undefined): Swarm =>
  useStore(shown, (all) => all.get(sessionId ?? '') ?? NONE);

export const useSwarmRun = (sessionId: string | null | undefined, runId: string) =>
  useStore(shown, (all) => all.get(sessionId ?? '')?.runs.get(runId));

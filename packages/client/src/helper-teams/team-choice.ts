// How big a team to run: the question that the service asks before a costly one, and what was chosen.

import { isPlainRecord, recordOf } from '@ruvo/protocol/values/json-record';
import { wordIn } from './words';

export const TEAM_CHOICE_OPTIONS = ['smart', 'full'] as const;
export type TeamMode = (typeof TEAM_CHOICE_OPTIONS)[number];

/** Then the service chooses the smart team by itself. */
export const TEAM_CHOICE_SECONDS = 20;
export const TEAM_CHOICE_KIND = 'swarm_mode';

export interface TeamChoiceQuestion {
  kind: typeof TEAM_CHOICE_KIND;
  /** The most helpers of a smart team. */
  cap: number;
  /** The helpers of a full one. */
  requested: number;
  /** How many times the AI of a normal answer each uses. */
  fullX: number;
  smartX: number;
  /** Percent of today's allowance that is spent, when that matters. */
  nearLimit: number | null;
}

export interface TeamChoice {
  mode: TeamMode;
  cap: number | null;
  used: number;
  /** "timer" when the service chose. */
  via: string | null;
}

const whole = (value: unknown) =>
  typeof value === 'number' && Number.isFinite(value) ? Math.round(value) : null;

/** Reads a question's `meta`. Null for any other question. */
export function parseTeamChoiceMeta(meta: unknown): TeamChoiceQuestion | null {
  const choice = recordOf(recordOf(meta).choice);
  const [cap, requested] = [whole(choice.cap), whole(choice.requested)];
  if (choice.kind !== TEAM_CHOICE_KIND || cap === null || requested === null) return null;
  return {
    kind: TEAM_CHOICE_KIND,
    cap,
    requested,
    fullX: whole(choice.fullX) ?? requested + 1,
    smartX: whole(choice.smartX) ?? Math.min(requested, cap) + 1,
    nearLimit: whole(choice.nearLimit),
  };
}

/** Reads a run as an event or a snapshot brings it. */
export function parseTeamChoice(run: unknown): TeamChoice | null {
  const { choice, spec } = recordOf(run);
  const { mode, cap, used, via } = recordOf(isPlainRecord(choice) ? choice : recordOf(spec).choice);
  const chosen = wordIn(TEAM_CHOICE_OPTIONS, mode);
  if (!chosen) return null;
  return { mode: chosen, cap: whole(cap), used: whole(used) ?? 0, via: typeof via === 'string' ? via : null };
}

/** Reads the answer to the question. */
export const teamChoiceModeOf = (text: string): TeamMode =>
  text.trim().toLowerCase() === 'full' ? 'full' : 'smart';

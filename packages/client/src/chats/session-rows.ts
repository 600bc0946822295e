// One chat of the chat list, in its server's own field names, and the rules that read and order such rows.

import type {
  SessionDeviceInfo,
  SessionOrigin,
  SessionRunState,
} from '@ruvo/protocol/account/account-events';
import { cutText } from '@ruvo/protocol/values/cut-text';
import { fill } from '@ruvo/protocol/values/fill';
import { foldForSearch, searchTerms } from '@ruvo/protocol/values/fold-for-search';
import { isRecord, isText, type JsonRecord, recordOf } from '@ruvo/protocol/values/json-record';
import { oneLine } from '@ruvo/protocol/values/one-line';
import { CLOUD_ORIGIN } from '../constants';
import { dateS, toMs } from '../time-values';
import { stripProtocolMarkers } from '../transcript/markers';
import type { Turn } from '../transcript/turns';

/** A row keeps whatever else its server sends. */
export interface SessionRow {
  id: string;
  title: string | null;
  preview?: string;
  run_state?: SessionRunState;
  run_id?: string | null;
  last_seq?: number;
  origin?: LiveOrigin;
  /** The paired computers that the chat can run on. */
  devices?: SessionDeviceInfo[];
  workspace?: SessionWorkspace | null;
  background?: boolean;
  /** Epoch seconds where the app writes it; servers also send milliseconds and dates. */
  last_active?: number | string;
  started_at?: number | string;
  /** "voice" for a chat begun by voice. */
  source?: string;
}

/** Where a chat's runs execute, and what the app last heard of that computer. */
export type LiveOrigin = SessionOrigin & { online?: boolean };

/** The label of the workspace that a chat belongs to. */
export interface SessionWorkspace {
  id: string;
  name: string;
  emoji?: string;
  color?: string;
  /** "user" when the user put the chat there. */
  addedBy?: string;
}

export interface OriginView {
  kind: 'cloud' | 'node';
  deviceId: string | null;
  name: string;
  os: string | null;
  online?: boolean;
}

const COMPUTER_NAME = 'Computer';

/** Removes the server's markers from what the list shows. */
export function cleanSession(row: SessionRow): SessionRow {
  const title = typeof row.title === 'string' ? stripProtocolMarkers(row.title) : row.title;
  const preview = typeof row.preview === 'string' ? stripProtocolMarkers(row.preview) : row.preview;
  if (title === row.title && preview === row.preview) return row;
  return { ...row, title: title || null, preview };
}

/** A row of the account service's list, which speaks camelCase and milliseconds. */
export function fromControlRow(row: JsonRecord): SessionRow {
  const { title, origin, workspace, runState, runId, lastSeq, background } = row;
  const devices = parseSessionDeviceInfos(row.devices);
  const lastActive = typeof row.lastActive === 'number' ? row.lastActive / 1000 : dateS(row.lastActive);
  return {
    id: String(row.id),
    ...({
      ...(isText(title) && { title }),
      ...(isRecord(origin) && { origin }),
      ...(devices && { devices }),
      ...(workspace !== undefined && { workspace: isRecord(workspace) ? workspace : null }),
      ...(typeof runState === 'string' && { run_state: runState }),
      ...(runId !== undefined && { run_id: runId }),
      ...(typeof lastSeq === 'number' && { last_seq: lastSeq }),
      ...(background === true && { background }),
      ...(lastActive !== undefined && { last_active: lastActive }),
    } as Omit<SessionRow, 'id'>),
  };
}

export function parseSessionDeviceInfos(value: unknown): SessionDeviceInfo[] | undefined {
  if (!Array.isArray(value)) return undefined;
  return value.flatMap((entry) => {
    const { id, name, os, online, state, isDefault, lastUsedAt } = recordOf(entry);
    if (typeof id !== 'string') return [];
    return {
      id,
      name: isText(name) ? name : COMPUTER_NAME,
      os: typeof os === 'string' ? os : '',
      online: online !== false,
      state: state === 'disconnected' ? 'disconnected' : 'connected',
      isDefault: isDefault === true,
      lastUsedAt: typeof lastUsedAt === 'number' ? lastUsedAt : null,
    };
  });
}

/** Newest first; rows of the same time keep their order. */
export const sortSessions = (rows: SessionRow[]): SessionRow[] =>
  [...rows].sort((a, b) => listTime(b) - listTime(a));

/** When the chat was last active, in epoch milliseconds. */
export const listTime = ({ last_active, started_at }: SessionRow): number => toMs(last_active ?? started_at);

export const withTitle = (rows: SessionRow[], id: string, title: string | null): SessionRow[] =>
  rows.map((row) => (row.id === id ? { ...row, title } : row));

export const applySessionDeleted = (rows: SessionRow[], id: string): SessionRow[] =>
  rows.some((row) => row.id === id) ? rows.filter((row) => row.id !== id) : rows;

/** A title as typed, made fit to save; null when nothing is left of it. */
export const cleanTitle = (text: string): string | null => cutText(oneLine(text), 120) || null;

/** The rows whose title or preview hold every word of the query. */
export function filterSessions(rows: SessionRow[], query: string): SessionRow[] {
  const words = searchTerms(query);
  if (words.length === 0) return rows;
  return rows.filter(({ title, preview }) => {
    const text = foldForSearch(`${title ?? ''} ${typeof preview === 'string' ? preview : ''}`);
    return words.every((word) => text.includes(word));
  });
}

const EDIT_FAILED = {
  rename: "Couldn't rename the chat. Try again.",
  delete: "Couldn't delete the chat. Try again.",
};

export function sessionEditError(error: unknown, op: 'rename' | 'delete'): string {
  if (op === 'rename' && recordOf(error).status === 409) {
    return 'Another chat already has that name. Pick a different one.';
  }
  return (error instanceof Error && error.message) || EDIT_FAILED[op];
}

export const isRunActive = (state: unknown) => state === 'running' || state === 'waiting_for_approval';

export const rowRunActive = (row: SessionRow | null | undefined) => isRunActive(row?.run_state);

/** Rows that come straight from the account service carry the camelCase name. */
export function runStateOf(row: unknown): string | null {
  const { run_state, runState } = recordOf(row);
  const state = run_state ?? runState;
  return typeof state === 'string' ? state : null;
}

export function runIdOf(row: unknown): string | null {
  const { run_id, runId } = recordOf(row);
  const id = run_id ?? runId;
  return isText(id) ? id : null;
}

export const isRunning = (row: unknown) => isRunActive(runStateOf(row));

export function originOf(row: Pick<SessionRow, 'origin'> | null | undefined): OriginView | null {
  const { kind, deviceId, name, os, online } = recordOf(row?.origin);
  if (kind !== 'cloud' && kind !== 'node') return null;
  const standardName = kind === 'cloud' ? CLOUD_ORIGIN.name : COMPUTER_NAME;
  return {
    kind,
    deviceId: typeof deviceId === 'string' ? deviceId : null,
    name: isText(name) ? name : standardName,
    os: typeof os === 'string' ? os : null,
    ...(typeof online === 'boolean' && { online }),
  };
}

export function originLabel(origin: OriginView | null, say = fill): string | null {
  if (!origin) return null;
  return origin.kind === 'node' && origin.online === false
    ? say('{name} (offline)', { name: origin.name })
    : origin.name;
}

const NODE_TOOLS = new Set(['computer_use', 'node_run', 'node_write_file', 'node_put_file']);

/** The computer that a chat's turns used last, as far as they name one. */
export function usedNodeOf(turns: Pick<Turn, 'steps'>[]): string | null {
  let used: string | null = null;
  for (const { name, args } of turns.flatMap((turn) => turn.steps)) {
    if (!NODE_TOOLS.has(name)) continue;
    const node = recordOf(args).node;
    used = (typeof node === 'string' && node.trim().slice(0, 60)) || used || 'Your computer';
  }
  return used;
}

import { isRecord } from '../values/json-record';
import { catalogEntry } from './catalog';
import { plainLabel } from './plain-label';

/** A tool's structured result holds the ask under this key. */
export const CONNECT_KEY = 'connect';
export const CONNECT_REASON_MAX = 140;

const NEEDS = ['connect', 'reconnect', 'permission'] as const;

/** A tool needs a service that isn't connected, not any more, or not with enough access. */
export interface ConnectAsk {
  id: string;
  name: string;
  need: (typeof NEEDS)[number];
  reason?: string;
  /** The access option that it lacks. */
  access?: string;
}

/** Reads the structured result of a tool call. */
export function connectAskOf(result: unknown): ConnectAsk | null {
  const ask = isRecord(result) ? result[CONNECT_KEY] : null;
  const service = isRecord(ask) && typeof ask.id === 'string' ? catalogEntry(ask.id) : undefined;
  if (!isRecord(ask) || !service) return null;
  if (ask.reason != null && typeof ask.reason !== 'string') return null;
  const need = NEEDS.find((word) => word === ask.need) ?? 'connect';
  const named = typeof ask.name === 'string' && ask.name.trim() !== '';
  const reason = plainLabel(ask.reason ?? '', CONNECT_REASON_MAX);
  const access = need === 'permission' && service.access?.find(({ id }) => id === ask.access)?.id;
  return {
    id: service.id,
    name: named ? plainLabel(ask.name as string, 60) : service.name,
    need,
    ...(reason && { reason }),
    ...(access && { access }),
  };
}

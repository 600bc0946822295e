import { isRecord, isText, listOf } from '@ruvo/protocol/values/json-record';
import { isRefusal } from '../calls/errors';
import { listIn } from '../calls/request-options';
import type { ApiRequest } from '../client-options';
import { KNOW } from '../constants';
import type { AccountEvents } from '../socket/account-event-hub';

/** An open question or approval request of a helper, as its server sends it. */
export interface SwarmAsk {
  request_id: string;
  session_id: string;
  [field: string]: unknown;
}

/** A read with this header doesn't wake a sleeping instance. */
const NO_WAKE = { 'x-ostrel-no-wake': '1' };

/** The calls of helper teams. */
export class SwarmLiveApi {
  constructor(
    protected readonly edge: ApiRequest,
    /** A function, because the client builds its event hub later. */
    protected readonly events: () => AccountEvents,
  ) {}

  /** What the helpers wait for; a sleeping instance has no open asks to tell. */
  async asks(): Promise<{ asks: SwarmAsk[]; asleep?: true }> {
    try {
      const answer = await this.edge(`${KNOW}/swarm/asks`, { headers: NO_WAKE });
      return { asks: openAsks(answer) };
    } catch (error) {
      if (isInstanceAsleep(error)) return { asks: [], asleep: true };
      if (isRefusal(error, 404)) return { asks: [] };
      throw error;
    }
  }
}

const isInstanceAsleep = (error: unknown) => isRefusal(error, 409, 503) && error.code === 'asleep';

function openAsks(answer: unknown): SwarmAsk[] {
  const entries = Array.isArray(answer) ? answer : listIn<unknown>(answer, 'asks');
  const asks = new Map<string, SwarmAsk>();
  for (const entry of entries) {
    if (!isRecord(entry) || !isText(entry.request_id) || !isText(entry.session_id)) continue;
    const { request_id, session_id } = entry;
    if (!asks.has(request_id))
      asks.set(request_id, { ...entry, request_id, session_id, path: listOf(entry.path) });
  }
  return [...asks.values()];
}

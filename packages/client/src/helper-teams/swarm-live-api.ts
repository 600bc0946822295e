import { isPlainRecord, isText, listOf, recordOf } from '@ruvo/protocol/values/json-record';
import { isRefusal } from '../calls/errors';
import { del, listIn, path, post } from '../calls/request-options';
import type { ApiRequest } from '../client-options';
import type { Clock } from '../clock';
import type { AccountEvents } from '../socket/account-event-hub';
import type { SwarmAsk } from './records';
import { isInstanceAsleep, NO_WAKE_HEADER, type ReadOptions, SWARM_EDGE_PATH, SwarmApi } from './swarm-api';
import { MemberWatches, type WatchReply } from './watch-member';

/** What a helper waits for, with the chat that it belongs to. */
export interface OpenAsk extends SwarmAsk {
  session_id: string;
}

const NO_WAKE = { headers: { [NO_WAKE_HEADER]: '1' } };
const WATCH_S = 20;

/** Those calls, and what follows helpers as they work. */
export class SwarmLiveApi extends SwarmApi {
  private readonly watches: MemberWatches;

  /** `events` is a function, because the client builds its event hub later. */
  constructor(edge: ApiRequest, events: () => AccountEvents | null = () => null, clock?: Clock) {
    super(edge);
    this.watches = new MemberWatches(this, events, clock);
  }

  /** What the helpers wait for; a sleeping instance has no open asks to tell. */
  async asks(options?: ReadOptions): Promise<{ asks: OpenAsk[]; asleep?: true }> {
    try {
      const answer = await this.read('/asks', { ...options, noWake: true });
      const entries = Array.isArray(answer) ? answer : listIn<unknown>(answer, 'asks');
      const asks = new Map<string, OpenAsk>();
      for (const ask of entries.map((entry) => toSwarmAsk(entry))) {
        if (ask && !asks.has(ask.request_id)) asks.set(ask.request_id, ask);
      }
      return { asks: [...asks.values()] };
    } catch (error) {
      if (isInstanceAsleep(error)) return { asks: [], asleep: true };
      if (isRefusal(error, 404)) return { asks: [] };
      throw error;
    }
  }

  watchPath = (run: string, member: string) => SWARM_EDGE_PATH + path`/runs/${run}/members/${member}/watch`;

  /** Has the server tell everything of a helper, for some seconds. */
  async watch(run: string, member: string, watch_id?: string): Promise<WatchReply> {
    const call = { ...post(watch_id ? { watch_id } : {}), ...NO_WAKE };
    const { watch_id: id, ...reply } = recordOf(await this.edge(this.watchPath(run, member), call));
    const seconds = Number.isFinite(reply.ttl_s) ? Number(reply.ttl_s) : 0;
    return {
      ...reply,
      ok: reply.ok !== false,
      ttl_s: seconds > 0 ? seconds : WATCH_S,
      ...(isText(id) && { watch_id: id }),
    };
  }

  unwatch(run: string, member: string, watchId?: string): Promise<unknown> {
    const query = watchId ? path`?watch_id=${watchId}` : '';
    return this.edge(this.watchPath(run, member) + query, { ...del(), ...NO_WAKE });
  }

  /** Watches a helper until the returned function is called. */
  watchLoop(run: string, member: string, options?: { onError?: (error: unknown) => void }): () => void {
    return this.watches.start(run, member, options?.onError);
  }
}

/** Null for what is no ask, or belongs to no chat. */
export function toSwarmAsk(entry: unknown, session?: string): OpenAsk | null {
  if (!isPlainRecord(entry) || !isText(entry.request_id)) return null;
  const session_id = session ?? entry.session_id;
  if (!isText(session_id)) return null;
  return { ...entry, request_id: entry.request_id, session_id, path: listOf(entry.path) } as OpenAsk;
}

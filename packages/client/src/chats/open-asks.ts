import type { SwarmAskDoneAccountEvent } from '@ruvo/protocol/account/account-events';
import type { OpenAsk } from '../helper-teams/swarm-live-api';

const REMEMBERED = 500;

/** How one ended. Its fields are unchecked. */
type Ending = Partial<Record<keyof SwarmAskDoneAccountEvent, unknown>>;

/** The questions of helper teams that wait for an answer. One that was settled never comes back. */
export class OpenAsks {
  /** Request ids by chat. Replaced by every change, never changed in place: holders compare by identity. */
  map: ReadonlyMap<string, ReadonlySet<string>> = new Map();
  private asks = new Map<string, OpenAsk>();
  /** In the order in which they were settled. */
  private readonly done = new Map<string, Ending>();

  /** The number of open questions. */
  get size(): number {
    return [...this.map.values()].reduce((sum, requests) => sum + requests.size, 0);
  }

  /** True when the map changed. */
  add(sessionId: string, requestId: string, ask?: object): boolean {
    if (this.done.has(requestId)) return false;
    if (ask) this.asks.set(requestId, { ...ask, request_id: requestId, session_id: sessionId });
    const requests = this.map.get(sessionId);
    if (requests?.has(requestId)) return false;
    this.map = new Map(this.map).set(sessionId, new Set(requests).add(requestId));
    return true;
  }

  /** True when the map changed. */
  settle(sessionId: string, requestId: string, ending: Ending = {}): boolean {
    this.remember(requestId, ending);
    this.asks.delete(requestId);
    const requests = new Set(this.map.get(sessionId));
    if (!requests.delete(requestId)) return false;
    const map = new Map(this.map);
    if (requests.size > 0) map.set(sessionId, requests);
    else map.delete(sessionId);
    this.map = map;
    return true;
  }

  /** Takes over the server's list and gives what it keeps of it. */
  seed(asks: OpenAsk[]): OpenAsk[] {
    const open = asks.filter((ask) => !this.done.has(ask.request_id));
    const map = new Map<string, Set<string>>();
    for (const { session_id, request_id } of open) {
      map.set(session_id, (map.get(session_id) ?? new Set()).add(request_id));
    }
    this.map = map;
    this.asks = new Map(open.map((ask) => [ask.request_id, ask]));
    return open;
  }

  /** Undefined while it is open, or when nobody has told. */
  endingOf(requestId: string): Ending | undefined {
    return this.done.get(requestId);
  }

  asksOf(sessionId: string): OpenAsk[] {
    return [...this.asks.values()].filter((ask) => ask.session_id === sessionId);
  }

  private remember(requestId: string, ending: Ending) {
    this.done.set(requestId, ending);
    const [oldest] = this.done.keys();
    if (this.done.size > REMEMBERED && oldest !== undefined) this.done.delete(oldest);
  }
}

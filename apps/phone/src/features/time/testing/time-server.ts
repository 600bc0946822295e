import { toError } from '@ruvo/client/calls/errors';
import { withTimeLimit } from '@ruvo/client/calls/time-limit';
import type { RequestOptions } from '@ruvo/client/client-options';
import { reply } from '@ruvo/client/testing/scripted-fetch';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import { TimeApi } from '@ruvo/client/time/time-api';
import type { JsonRecord } from '@ruvo/protocol/values/json-record';

type Row = { id: string; title: string } & JsonRecord;
type Kind = 'events' | 'todos';

/** The calls of the app, which arrive only while there is a connection. */
export const apiOver = (network: UnluckyNetwork, isNear: () => boolean) =>
  new TimeApi(async <T>(path: string, { method, json }: RequestOptions = {}): Promise<T> => {
    const body = json === undefined ? undefined : JSON.stringify(json);
    const response = await withTimeLimit(network.clock, 20_000, (signal) => {
      // Fails with a TypeError before the request gets to the network, so the rows stay untouched.
      // The connection is looked at when the call starts.
      if (!isNear()) return Promise.reject(new TypeError('Network request failed'));
      return network.http(`https://api.test${path}`, { method, body, signal });
    });
    if (!response.ok) throw await toError(response);
    return JSON.parse((await response.text()) || 'null');
  });

/** A server that keeps events and todos, and refuses titles that begin with "no". */
export class TimeServer {
  readonly network: UnluckyNetwork;
  readonly api: TimeApi;
  readonly rows = { events: new Map<string, Row>(), todos: new Map<string, Row>() };
  /** Every title that a row has had, in order. */
  readonly titles = new Map<string, string[]>();
  /** Without a connection, nothing arrives. */
  isNear = true;
  private made = 0;

  constructor(
    private readonly seed: number,
    /** Hears of every change, if the connection for it is there. */
    private readonly tell: (kind: 'calendar.changed' | 'todo.changed') => void,
  ) {
    this.network = new UnluckyNetwork(seed, true, (url, init) => this.answer(new URL(url), init));
    this.api = apiOver(this.network, () => this.isNear);
  }

  write(kind: Kind, id: string, changes: Partial<Row> | null) {
    const rows = this.rows[kind];
    const row = rows.get(id);
    if (changes) {
      const { start } = changes;
      const made = { madeAt: this.network.clock.now(), sortKey: 'i', ...(start ? { end: start } : {}) };
      // The order matters: a stored row wins over the defaults, so madeAt stays that of the
      // creation, and the changes win over both. The id comes last, so no change can replace it.
      rows.set(id, { ...made, ...row, ...changes, id } as Row);
      if (changes.title) this.titles.set(id, [...(this.titles.get(id) ?? []), changes.title]);
    } else rows.delete(id);
    this.tell(kind === 'events' ? 'calendar.changed' : 'todo.changed');
    return rows.get(id);
  }

  private answer({ pathname, searchParams }: URL, { method = 'GET', body }: RequestInit): Response {
    if (pathname === '/healthz') return reply({});
    const [, area = '', id] = /^\/v1\/(?:calendar\/)?([\w-]+)(?:\/([^/]+))?$/.exec(pathname) ?? [];
    if (area === 'status') return reply({ calendars: [], accounts: [] });
    if (area !== 'events' && area !== 'todos') return reply([]);
    const rows = this.rows[area];
    if (method === 'GET' && !id) {
      const [view, from, to] = ['view', 'from', 'to'].map((name) => searchParams.get(name));
      // With a view, "all" gives the open ones and another view the done ones. Without one, start
      // is compared as text, from included and to excluded.
      const isAsked = ({ start, doneAt }: Row) =>
        view ? !doneAt === (view === 'all') : !from || !to || (String(start) >= from && String(start) < to);
      return reply([...rows.values()].filter(isAsked));
    }
    if (id && id !== 'reorder' && !rows.has(id)) return reply({ error: { code: 'not_found' } }, 404);
    if (method === 'GET') return reply(rows.get(id ?? ''));
    if (method === 'DELETE') return reply(this.write(area, id ?? '', null));
    const { done, scope, ...asked } = JSON.parse(String(body));
    // Refused before write, so the title isn't noted and nobody is told.
    if (asked.title?.startsWith('no')) return reply({ error: { code: 'refused', message: 'No.' } }, 409);
    const changes = { ...asked, ...(done !== undefined && { doneAt: done ? 'now' : null }) };
    return reply(this.write(area, id ?? `${area}-${this.seed}-${this.made++}`, changes));
  }
}

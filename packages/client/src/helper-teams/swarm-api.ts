/*
 * Sends the requests of the helper-team service and turns the answers about a chat into a `Swarm`.
 * Reads and writes put the service's path in front and go out through `edge`, which subclasses can
 * use as well. `load` builds on `snapshots`, which lists a chat's runs and then fetches them side
 * by side. Only reads take `noWake`, so the caller decides whether looking at something may wake
 * an instance.
 */
import { isRefusal } from '../calls/errors';
import { del, listIn, patch, path, post } from '../calls/request-options';
import type { ApiRequest } from '../client-options';
import { KNOW } from '../constants';
import { mergeSnapshot, type SwarmSnapshot } from './merge-snapshot';
import { emptySwarm, type Swarm } from './records';
import { readTranscript, type TranscriptPage } from './transcript-page';

export const SWARM_EDGE_PATH = `${KNOW}/swarm`;

/** A read with this header doesn't wake a sleeping instance: it is refused as "asleep". */
export const NO_WAKE_HEADER = 'x-ostrel-no-wake';

export interface ReadOptions {
  signal?: AbortSignal;
  noWake?: boolean;
}

/**
 * The status alone isn't enough, as 409 and 503 can have other causes. The code has to say
 * 'asleep' too.
 */
export const isInstanceAsleep = (error: unknown) => isRefusal(error, 409, 503) && error.code === 'asleep';

const REASON_MAX = 2000;

/**
 * Only the id is relied on. An entry may hold more, such as a title, and `snapshots` passes it on
 * whole for that reason.
 */
interface ListedRun {
  id: string;
}

/** The calls of the helper-team service. */
export class SwarmApi {
  constructor(protected readonly edge: ApiRequest) {}

  /**
   * `T` is the caller's word for the answer, which isn't checked here. Without `noWake`, no
   * `headers` member is added at all.
   */
  protected read<T>(url: string, { signal, noWake }: ReadOptions = {}): Promise<T> {
    return this.edge(SWARM_EDGE_PATH + url, {
      signal,
      ...(noWake && { headers: { [NO_WAKE_HEADER]: '1' } }),
    });
  }

  /**
   * The body defaults to an empty object, so calls without fields, such as a stop, still send one.
   */
  private write(url: string, body: object = {}, signal?: AbortSignal): Promise<unknown> {
    return this.edge(SWARM_EDGE_PATH + url, { ...post(body), signal });
  }

  /** A chat's runs. */
  async runs(session: string, options?: ReadOptions): Promise<ListedRun[]> {
    try {
      return listIn(await this.read(path`/runs?session=${session}`, options), 'runs');
    } catch (error) {
      // A 404 means that there are no runs to list. Other errors go on to the caller, so a failure
      // isn't taken for an empty chat.
      if (isRefusal(error, 404)) return [];
      throw error;
    }
  }

  run(id: string, options?: ReadOptions): Promise<SwarmSnapshot> {
    return this.read(path`/runs/${id}`, options);
  }

  /**
   * These are arrow fields, so they keep their `this` when handed on as callbacks. `path` escapes
   * what is put into it: the run 'r/1' becomes 'r%2F1'.
   */
  stopRun = (run: string) => this.write(path`/runs/${run}/stop`);
  stopMember = (run: string, member: string) => this.write(path`/runs/${run}/members/${member}/stop`);
  steer = (run: string, member: string, text: string) =>
    this.write(path`/runs/${run}/members/${member}/steer`, { text });
  answer = (run: string, message_id: number, text: string, signal?: AbortSignal) =>
    this.write(path`/runs/${run}/answer`, { message_id, text }, signal);
  send = (run: string, to: string, text: string) => this.write(path`/runs/${run}/messages`, { to, text });
  /**
   * An empty reason is left out of the body, and a long one is cut to `REASON_MAX` characters.
   */
  approve = (run: string, request_id: string, choice: string, reason = '', signal?: AbortSignal) =>
    this.write(
      path`/runs/${run}/approvals`,
      { request_id, choice, ...(reason && { reason: reason.slice(0, REASON_MAX) }) },
      signal,
    );
  resume = (run: string) => this.write(path`/runs/${run}/resume`);
  /**
   * Changes the run itself with a PATCH, so it goes past `write`, which posts.
   */
  setBudget = (run: string, budget_usd: number) =>
    this.edge(SWARM_EDGE_PATH + path`/runs/${run}`, patch({ budget_usd }));
  watchSession = (session: string) => this.write(path`/sessions/${session}/watch`);
  unwatchSession = (session: string) => this.edge(SWARM_EDGE_PATH + path`/sessions/${session}/watch`, del());

  /** What a helper wrote and did; with `after`, only what came since that page's cursor. */
  async transcript(
    run: string,
    member: string,
    { after, ...options }: ReadOptions & { after?: string } = {},
  ): Promise<TranscriptPage> {
    // Begins with '&' because it follows `?run=`, and goes through `path` so that the cursor is
    // escaped too.
    const since = after ? path`&after=${after}` : '';
    return readTranscript(await this.read(path`/members/${member}/transcript?run=${run}` + since, options));
  }

  /** All runs of a chat. One that can't be read is there with what the list says of it. */
  async snapshots(session: string, options?: ReadOptions): Promise<SwarmSnapshot[]> {
    const runs = await this.runs(session, options);
    // The results keep the order of the list, whichever answer comes first. The catch sits on each
    // single run, as one rejection would otherwise fail them all.
    return Promise.all(
      runs.map((run) =>
        this.run(run.id, options).catch(() => ({ run, members: [], board: [], messages: [] })),
      ),
    );
  }

  /**
   * Snapshots are merged one after another onto `state`, so a caller can pass what it already has.
   * If the list itself can't be read, this rejects.
   */
  async load(session: string, state: Swarm = emptySwarm()): Promise<Swarm> {
    const snapshots = await this.snapshots(session);
    return snapshots.reduce((swarm, snapshot) => mergeSnapshot(swarm, snapshot), state);
  }
}

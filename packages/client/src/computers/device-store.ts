// One object that holds a person's computers and devices, for clients without a store of their own: it loads both lists,
// puts what it hears of their presence on top, and hides at once what was removed here.

import { isPlainRecord, isText } from '@ruvo/protocol/values/json-record';
import type { DeviceRow } from '../account/account-types';
import { type Cancel, type Clock, systemClock } from '../clock';
import { tell } from '../tell';
import { toMs } from '../time-values';
import type { Computer } from './computer';
import { mergePairedComputers } from './paired-computers';

export interface DeviceStoreState {
  userId: string | null;
  /** Null while nothing has been loaded. */
  computers: Computer[] | null;
  devices: DeviceRow[] | null;
  /** "paired" while only the device list is known. */
  source: 'live' | 'paired' | null;
  /**
   * Belongs to the nodes, while `devicesError` belongs to the device list. Either can be set while
   * older lists are still shown.
   */
  error: unknown;
  devicesError: unknown;
  /**
   * Goes up by one with each published state and isn't reset for a new user.
   */
  version: number;
}

interface DevicePresence {
  deviceId: string;
  online: boolean;
  at?: unknown;
}

/** Whether an account event's body tells of a device that came or went. */
export const isDevicePresence = (value: unknown): value is DevicePresence =>
  isPlainRecord(value) && isText(value.deviceId) && typeof value.online === 'boolean';

interface Lists {
  nodes(): Promise<Computer[]>;
  devices(): Promise<DeviceRow[]>;
}

interface Options {
  clock?: Clock;
  instanceRunning?: boolean;
  userId?: string;
}

const SOON_MS = 1200;
const EMPTY = { computers: null, devices: null, source: null, error: null, devicesError: null };

export class DeviceStore {
  private state: DeviceStoreState;
  /**
   * Both lists are held as loaded, apart from the published state, so that `rebuild` can lay
   * presence and removals over them again at any time. A failed load leaves them untouched.
   */
  private nodes: Computer[] | null = null;
  private rows: DeviceRow[] | null = null;
  /** When the nodes were asked for that are held. */
  private loadedAt = 0;
  /**
   * `at` is the event's own time and orders events among themselves. `seen` is when it was heard
   * by this clock, and is what gets compared with `loadedAt`.
   */
  private readonly presence = new Map<string, { online: boolean; at: number; seen: number }>();
  /** Removed here, and still listed by the server. */
  private readonly removed = new Set<string>();
  private readonly listeners = new Set<(state: DeviceStoreState) => void>();
  private loading: Promise<void> | null = null;
  private again = false;
  /** Ends with its user: later answers are none of the next one's business. */
  private visit = new AbortController();
  private soon: Cancel | null = null;
  private readonly clock: Clock;
  private instanceRunning: boolean;

  constructor(
    private readonly client: Lists,
    { clock = systemClock, instanceRunning = true, userId }: Options = {},
  ) {
    this.clock = clock;
    this.instanceRunning = instanceRunning;
    this.state = { ...EMPTY, userId: userId ?? null, version: 0 };
  }

  /**
   * An arrow function, so it can be handed on without its object.
   */
  getState = () => this.state;

  subscribe(listener: (state: DeviceStoreState) => void) {
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  }

  setInstanceRunning(running: boolean) {
    if (running === this.instanceRunning) return;
    this.instanceRunning = running;
    if (running) void this.refresh();
  }

  /**
   * Forgets everything of the previous user and publishes an empty state, but loads nothing: a
   * refresh has to follow.
   */
  setUser(userId: string | null) {
    if (userId === this.state.userId) return;
    this.leave();
    this.nodes = null;
    this.rows = null;
    this.loadedAt = 0;
    this.presence.clear();
    this.removed.clear();
    this.publish({ ...EMPTY, userId });
  }

  dispose() {
    this.leave();
    this.listeners.clear();
  }

  /**
   * The requests under way aren't cancelled; `load` checks its signal after each wait and drops
   * the answer. Clearing `loading` lets the next refresh start its own load instead of joining the
   * old one.
   */
  private leave() {
    this.visit.abort();
    this.visit = new AbortController();
    this.loading = null;
    this.again = false;
    this.soon?.();
    this.soon = null;
  }

  /** Settles once both lists were asked for, and never fails. Asked during a load, it loads once more after it. */
  refresh(): Promise<void> {
    if (this.loading) {
      this.again = true;
      return this.loading;
    }
    const { signal } = this.visit;
    const loading = this.load(signal).finally(() => {
      // After `leave` a newer load may be held here, and the end of an old one must not clear it.
      if (this.loading === loading) this.loading = null;
    });
    this.loading = loading;
    return loading;
  }

  refreshSoon(ms = SOON_MS) {
    // A timer that is already set stays as it is, so a burst of events ends in one load and a
    // later `ms` has no effect.
    this.soon ??= this.clock.after(ms, () => {
      this.soon = null;
      void this.refresh();
    });
  }

  private async load(visit: AbortSignal): Promise<void> {
    do {
      // Reset before asking, so that a refresh called from here on counts for another round.
      this.again = false;
      // Taken before the request goes out: presence heard while it is under way is then newer than
      // its answer.
      const askedAt = this.clock.now();
      // Both requests start together. `outcome` turns a failure of the nodes into a value at once,
      // so it can't become an unhandled rejection while the devices are awaited.
      const nodes = this.instanceRunning ? outcome(this.client.nodes()) : null;
      const devices = await outcome(this.client.devices());
      if (visit.aborted) return;
      this.takeRows(devices);
      // The device list shows before the nodes arrive.
      this.rebuild(nodes ? this.state.error : null);
      // In a do-while, `continue` goes on to the condition, so another requested round still runs.
      if (!nodes) continue;
      const live = await nodes;
      if (visit.aborted) return;
      if (live.value) {
        this.nodes = live.value;
        this.loadedAt = askedAt;
      }
      // Fresh nodes have to be announced, since `source` isn't "live" yet after the first load.
      this.rebuild(live.error, live.value !== null);
    } while (this.again);
  }

  private takeRows({ value, error }: Outcome<DeviceRow[]>) {
    if (Array.isArray(value)) {
      const listed = new Set(value.filter(({ revokedAt }) => !revokedAt).map(({ id }) => id));
      // A mark goes once the server no longer lists the id as active, be it gone or revoked. A
      // failed load proves nothing and keeps the marks.
      for (const id of this.removed) if (!listed.has(id)) this.removed.delete(id);
      this.rows = value;
    }
    // Set without telling the listeners; the `rebuild` that follows in `load` publishes it.
    this.state = { ...this.state, devicesError: error };
  }

  applyPresence(event: unknown) {
    if (!isDevicePresence(event)) return;
    const { deviceId, online } = event;
    const now = this.clock.now();
    const at = toMs(event.at) || now;
    // Strictly older events are dropped; of two with the same time, the later to arrive wins.
    if ((this.presence.get(deviceId)?.at ?? 0) > at) return;
    this.presence.set(deviceId, { online, at, seen: now });
    const isListed = [this.state.computers, this.rows].some((list) =>
      list?.some(({ id }) => id === deviceId),
    );
    this.rebuild(this.state.error);
    // Coming online may bring details that just a load can tell, and an unlisted device has to be
    // fetched. A listed one going offline is fully covered by the presence.
    if (online || !isListed) this.refreshSoon();
  }

  /**
   * Changes what is held here and doesn't call the server. The mark is needed because the next
   * load may still list the id.
   */
  remove(id: string) {
    this.removed.add(id);
    this.presence.delete(id);
    this.nodes = this.nodes?.filter((node) => node.id !== id) ?? null;
    this.rows = this.rows?.filter((row) => row.id !== id) ?? null;
    this.rebuild(this.state.error);
  }

  rename(id: string, name: string) {
    const renamed = <T extends { id: string }>(entry: T) => (entry.id === id ? { ...entry, name } : entry);
    this.nodes = this.nodes?.map(renamed) ?? null;
    this.rows = this.rows?.map(renamed) ?? null;
    this.rebuild(this.state.error);
  }

  /** Undefined when nobody knows. */
  online(id: string): boolean | undefined {
    // The merged list goes first, as presence is already worked into it. Bare presence answers for
    // devices not listed yet.
    const known = [this.computer(id), this.presence.get(id), this.row(id)];
    return known.find((entry) => typeof entry?.online === 'boolean')?.online ?? undefined;
  }

  /** Epoch milliseconds, or null. */
  lastSeen(id: string): number | null {
    const times = [this.presence.get(id)?.at, this.computer(id)?.last_seen, this.row(id)?.lastSeenAt];
    return Math.max(...times.map(toMs)) || null;
  }

  private computer = (id: string) => this.state.computers?.find((computer) => computer.id === id);
  private row = (id: string) => this.rows?.find((row) => row.id === id);

  private rebuild(error: unknown, hasFreshNodes = false) {
    const { nodes, rows } = this;
    // Once live, the source stays live through failed loads, as long as nodes are held.
    const isLive = nodes !== null && (hasFreshNodes || this.state.source === 'live');
    const merged = isLive || rows ? mergePairedComputers(isLive ? nodes : [], rows) : null;
    // Revoked ids are filtered from the merged list too, because the nodes may still contain them.
    const revoked = new Set((rows ?? []).filter(({ revokedAt }) => revokedAt).map(({ id }) => id));
    this.publish({
      ...this.state,
      computers:
        merged
          ?.filter(({ id }) => !revoked.has(id) && !this.removed.has(id))
          .map((computer) => this.withPresence(computer)) ?? null,
      devices: rows && this.removed.size > 0 ? rows.filter(({ id }) => !this.removed.has(id)) : rows,
      source: isLive ? 'live' : rows ? 'paired' : null,
      error,
    });
  }

  private withPresence(computer: Computer): Computer {
    const heard = this.presence.get(computer.id);
    // With nodes asked for at 5000, a word heard at 5010 overrides them and one heard at 4990
    // doesn't. An unchanged value keeps the same object.
    const isNews = heard && heard.seen >= this.loadedAt && heard.online !== computer.online;
    return isNews ? { ...computer, online: heard.online } : computer;
  }

  private publish(state: Omit<DeviceStoreState, 'version'>) {
    this.state = { ...state, version: this.state.version + 1 };
    tell(this.listeners, this.state);
  }
}

interface Outcome<T> {
  value: T | null;
  error: unknown;
}

/**
 * Never rejects. An empty rejection reason gets an error of its own, so that a null `error` means
 * success.
 */
const outcome = <T>(work: Promise<T>): Promise<Outcome<T>> =>
  work.then(
    (value) => ({ value, error: null }),
    (error) => ({ value: null, error: error ?? new Error('unreachable') }),
  );

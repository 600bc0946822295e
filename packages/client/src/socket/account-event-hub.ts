import type { AccountEventBodies } from '@ruvo/protocol/account/account-events';
import { tell } from '../tell';

type Listener<News> = (news: News) => void;
type CheckedKind = keyof AccountEventBodies;

export interface SocketSignals {
  /** The socket opened, or frames went missing on it: `downMs` is how long there was no connection. */
  open: { reconnect: boolean; downMs: number };
  /** `final` when the connection ended for good, and not just a socket that is dialled again. */
  closed: { final: boolean };
  /** The state of the user's instance. */
  instance: { status: string };
}

type Checks = typeof import('@ruvo/protocol/account/account-events');
let checks: Checks | undefined;

/** Has to settle before the first event comes. A browser may fail to load them: then it can be called again. */
export async function loadEventChecks(): Promise<void> {
  checks ??= await import('@ruvo/protocol/account/account-events');
}

/** Where code that follows the account subscribes: to checked events by kind, and to the socket itself. */
export class AccountEvents {
  /** The last known state of the user's instance. */
  instanceStatus: string | null = null;
  private openSockets = 0;
  private readonly kinds = new Listeners<AccountEventBodies>();
  private readonly signals = new Listeners<SocketSignals>();

  get connected(): boolean {
    return this.openSockets > 0;
  }

  /**
   * Returns the function that unsubscribes. Events without a checked body can't be listened to here: they only reach
   * the `onFrame` of the connection.
   */
  on<Kind extends CheckedKind>(kind: Kind, listener: Listener<AccountEventBodies[Kind]>): () => void {
    return this.kinds.add(kind, listener);
  }

  onSocket<Signal extends keyof SocketSignals>(
    signal: Signal,
    listener: Listener<SocketSignals[Signal]>,
  ): () => void {
    return this.signals.add(signal, listener);
  }

  /** True when the event was valid and somebody listened. */
  dispatch(kind: string, body: unknown): boolean {
    if (this.kinds.count(kind as CheckedKind) === 0) return false;
    if (!checks) throw new Error('An event came before what checks it.');
    if (!isChecked(kind, checks)) return false;
    const checked = checks.parseAccountEvent(kind, body);
    if (checked === null) return false;
    this.kinds.tell(kind, checked);
    return true;
  }

  socketOpened(reconnect: boolean, downMs: number): void {
    this.openSockets++;
    this.signals.tell('open', { reconnect, downMs });
  }

  /** Frames went missing: whoever reloads after a reconnect should reload now. */
  resync(): void {
    if (this.connected) this.signals.tell('open', { reconnect: true, downMs: 0 });
  }

  /** `counted` is false for a connection that ends between two sockets. */
  socketClosed(final: boolean, counted = true): void {
    if (counted) this.openSockets = Math.max(0, this.openSockets - 1);
    if (final && !this.connected) this.instanceStatus = null;
    this.signals.tell('closed', { final });
  }

  instanceUpdated(status: string): void {
    this.instanceStatus = status;
    this.signals.tell('instance', { status });
  }

  listenerCount(kind?: CheckedKind): number {
    return kind ? this.kinds.count(kind) : this.kinds.count() + this.signals.count();
  }
}

const isChecked = (kind: string, { ACCOUNT_EVENT_BODIES }: Checks): kind is CheckedKind =>
  Object.hasOwn(ACCOUNT_EVENT_BODIES, kind);

/** Listeners by name, each name with news of its own type. */
class Listeners<News> {
  private readonly sets: { [Name in keyof News]?: Set<Listener<News[Name]>> } = {};

  add<Name extends keyof News>(name: Name, listener: Listener<News[Name]>): () => void {
    const set = (this.sets[name] ??= new Set());
    set.add(listener);
    return () => void set.delete(listener);
  }

  tell<Name extends keyof News>(name: Name, news: News[Name]): void {
    tell(this.sets[name] ?? [], news);
  }

  count(name?: keyof News): number {
    if (name) return this.sets[name]?.size ?? 0;
    const sets = Object.values(this.sets) as Set<unknown>[];
    return sets.reduce((sum, set) => sum + set.size, 0);
  }
}

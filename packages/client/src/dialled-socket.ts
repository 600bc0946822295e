import type { ClientSocket } from './client-options';
import type { Cancel } from './clock';
import { attempt } from './tell';

type TimerName = 'ping' | 'viewing' | 'renewal' | 'subscribed';

const CONNECTING = 0;
const OPEN = 1;

/** One socket and all that ends with it: what a replaced one still does touches no other. */
export class DialledSocket {
  opened = false;
  ended = false;
  /** Waits to announce the socket. */
  onSubscribed: (() => void) | null = null;
  private readonly timers = new Map<TimerName, Cancel>();

  constructor(
    readonly socket: ClientSocket,
    public lastInboundAt: number,
  ) {}

  get isOpen(): boolean {
    return !this.ended && this.socket.readyState === OPEN;
  }

  get isConnecting(): boolean {
    return !this.ended && this.socket.readyState === CONNECTING;
  }

  start(name: TimerName, timer: Cancel) {
    this.stop(name);
    this.timers.set(name, timer);
  }

  stop(name: TimerName) {
    this.timers.get(name)?.();
  }

  end() {
    this.ended = true;
    this.onSubscribed = null;
    for (const cancel of this.timers.values()) cancel();
  }

  /** Closes it and hears no more of it. */
  drop() {
    const { socket } = this;
    socket.onopen = null;
    socket.onmessage = null;
    socket.onclose = null;
    // Some sockets take an error that nobody hears for a crash.
    socket.onerror = () => {};
    attempt(() => socket.close());
  }
}

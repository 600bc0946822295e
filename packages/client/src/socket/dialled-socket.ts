import type { ClientSocket } from '../client-options';
import type { Cancel } from '../clock';
import { attempt } from '../tell';

type TimerName = 'ping' | 'viewing' | 'renewal' | 'subscribed';

const CONNECTING = 0;
const OPEN = 1;

/** One socket with everything that ends when it does, so that nothing of a replaced socket reaches the next one. */
export class DialledSocket {
  opened = false;
  ended = false;
  /** To be called once the server has subscribed the socket to events. */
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

  /** Closes the socket and ignores whatever still comes from it. */
  drop() {
    const { socket } = this;
    socket.onopen = null;
    socket.onmessage = null;
    socket.onclose = null;
    // Some sockets crash the process when an error has no listener.
    socket.onerror = () => {};
    attempt(() => socket.close());
  }
}

import type { ClientSocket } from '../client-options';
import { loadEventChecks } from '../socket/account-event-hub';

// Simulated time doesn't pass while a file is read.
await loadEventChecks();

/** A socket whose server is the test. */
export class FakeSocket implements ClientSocket {
  readyState = 0;
  onopen: ClientSocket['onopen'] = null;
  onmessage: ClientSocket['onmessage'] = null;
  onclose: ClientSocket['onclose'] = null;
  onerror: ClientSocket['onerror'] = null;
  /** The frames that arrived, parsed. */
  readonly received: unknown[] = [];

  constructor(
    readonly url: string,
    readonly protocols: string[],
  ) {}

  send(text: string) {
    this.received.push(JSON.parse(text));
  }

  /** The client closes; the end comes once the other side agrees. */
  close() {
    if (this.readyState < 2) this.readyState = 2;
  }

  opens() {
    this.readyState = 1;
    this.onopen?.({} as Event);
  }

  says(frame: unknown) {
    const data = typeof frame === 'string' ? frame : JSON.stringify(frame);
    this.onmessage?.({ data } as MessageEvent);
  }

  /** 1006 is what a socket reports that broke off without a word. */
  ends(code = 1006) {
    this.readyState = 3;
    this.onclose?.({ code } as CloseEvent);
  }
}

/** A factory for the client, and the sockets that it made. */
export function fakeSockets() {
  const sockets: FakeSocket[] = [];
  class Socket extends FakeSocket {
    constructor(url: string, protocols: string[]) {
      super(url, protocols);
      sockets.push(this);
    }
  }
  return { sockets, Socket };
}

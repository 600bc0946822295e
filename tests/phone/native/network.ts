// The phone's HTTP clients and its web sockets. The connections themselves are made outside the engine.
import type { HttpPart, HttpRequest } from '../messages';
import { call, forget, fromBytes, on, tell, toBytes } from './host';

/** Sends a request, and hears each part of its answer. Returns what ends it. */
function request(details: HttpRequest, hear: (part: HttpPart) => void) {
  // The callback uses `number`, which has its value only once `call` has returned, so no part may
  // be delivered during the call itself. After an end or an error the call is forgotten before
  // `hear` runs, so nothing that `hear` does can meet it as still open.
  const number = call('http', details, (part: HttpPart) => {
    if (part.end || part.error !== undefined) forget(number);
    hear(part);
  });
  return () => {
    // The outside is told only if `forget` confirms that there was something to end.
    if (forget(number)) tell('endHttp', { call: number });
  };
}

/** Reads the whole answer. `arrive` hears of what has come so far. */
export const requestBytes = (
  url: string,
  headers: Record<string, string>,
  arrive: (bytes: Uint8Array, status: number) => void,
) =>
  new Promise<{ status: number; bytes: Uint8Array }>((resolve, reject) => {
    // Later parts may come without a status, so the last one seen is kept for them.
    let status = 0;
    const chunks: string[] = [];
    request({ url, method: 'GET', headers, redirect: 'follow' }, (part) => {
      status = part.status ?? status;
      if (part.data) {
        chunks.push(part.data);
        // `arrive` gets all bytes from the beginning, not just the new ones: after parts of 10 and
        // 5 bytes it has heard of 10, then of 15.
        arrive(toBytes(chunks.join('')), status);
      }
      // The error is looked at before the end. A promise settles once, so a part that carries both
      // rejects.
      if (part.error !== undefined) reject(new Error(part.error));
      if (part.end) resolve({ status, bytes: toBytes(chunks.join('')) });
    });
  });

/** Text from bytes. A character that was cut in two at the end is left out. */
function decoded(bytes: string): string {
  // A UTF-8 character has at most four bytes, so at most three can be left over from a cut one.
  // For "a" and the first two of the three bytes of "€", the whole fails, one byte less fails too,
  // and two less give "a".
  for (const end of [bytes.length, -1, -2, -3]) {
    try {
      return decodeURIComponent(escape(bytes.slice(0, end)));
    } catch {
      // One byte less, then.
    }
  }
  return escape(bytes);
}

type EmitToApp = (event: string, payload: unknown) => void;

/** The client behind `XMLHttpRequest`. */
export function networking(emit: EmitToApp, readFile: (uri: string) => Uint8Array) {
  // What ends each request, by the app's own id. An entry lives from the sending until the end, an
  // error or an abort.
  const running = new Map<number, () => void>();
  return {
    sendRequest(
      method: string,
      url: string,
      id: number,
      headers: [string, string][],
      data: { string?: string; uri?: string } | undefined,
      responseType: string,
      incremental: boolean,
    ) {
      // Holds one character per byte. It stays empty for incremental requests, whose parts are
      // handed on as they come, and then no `didReceiveNetworkData` follows at the end.
      let bytes = '';
      const hear = ({ status, headers: given = [], url: from, data: more, end, error }: HttpPart) => {
        if (status) emit('didReceiveNetworkResponse', [id, status, Object.fromEntries(given), from]);
        if (more && incremental) emit('didReceiveNetworkIncrementalData', [id, decoded(more), 0, 0]);
        else if (more) bytes += more;
        if (!end && error === undefined) return;
        running.delete(id);
        // Whatever isn't asked for as text travels as base64. `btoa` can take the string because
        // none of its characters is above 255.
        const body = responseType === 'text' ? decoded(bytes) : btoa(bytes);
        if (bytes) emit('didReceiveNetworkData', [id, body]);
        // This comes last, after the data, and tells success from failure by its second value,
        // which is null when all went well.
        emit('didCompleteNetworkResponse', [id, error ?? null, false]);
      };
      // A file goes before a string when both are given. It is read in full here, before the
      // request is sent.
      const body = data?.uri ? fromBytes(readFile(data.uri)) : data?.string;
      running.set(id, request({ method, url, headers, body, redirect: 'follow' }, hear));
      if (body) emit('didSendNetworkData', [id, body.length, body.length]);
    },
    abortRequest(id: number) {
      // The app gets no completion event for a request that it aborts. An unknown or finished id
      // does nothing.
      running.get(id)?.();
      running.delete(id);
    },
    clearCookies: (hear: (cleared: boolean) => void) => hear(false),
  };
}

export function webSockets(emit: EmitToApp) {
  // The name of the event is taken out, and the rest becomes the payload. The sockets live outside
  // and are told apart by the app's id, so nothing is kept here.
  on.socket = ({ event, ...data }) => emit(event, data);
  return {
    connect: (
      url: string,
      protocols: string[] | undefined,
      options: { headers?: Record<string, string> } | undefined,
      id: number,
    ) => tell('socket', { id, url, protocols, headers: options?.headers }),
    send: (text: string, id: number) => tell('socketSend', { id, text }),
    sendBinary: (base64: string, id: number) => tell('socketSend', { id, base64 }),
    ping() {},
    close: (code: number, reason: string, id: number) => tell('socketClose', { id, code, reason }),
  };
}

type State = 'initialized' | 'started' | 'received' | 'streaming' | 'stopped' | 'failed' | 'complete';

interface Emitter {
  emit(event: string, ...values: unknown[]): void;
}

/**
 * The client behind Expo's `fetch`. It goes through the states of the real one, and shares its weak spot: a
 * body that breaks off counts as complete, unless somebody reads it as a stream by then.
 */
export function expoFetch(SharedObject: new () => Emitter) {
  class NativeResponse extends SharedObject {
    state: State = 'initialized';
    error?: Error;
    private head: HttpPart = {};
    private chunks: string[] = [];
    private waiting = new Set<() => void>();

    become(state: State) {
      this.state = state;
      // Runs over a copy, because a check that is satisfied takes itself out of the set.
      for (const check of [...this.waiting]) check();
    }

    /** Resolves once the response is in one of these states. */
    reach(...states: State[]): Promise<State> {
      return new Promise((resolve) => {
        const check = () => {
          // The promise keeps the state that satisfied it. That matters when 'failed' is followed
          // at once by 'complete': whoever waited for 'failed' still hears of it.
          if (!states.includes(this.state)) return;
          this.waiting.delete(check);
          resolve(this.state);
        };
        this.waiting.add(check);
        // Checked at once as well, since a state that is already reached may not be announced
        // again.
        check();
      });
    }

    hear({ data, end, error, ...head }: HttpPart) {
      if (head.status) {
        this.head = head;
        this.become('received');
      }
      // While streaming, data goes straight to the listeners; before that it is collected. In
      // other states, such as 'stopped', it is dropped.
      if (data && this.state === 'streaming') this.emit('didReceiveResponseData', toBytes(data));
      else if (data && this.state === 'received') this.chunks.push(data);
      if (error !== undefined) {
        // An error before the headers finds 'started' and leaves 'failed', on which `start`
        // throws. After the headers the state moves on to 'complete', so `text` and `arrayBuffer`
        // resolve with the chunks that came.
        const hadBody = !['started', 'complete'].includes(this.state);
        if (this.state === 'streaming') this.emit('didFailWithError', error);
        this.error = new Error(error);
        this.become('failed');
        if (hadBody) this.become('complete');
        this.emit('readyForJSFinalization');
      }
      if (end) {
        if (this.state === 'streaming') this.emit('didComplete');
        this.become('complete');
        this.emit('readyForJSFinalization');
      }
    }

    private take() {
      const bytes = toBytes(this.chunks.join(''));
      this.chunks = [];
      return bytes;
    }

    async startStreaming() {
      // A finished answer is returned whole, without events. Otherwise the result is null, and the
      // collected chunks go out as the first event, followed by what `hear` receives.
      if (this.state === 'complete') return this.take();
      if (this.state === 'received') {
        this.state = 'streaming';
        this.emit('didReceiveResponseData', this.take());
      }
      return null;
    }

    async cancelStreaming() {
      if (this.state === 'streaming') this.become('stopped');
    }

    async arrayBuffer() {
      await this.reach('complete');
      return this.take().buffer;
    }

    async text() {
      await this.reach('complete');
      return decoded(fromBytes(this.take()));
    }

    get bodyUsed() {
      return false;
    }
    get _rawHeaders() {
      return this.head.headers ?? [];
    }
    get status() {
      return this.head.status ?? -1;
    }
    get statusText() {
      return this.head.statusText ?? '';
    }
    get url() {
      return this.head.url ?? '';
    }
    get redirected() {
      return false;
    }
  }

  class NativeRequest extends SharedObject {
    private stop?: () => void;

    constructor(private readonly response: NativeResponse) {
      super();
    }

    async start(url: string, init: Omit<HttpRequest, 'url' | 'body'>, body?: Uint8Array) {
      const { method, headers, redirect } = init;
      // Has to be set before the request goes out, since `hear` recognizes by it an error that
      // came before the headers.
      this.response.state = 'started';
      this.stop = request({ url, method, headers, redirect, body: body && fromBytes(body) }, (part) =>
        this.response.hear(part),
      );
      // Resolves with the headers, while the body may still be on its way.
      if ((await this.response.reach('received', 'failed')) === 'failed') throw this.response.error;
    }

    async cancel() {
      if (!this.stop) return;
      // The request is ended first, then the response is told of an error, so a cancelled request
      // goes the same way as a broken connection. Before `start` there is nothing to cancel.
      this.stop();
      this.response.hear({ error: 'Fetch request has been canceled' });
    }
  }

  return { NativeRequest, NativeResponse };
}

// What a phone does outside the app's engine: its clock, HTTP and web sockets, and the knowledge of languages.
import WebSocket from 'ws';
import type { HttpPart, News, Waits } from '../messages';
import type { ToApp } from './engines';

/**
 * Sent as the error both when the phone is offline and when an address isn't near, so the app
 * can't tell the two apart.
 */
const UNREACHABLE = 'Unable to resolve host';
/** This phone knows no other machine than the one it runs on. */
const isNear = (url: string) => /^(localhost|127\.\d+\.\d+\.\d+|\[::1\])$/.test(new URL(url).hostname);

/**
 * The first group returns nothing and reports through `send`, perhaps much later or several times.
 * `intl` and `normalize` give their result back directly.
 */
type Surroundings = {
  [K in 'timer' | 'endTimer' | 'http' | 'endHttp' | 'socket' | 'socketSend' | 'socketClose']: (
    message: News[K],
  ) => void;
} & { [K in 'intl' | 'normalize']: (message: Waits[K][0]) => Waits[K][1] };

/**
 * Each message brings its own number, `call` or `id`, and whatever is sent back carries it. The
 * maps use that number to find the timer, request or socket that a later message means.
 */
export function createSurroundings(send: (message: ToApp) => void) {
  const timers = new Map<number, NodeJS.Timeout>();
  const requests = new Map<number, AbortController>();
  const sockets = new Map<number, WebSocket>();
  let isOffline = false;
  /** The app's timers that are due while it is in the background, or null in the foreground. */
  let postponed: (() => void)[] | null = null;
  const answer = (call: number, part: HttpPart = {}) => send({ kind: 'answer', call, ...part });

  const hear: Surroundings = {
    timer({ call, ms, ofApp }) {
      const fire = () => {
        // A postponed timer keeps its entry in `timers`. An `endTimer` that comes in the
        // background thus still removes it, and when `fire` runs again, `delete` gives false and
        // nothing is answered.
        if (ofApp && postponed) postponed.push(fire);
        else if (timers.delete(call)) answer(call);
      };
      timers.set(call, setTimeout(fire, ms));
    },
    endTimer({ call }) {
      clearTimeout(timers.get(call));
      timers.delete(call);
    },

    async http({ call, url, method, headers, body, redirect }) {
      const stop = new AbortController();
      requests.set(call, stop);
      try {
        // Thrown inside the `try`, so a refused request reaches the app the same way as one that
        // failed on the network.
        if (isOffline || !isNear(url)) throw new Error(UNREACHABLE);
        // Bodies travel as latin1 strings, one character for each byte, so binary data such as a
        // picture comes through unchanged in both directions.
        const response = await fetch(url, {
          method,
          headers,
          body: body == null ? undefined : Buffer.from(body, 'latin1'),
          redirect,
          signal: stop.signal,
        });
        const { status, statusText } = response;
        // The app first gets the status and headers, then the pieces of the body, then `end`. An
        // `error` may take the place of whatever is still to come.
        answer(call, { status, statusText, url: response.url, headers: [...response.headers] });
        for await (const chunk of response.body ?? [])
          answer(call, { data: Buffer.from(chunk).toString('latin1') });
        answer(call, { end: true });
      } catch (error) {
        // Node's fetch hides the real reason of a network failure in `cause`; its own message is
        // just a general one.
        const { message, cause } = error as Error;
        // Who ends a request needs no word of it.
        if (!stop.signal.aborted || isOffline)
          answer(call, { error: cause instanceof Error ? cause.message : message });
      } finally {
        requests.delete(call);
      }
    },
    endHttp: ({ call }) => requests.get(call)?.abort(),

    socket({ id, url, protocols, headers }) {
      const tell = (event: string, data: object) => send({ kind: 'socket', event, id, ...data });
      // Nothing is put into `sockets` here, so a later send or close for this id does nothing.
      if (isOffline || !isNear(url)) return tell('websocketFailed', { message: UNREACHABLE });
      const socket = new WebSocket(url, protocols ?? [], { headers });
      sockets.set(id, socket);
      socket.on('open', () => tell('websocketOpen', { protocol: socket.protocol }));
      socket.on('message', (data, isBinary) =>
        tell('websocketMessage', {
          type: isBinary ? 'binary' : 'text',
          data: (data as Buffer).toString(isBinary ? 'base64' : 'utf8'),
        }),
      );
      socket.on('error', ({ message }) => tell('websocketFailed', { message }));
      socket.on('close', (code, reason) => tell('websocketClosed', { code, reason: String(reason) }));
    },
    // An empty text is still sent as text, because `??` turns to `base64` only for null or
    // undefined.
    socketSend: ({ id, text, base64 = '' }) => sockets.get(id)?.send(text ?? Buffer.from(base64, 'base64')),
    // Without a code, or with 0, the socket closes with 1000, the normal closure.
    socketClose: ({ id, code, reason }) => sockets.get(id)?.close(code || 1000, reason),

    intl({ name, locales, options, method, values }) {
      try {
        const format = Reflect.construct(Intl[name], [locales, options]);
        return { result: format[method](...values) };
      } catch (error) {
        return { error: (error as Error).message };
      }
    },
    normalize: ({ text, form }) => ({ text: text.normalize(form) }),
  };

  const cutConnections = () => {
    // When offline, the aborted requests still tell the app of an error, as `http` looks at
    // `isOffline`; when the phone ends while online, they stop without a word.
    for (const stop of requests.values()) stop.abort();
    for (const socket of sockets.values()) socket.terminate();
  };

  return {
    hear,
    /** In the background the app's timers stand still. */
    setInForeground(isInFront: boolean) {
      const due = postponed ?? [];
      // This has to change before the loop: while `postponed` is still a list, `fire` would push
      // itself back onto the very list that is being gone through. Going to the background twice
      // keeps the same list, so no timer is lost.
      postponed = isInFront ? null : due;
      if (isInFront) for (const fire of due) fire();
    },
    setOffline(wanted: boolean) {
      isOffline = wanted;
      if (wanted) cutConnections();
    },
    end() {
      for (const timer of timers.values()) clearTimeout(timer);
      cutConnections();
    },
  };
}

// The way out of the engine: lines of JSON to the process that plays the rest of the phone, and back.
import type { Events, News, Questions, Waits } from '../messages';

/** What the engine itself puts into the global scope, and what it calls there. */
interface Engine {
  phoneHost?: { send: (line: string) => void; ask: (line: string) => string };
  phoneReceive: (line: string) => void;
  phoneFail: (error: unknown) => void;
  ErrorUtils?: { reportFatalError: (error: unknown) => void };
}

const engine = globalThis as unknown as Engine;
const { send, ask: sendAndWait } = engine.phoneHost!;
// The app must not find what a phone doesn't have.
delete engine.phoneHost;

export const tell = <K extends keyof News>(kind: K, data: News[K]): void =>
  send(JSON.stringify({ kind, ...data }));

/** Asks the process outside. The engine stands still until the answer is there. */
export const wait = <K extends keyof Waits>(kind: K, data: Waits[K][0]): Waits[K][1] =>
  JSON.parse(sendAndWait(JSON.stringify({ kind, waits: true, ...data })));

/** Those messages that are answered, maybe in several parts. */
type Call = { [K in keyof News]: News[K] extends { call: number } ? K : never }[keyof News];

const calls = new Map<number, (part: object) => void>();
let lastCall = 0;

/** Gives the number of the call, with which it can be forgotten. */
export function call<K extends Call, Part extends object>(
  kind: K,
  data: Omit<News[K], 'call'>,
  hear: (part: Part) => void,
): number {
  const number = ++lastCall;
  calls.set(number, hear as (part: object) => void);
  tell(kind, { ...data, call: number } as News[K]);
  return number;
}

/** Hears no more of a call. False when that had ended. */
export const forget = (number: number): boolean => calls.delete(number);

/** What to do when something happens to the app. Each part of the phone fills in what concerns it. */
export const on = {} as { [K in keyof Events]: (event: Events[K]) => void };

/** The same for questions about the app. */
export const answers = {} as { [K in keyof Questions]: (about: Questions[K][0]) => Questions[K][1] };

engine.phoneReceive = (line) => {
  const { kind, call: number, ...data } = JSON.parse(line);
  run(() => {
    if (kind === 'answer') calls.get(number)?.(data);
    else if (kind in answers)
      tell('reply', { call: number, data: answers[kind as keyof Questions](data) ?? null });
    else on[kind as keyof Events](data);
  });
};

/** Runs what the phone begins by itself. What that throws ends where it does on a phone. */
export function run<T>(work: () => T): T | undefined {
  try {
    return work();
  } catch (error) {
    fail(error);
    return undefined;
  }
}

function fail(error: unknown) {
  if (engine.ErrorUtils) engine.ErrorUtils.reportFatalError(error);
  else fault('crash', error);
}

engine.phoneFail = fail;

export function fault(what: string, error: unknown) {
  const { message = String(error), stack = '' } = (error ?? {}) as Partial<Error>;
  tell('fault', { what, text: String(message), stack: String(stack) });
}

const noticed = new Set<string>();

/** Tells, once, that the app wants what this phone can't do yet. */
export function missing(what: string) {
  if (noticed.has(what)) return;
  noticed.add(what);
  tell('missing', { what });
}

/** Bytes travel as text, with one character for each. */
export const toBytes = (text: string) => Uint8Array.from(text, (character) => character.charCodeAt(0));

export function fromBytes(bytes: Uint8Array): string {
  const pieces: string[] = [];
  // More arguments at once would be too many for a call.
  for (let at = 0; at < bytes.length; at += 4096)
    pieces.push(String.fromCharCode(...bytes.subarray(at, at + 4096)));
  return pieces.join('');
}

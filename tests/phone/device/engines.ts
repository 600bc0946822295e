// Where the app's code runs: in the phone's own JavaScript engine, where `HERMES` names one, or in this process.
import { spawn } from 'node:child_process';
import { readFileSync } from 'node:fs';
import { createInterface } from 'node:readline';
import vm from 'node:vm';
import type { Events, HttpPart, News, Questions, Waits } from '../messages';

type Message<Kinds> = { [K in keyof Kinds]: { kind: K } & Kinds[K] }[keyof Kinds];

/** What the app's side says. Only what it `waits` for is answered. */
export type FromApp = Message<News> | ({ waits: true } & Message<{ [K in keyof Waits]: Waits[K][0] }>);

/** What it is told: an event, a question, or a part of the answer to a call of its own. */
export type ToApp =
  | Message<Events>
  | ({ call: number } & Message<{ [K in keyof Questions]: Questions[K][0] }>)
  | ({ kind: 'answer'; call: number } & HttpPart);

/** Gets what the app's side says, and returns the answer if that side waits for one. */
type Hear = (message: FromApp) => unknown;

export interface Engine {
  send(message: ToApp): void;
  /** Ends the app at once, whatever it is doing. */
  end(): void;
}

/** The scripts to run, as source code and compiled for Hermes. */
export interface Script {
  source: string;
  compiled: string;
}

export const startEngine = (scripts: Script[], hear: Hear): Engine =>
  process.env.HERMES
    ? inHermes(
        process.env.HERMES,
        scripts.map(({ compiled }) => compiled),
        hear,
      )
    : inNode(
        scripts.map(({ source }) => source),
        hear,
      );

/** Hermes speaks by lines of text: those that begin with "!" answer what it waits for. */
function inHermes(program: string, files: string[], hear: Hear): Engine {
  const engine = spawn(program, files, { stdio: ['pipe', 'pipe', 'inherit'] });
  let open = true;
  const end = () => {
    open = false;
    process.off('exit', end);
    engine.kill('SIGKILL');
  };
  process.on('exit', end);
  const fail = (text: string) => {
    if (open) hear({ kind: 'fault', what: 'the engine ended', text, stack: '' });
  };
  engine.on('error', ({ message }) => fail(message));
  engine.on('exit', (code, signal) => fail(String(signal ?? code)));
  // Whoever writes to an engine that has ended hears of it from the exit.
  engine.stdin.on('error', () => {});
  createInterface({ input: engine.stdout }).on('line', (line) => {
    if (!open) return;
    const message: FromApp = JSON.parse(line);
    const answer = hear(message);
    if ('waits' in message) engine.stdin.write(`!${JSON.stringify(answer)}\n`);
  });
  return {
    send: (message) => void (open && engine.stdin.write(`${JSON.stringify(message)}\n`)),
    end,
  };
}

/** A bare realm of this process, in which a debugger can look around. */
function inNode(files: string[], hear: Hear): Engine {
  let open = true;
  // An ordinary global scope: that of other contexts runs a getter when it is only asked whether there is one.
  const realm = Object.assign(vm.createContext(vm.constants.DONT_CONTEXTIFY), {
    atob,
    btoa,
    phoneHost: {
      send: (line: string) => queueMicrotask(() => open && hear(JSON.parse(line))),
      ask: (line: string) => JSON.stringify(hear(JSON.parse(line))),
    },
  });
  // Hermes has none of these.
  for (const name of ['SharedArrayBuffer', 'WebAssembly', 'console'])
    vm.runInContext(`delete globalThis.${name}`, realm);
  const onRejection = (error: unknown) => {
    const { message = String(error), stack = '' } = (error ?? {}) as Partial<Error>;
    hear({ kind: 'fault', what: 'unhandled rejection', text: message, stack });
  };
  process.on('unhandledRejection', onRejection);
  for (const file of files) {
    try {
      new vm.Script(readFileSync(file, 'utf8'), { filename: file }).runInContext(realm);
    } catch (error) {
      realm.phoneFail(error);
    }
  }
  return {
    // Each message is a task of its own, as on a phone.
    send: (message) => void setImmediate(() => open && realm.phoneReceive(JSON.stringify(message))),
    end() {
      open = false;
      process.off('unhandledRejection', onRejection);
    },
  };
}

// The app while it runs on a phone without a screen: events and questions go in, news comes out.
import type { Events, Kept, Phone, Questions } from '../messages';
import { type FromApp, startEngine } from './engines';
import { SCRIPTS, sharedSettings } from './prepare';
import { createSurroundings } from './surroundings';

const USUAL: Phone = {
  width: 390,
  height: 844,
  scale: 3,
  fontScale: 1,
  insets: { top: 47, bottom: 34, left: 0, right: 0 },
  dark: false,
  language: 'en-US',
  rtl: false,
  reducedMotion: false,
  offline: false,
  api: 35,
};

/** The app does nothing at once. */
const MOMENT_MS = 50;

export const sleep = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));

export interface AppOptions {
  /** The address of the service. */
  server: string;
  /** What an earlier start left on the phone. */
  kept?: Kept;
  /** How this phone differs from the usual one. */
  like?: Partial<Phone>;
  /** Hears what the app says and does beside its screen. */
  hear?: (line: string) => void;
}

interface Fault {
  what: string;
  text: string;
  stack: string;
}

export function runApp({ server, kept, like, hear = () => {} }: AppOptions) {
  const phone = { ...USUAL, ...like };
  const faults: Fault[] = [];
  const pages: string[] = [];
  const restarts: string[] = [];
  const replies = new Map<number, (data: never) => void>();
  let questions = 0;
  let isInFront = true;

  const surroundings = createSurroundings((message) => engine.send(message));
  surroundings.setOffline(phone.offline);
  const note = (fault: Fault) => {
    faults.push(fault);
    hear(`✗ ${fault.what}: ${fault.text}`);
  };

  const news: { [K in FromApp['kind']]: (message: Extract<FromApp, { kind: K }>) => unknown } = {
    ...surroundings.hear,
    settings() {
      const { config, ...shared } = sharedSettings();
      const extra = { ...config.extra, apiUrl: server, edgeUrl: server };
      return { ...shared, config: { ...config, extra }, phone, kept };
    },
    fault: note,
    log({ text, level }) {
      if (level >= 2) note({ what: level === 2 ? 'warning' : 'error', text, stack: '' });
      else hear(text);
    },
    missing: ({ what }) => hear(`? the app wants ${what}`),
    said: ({ text }) => hear(`» ${text}`),
    opened({ url }) {
      pages.push(url);
      hear(`» opens ${url}`);
    },
    reload({ reason }) {
      restarts.push(reason);
      hear(`» restarts: ${reason}`);
    },
    covered: ({ isCovered }) => surroundings.setInForeground(!isCovered),
    left() {
      hear('» leaves the app');
      void setInFront(false);
    },
    reply({ call, data }) {
      replies.get(call)?.(data as never);
      replies.delete(call);
    },
  };
  const engine = startEngine(SCRIPTS, (message) => news[message.kind](message as never));
  engine.send({ kind: 'start' });

  const happen = async <K extends keyof Events>(kind: K, event: Events[K]) => {
    engine.send({ kind, ...event } as never);
    await sleep(MOMENT_MS);
  };

  function setInFront(wanted: boolean) {
    isInFront = wanted;
    surroundings.setInForeground(wanted);
    return happen('appState', { state: wanted ? 'active' : 'background' });
  }

  return {
    /** Errors and warnings, what crashed, and what was rejected without anybody hearing of it. */
    faults,
    /** The pages that the app opened in the browser. */
    pages,
    /** Why the app wanted to start anew, each time. */
    restarts,
    /** Tells the app of something, and gives it a moment. */
    happen,
    ask: <K extends keyof Questions>(kind: K, about: Questions[K][0]) =>
      new Promise<Questions[K][1]>((resolve) => {
        const call = ++questions;
        replies.set(call, resolve);
        engine.send({ kind, call, ...about } as never);
      }),
    isInFront: () => isInFront,
    setInFront,
    setOffline(wanted: boolean) {
      surroundings.setOffline(wanted);
      const state = { isConnected: !wanted, isInternetReachable: !wanted, type: wanted ? 'NONE' : 'WIFI' };
      return happen('network', state);
    },
    end() {
      surroundings.end();
      engine.end();
    },
  };
}

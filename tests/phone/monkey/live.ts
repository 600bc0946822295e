// One life of the monkey: it signs in, takes its steps, and in the end everything is compared.
import { controlOf } from '@ruvo/local-service/control-client';
import { startPhone } from '../device/phone';
import { chance, pick } from './chance';
import { troublesNow, within } from './checks';
import { troublesInTheEnd } from './end';
import { type Life, type Step, Trouble } from './life';
import { MISHAPS } from './mishaps';
import { PERSON, signIn } from './person';
import { markOf } from './writing';

const STEPS = [...PERSON, ...MISHAPS];

const STEP_MS = 60_000;
const END_MS = 240_000;

/** A step with its number in the life. It keeps that when others are left out, and with it all its choices. */
export interface Planned {
  number: number;
  step: Step;
}

/** What a seed has in mind. */
export const planOf = (seed: number, length: number): Planned[] =>
  Array.from({ length }, (_, number) => {
    const [step] = pick(
      `${seed} ${number}`,
      STEPS,
      ([{ name }]) => name,
      ([, often]) => often,
    )!;
    return { number, step };
  });

/** The same for every trouble of one kind, whatever its numbers and texts. */
export const kindOf = (trouble: string): string =>
  trouble
    .split('\n', 1)[0]!
    .replace(/"([^"\\]|\\.)*"/g, '"…"')
    .replace(/[0-9a-f-]{36}|\d+/g, '#')
    .slice(0, 90);

export interface Story {
  /** The steps in words. */
  steps: string[];
  /** Each with the number of steps after which it was there. */
  troubles: { text: string; after: number }[];
}

interface Listener {
  /** What the app said beside its screen. */
  onSaid?: (line: string) => void;
  onStep?: (words: string, troubles: string[]) => void;
  /** What the screen says in the end beside a message that didn't reach the service. */
  onWaiting?: (state: string) => void;
}

interface LifeOptions extends Listener {
  /** The address of the service. */
  server: string;
  seed: number;
  plan: Planned[];
  /** Ends the life at the first trouble of this kind. */
  until?: string;
}

export async function live({ server, seed, plan, until, ...listener }: LifeOptions): Promise<Story> {
  const story: Story = { steps: [], troubles: [] };
  const control = controlOf(server);
  await control.reset();
  const start = (options?: object) => startPhone({ server, hear: listener.onSaid, ...options });
  const life: Life = {
    phone: start(),
    server,
    control,
    async restart() {
      const kept = await life.phone.kill();
      life.phone = start({ kept, like: { dark: life.isDark, offline: life.isOffline } });
      await life.phone.look();
    },
    written: new Map(),
    isDark: false,
    isOffline: false,
    tokensExpiredAt: 0,
    isSignedOut: false,
    seed: String(seed),
    mark: '',
    noteWaiting: (state) => listener.onWaiting?.(state),
  };

  /** Takes a step, and sees what is wrong then. False when that ends this life. */
  async function take(name: string, step: Step, check = troublesNow, limit = STEP_MS): Promise<boolean> {
    let words: string | undefined;
    const both = async () => {
      words = await step(life);
      return words ? check(life) : [];
    };
    const found = await within(limit, both(), name).catch((error: Error) => [
      error instanceof Trouble ? error.message : String(error.stack),
    ]);
    if (!words && found.length === 0) return true;
    story.steps.push(words ?? name);
    listener.onStep?.(words ?? name, found);
    story.troubles.push(...found.map((text) => ({ text, after: story.steps.length })));
    return !found.some((text) => kindOf(text) === until || text.includes('takes more than'));
  }

  let goesOn = await take('sign in', async () => {
    await life.phone.see('Sign in');
    return signIn(life);
  });
  for (const { number, step } of plan) {
    if (!goesOn) break;
    Object.assign(life, { seed: `${seed} ${number}`, mark: markOf(number) });
    const isTiredOfWaiting = chance(`${life.seed} sign in`) < 0.4;
    goesOn = await take(step.name, async () => (isTiredOfWaiting && (await signIn(life))) || step(life));
  }
  if (goesOn) await take('the end', async () => 'all is well again', troublesInTheEnd, END_MS);
  life.phone.end();
  return story;
}

// An impatient monkey: it lives many short lives with the app, each from a seed, and tells of all that goes wrong.
import { startLocalService } from '@ruvo/local-service/start';
import prepare from '../device/prepare';
import { kindOf, live, type Planned, planOf, type Story } from './live';

/**
 * What is given here comes as text, so SEED=0 still counts as a seed. SHRINK turns on with any
 * text that isn't empty, even 0, and matters only together with SEED.
 */
const { SEED, SHRINK, FIRST = Date.now() % 1_000_000, MINUTES = 5 } = process.env;
const STEPS = 80;

await prepare();
/**
 * All lives use this one service, and live resets it when it begins, so two lives must not run at
 * once.
 */
const { url: server } = await startLocalService({ port: 0, quiet: true });
const inLine = (text: string) => text.trim().replaceAll('\n', ' | ').slice(0, 200);

function tell(seed: number, { steps, troubles }: Story) {
  for (const { text, after } of troubles) {
    console.log(`✗ ${text}\n  SEED=${seed}:`);
    for (const [index, words] of steps.slice(0, after).entries()) console.log(`    ${index + 1} ${words}`);
  }
}

/** Lives one life again, and tells it as it happens. */
async function liveAgain(seed: number) {
  let count = 0;
  const { troubles } = await live({
    server,
    seed,
    plan: planOf(seed, STEPS),
    onSaid: (line) => console.log(`       ${inLine(line)}`),
    onStep(words, found) {
      console.log(`${String(++count).padStart(4)} ${words}`);
      for (const trouble of found) console.log(`   ✗ ${trouble}`);
    },
    onWaiting: (state) => console.log(`       a message in the end: ${inLine(state)}`),
  });
  console.log(`${troubles.length} troubles`);
}

/** Finds the fewest steps that lead to the last trouble of a life: leaves out half of them, a quarter, and so on. */
async function shrink(seed: number) {
  let plan = planOf(seed, STEPS);
  let story = await live({ server, seed, plan });
  const last = story.troubles.at(-1);
  if (!last) return console.log('Nothing went wrong.');
  // Numbers and quoted texts may differ once steps are left out, so troubles are compared by kind
  // and not by their words.
  const kind = kindOf(last.text);
  const isThere = ({ troubles }: Story) => troubles.some(({ text }) => kindOf(text) === kind);
  // A plan of 80 steps is tried with sizes 40, 20, 10, 5, 2 and 1.
  for (let size = plan.length >> 1; size > 0; size >>= 1) {
    for (let at = 0; at < plan.length; ) {
      // The plan itself stays whole in case the trouble goes away. The steps that remain keep
      // their numbers, and with them their seeds and marks.
      const fewer: Planned[] = plan.toSpliced(at, size);
      const shorter = await live({ server, seed, plan: fewer, until: kind });
      // After a success the later steps have moved up to this place, so it stays where it is. If
      // 80 steps shrink to the last 40, the next try at 0 leaves out those as well.
      if (isThere(shorter)) [plan, story] = [fewer, shorter];
      else at += size;
    }
    console.log(`${plan.length} steps are left`);
  }
  tell(seed, { ...story, troubles: story.troubles.filter(({ text }) => kindOf(text) === kind) });
}

/** Lives on from this seed, and tells each kind of trouble once. */
async function liveOn(first: number, minutes: number) {
  const seedsOf = new Map<string, Set<number>>();
  const waiting = new Map<string, number>();
  const wanted = new Set<string>();
  let [seed, steps] = [first, 0];
  // The time is looked at only between lives, so the last one may run past the end.
  for (const end = Date.now() + minutes * 60_000; Date.now() < end; seed++) {
    const story = await live({
      server,
      seed,
      plan: planOf(seed, STEPS),
      onSaid: (line) => line.startsWith('?') && wanted.add(line),
      onWaiting: (state) => waiting.set(state, (waiting.get(state) ?? 0) + 1),
    });
    steps += story.steps.length;
    for (const trouble of story.troubles) {
      const kind = kindOf(trouble.text);
      const seeds = seedsOf.get(kind) ?? new Set();
      if (seeds.size === 0) tell(seed, { ...story, troubles: [trouble] });
      // Adding gives back the set itself, so this also stores one that was made just now.
      seedsOf.set(kind, seeds.add(seed));
    }
    console.log(`· ${seed}: ${story.steps.length} steps, ${story.troubles.length} troubles`);
  }
  console.log(`\n${seed - first} lives, ${steps} steps`);
  for (const [kind, seeds] of seedsOf) console.log(`✗ ${kind} (${[...seeds].slice(0, 5).join(', ')})`);
  for (const [state, times] of waiting) console.log(`${times} messages in the end: ${inLine(state)}`);
  for (const line of wanted) console.log(line);
  return seedsOf.size;
}

if (SEED) await (SHRINK ? shrink : liveAgain)(Number(SEED));
else if (await liveOn(Number(FIRST), Number(MINUTES))) process.exitCode = 1;
// Without a code of its own this keeps the exitCode set above, and it doesn't wait for what still
// holds the process open.
process.exit();

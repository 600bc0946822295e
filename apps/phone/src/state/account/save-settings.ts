// The one way in which the app changes the settings of the account.

import { createTurns } from '@ruvo/client/in-turn';
import type { Settings } from '@ruvo/protocol/account/settings';
import { asksLess } from '@ruvo/protocol/safety/mode-order';
import { clock } from '#/platform/clock';
import { getState, setState } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { CHANGED_ELSEWHERE, FRESH_MS, onceAnswered, sure, UnsureError } from '#/state/connection/sure';
import { isSame } from '#/state/records/same';
import { accountSignal } from './account-signal';

type Fields = Partial<Settings>;

interface Choice {
  to: Fields;
  /** What it shows instead of. */
  from: Fields;
  account: AbortSignal;
  hasFailed?: true;
}

/** Not answered yet, oldest first. */
const open = new Set<Choice>();
const inTurn = createTurns();

const valuesOf = (settings: Fields | null, like: Fields): Fields =>
  Object.fromEntries(Object.keys(like).map((key) => [key, settings?.[key as keyof Settings]]));

/** What the server says, with what was chosen since. */
export function withChoices(settings: Settings): Settings {
  let shown = settings;
  for (const choice of open) {
    if (choice.account.aborted) continue;
    choice.from = valuesOf(shown, choice.to);
    shown = { ...shown, ...choice.to };
  }
  return shown;
}

const show = (fields: Fields) =>
  setState(({ settings }) => (settings ? { settings: { ...settings, ...fields } } : {}));

/** Ruvo would ask less, or spend more. */
const allowsMore = (to: Fields, from: Fields) =>
  (to.reviewMode !== undefined && asksLess(to.reviewMode, from.reviewMode)) ||
  (['spendCapPerTxn', 'spendCapMonthly'] as const).some((cap) => Number(to[cap]) > (from[cap] ?? 0));

/** The assistant keeps some of them itself. Nobody waits until it has read them again. */
async function tellAssistant({ reviewMode, timeZone }: Fields, account: AbortSignal) {
  if (reviewMode === undefined && timeZone === undefined) return;
  await onceAnswered(() => ostrel.refreshInstanceSettings(), account);
  // Until then, chats were told the mode from before.
  setState(({ approvalModeChanged: last }) => ({
    approvalModeChanged: { sessionId: null, n: (last?.n ?? 0) + 1 },
  }));
}

/**
 * Shows at once. When it fails, the old value is back, and the caller hears why. Whoever may have taken their time says what
 * they had `seen`: what was changed elsewhere since isn't replaced.
 */
export async function saveSettings(to: Fields, seen?: Fields): Promise<void> {
  const [account, pressedAt] = [accountSignal(), clock.elapsed()];
  const from = valuesOf(getState().settings, to);
  const earlier = [...open].map((one) => ({ one, before: one.from }));
  const choice: Choice = { to, from, account };
  open.add(choice);
  show(to);
  function take(answer: Settings | undefined) {
    if (!answer) return;
    setState({ settings: withChoices(answer) });
    tellAssistant(to, account).catch(() => {});
  }
  async function look() {
    const { settings: before } = getState();
    const settings = await ostrel.settings();
    if (isSame(to, valuesOf(settings, to))) return settings;
    // Others may have chosen something else. What has changed here since is newer.
    if (getState().settings === before) setState({ settings: withChoices(settings) });
  }
  async function send() {
    // Its turn may come days later.
    if (seen || clock.elapsed() - pressedAt > FRESH_MS) {
      const settings = await ostrel.settings();
      const there = valuesOf(settings, to);
      setState({ settings: withChoices(settings) });
      // Where nothing has come of what was chosen here before, it is as it was before that.
      const failed = earlier.flatMap(({ one, before }) => (one.hasFailed ? [{ ...from, ...before }] : []));
      const known = [to, seen ?? from, ...failed];
      if (!known.some((fields) => isSame(valuesOf(fields as Settings, to), there))) {
        throw new Error(CHANGED_ELSEWHERE);
      }
    }
    const again = allowsMore(to, from) ? false : 'soon';
    return sure(() => ostrel.updateSettings(to), look, { again, pressedAt, account });
  }
  try {
    const answer = await inTurn(send);
    open.delete(choice);
    take(answer);
  } catch (error) {
    open.delete(choice);
    choice.hasFailed = true;
    if (!account.aborted) takeBack(choice);
    if (error instanceof UnsureError) error.outcome.then(take, () => {});
    throw error;
  }
}

function takeBack({ to, from }: Choice) {
  const fields = { ...from };
  for (const later of open) {
    for (const key of Object.keys(to) as (keyof Settings)[]) {
      if (!(key in later.to) || !(key in fields)) continue;
      Object.assign(later.from, { [key]: fields[key] });
      delete fields[key];
    }
  }
  show(fields);
}

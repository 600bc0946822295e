// The one way in which the app changes the settings of the account.

import { createTurns } from '@ruvo/client/in-turn';
import type { Settings } from '@ruvo/protocol/account/settings';
import { getState, setState } from '#/state/account/account-store';
import { isNetworkError, isOnline, subscribeOnline } from '#/state/connection/online';
import { ostrel } from '#/state/connection/ostrel';
import { keepSame } from '#/state/keep-same';
import { onResync } from '#/state/registries';
import { accountSignal } from './account-signal';
import { forAccount } from './for-account';

type Fields = Partial<Settings>;

interface Choice {
  to: Fields;
  /** What it shows instead of. */
  from: Fields;
  account: AbortSignal;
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

async function send(to: Fields, signal: AbortSignal): Promise<Settings> {
  try {
    return await ostrel.updateSettings(to, signal);
  } catch (error) {
    // Only the answer may have been lost.
    const settings = isNetworkError(error) ? await ostrel.settings().catch(() => null) : null;
    if (settings && keepSame(to, valuesOf(settings, to)) === to) return settings;
    throw error;
  }
}

/** Shows at once. When it fails, the old value is back, and the caller hears why. */
export async function saveSettings(to: Fields): Promise<void> {
  const account = accountSignal();
  const choice = { to, from: valuesOf(getState().settings, to), account };
  open.add(choice);
  show(to);
  try {
    const answer = await inTurn(() => forAccount((signal) => send(to, signal), account));
    open.delete(choice);
    setState({ settings: withChoices(answer) });
  } catch (error) {
    open.delete(choice);
    if (account.aborted) throw error;
    takeBack(choice);
    // Nobody knows what has come of it.
    if (isNetworkError(error)) void readAgain();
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

let isUnsure = false;
const readIfUnsure = () => (isUnsure && isOnline() ? readAgain() : undefined);

/** How things stand, as soon as the server can be reached. */
async function readAgain(): Promise<void> {
  isUnsure = true;
  onResync(readIfUnsure);
  subscribeOnline(readIfUnsure);
  const before = getState().settings;
  const settings = await forAccount(() => ostrel.settings()).catch(() => null);
  if (!settings) return;
  // Something was chosen meanwhile, which the answer may not know.
  if (getState().settings !== before) return readAgain();
  isUnsure = false;
  setState({ settings: withChoices(settings) });
}

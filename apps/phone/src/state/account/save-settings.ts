// The one way in which the app changes the settings of the account.

import { createTurns } from '@ruvo/client/in-turn';
import type { Settings } from '@ruvo/protocol/account/settings';
import { getState, setState } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { sure, UnsureError } from '#/state/connection/sure';
import { isSame } from '#/state/records/same';
import { accountSignal } from './account-signal';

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

/** Shows at once. When it fails, the old value is back, and the caller hears why. */
export async function saveSettings(to: Fields): Promise<void> {
  const account = accountSignal();
  const choice = { to, from: valuesOf(getState().settings, to), account };
  open.add(choice);
  show(to);
  const take = (answer: Settings | undefined) => answer && setState({ settings: withChoices(answer) });
  async function look() {
    const settings = await ostrel.settings();
    return isSame(to, valuesOf(settings, to)) ? settings : undefined;
  }
  try {
    const answer = await inTurn(() => sure(() => ostrel.updateSettings(to), look, { again: true, account }));
    open.delete(choice);
    take(answer);
  } catch (error) {
    open.delete(choice);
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

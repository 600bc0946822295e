import type { NotifyPrefPatch } from '@ruvo/protocol/account/notify-prefs';
import { useEffect, useEffectEvent, useState } from 'react';
import { notice } from '#/design/overlays/dialog';
import { type QuietHours, quietPrefs } from '#/features/notices/quiet/quiet-hours';
import { accountSignal } from '#/state/account/account-signal';
import { forAccount } from '#/state/account/for-account';
import { ostrel } from '#/state/connection/ostrel';
import { createTurns } from '#/state/in-turn';
import { parseNotifyPrefs, quietToWire, type ShownPrefs } from './notify-wire';

/** The server gets each change as it was made, in its order. */
const inTurn = createTurns();

/** What reaches the user, on this phone and elsewhere. Null until the server has told. */
export function useNotifyPrefs() {
  const [prefs, setPrefs] = useState<ShownPrefs | null>(null);
  const [saving, setSaving] = useState(0);

  async function load() {
    const quietBefore = quietPrefs.get();
    const answer = await inTurn(() => forAccount(() => ostrel.notifyPrefs())).catch(() => null);
    if (!answer) return;
    const loaded = parseNotifyPrefs(answer);
    setPrefs(loaded);
    // What was chosen here meanwhile is newer.
    if (loaded.quiet && quietPrefs.get() === quietBefore) quietPrefs.set(loaded.quiet);
  }
  const opened = useEffectEvent(load);
  useEffect(() => void opened(), []);

  async function patch(change: NotifyPrefPatch) {
    const account = accountSignal();
    setSaving((count) => count + 1);
    await inTurn(() => forAccount(() => ostrel.setNotifyPref(change))).then(
      (answer) => setPrefs(parseNotifyPrefs(answer)),
      () => {
        if (account.aborted) return;
        void notice('Notifications', 'Could not save. Check your connection and try again.');
      },
    );
    setSaving((count) => count - 1);
  }

  return {
    prefs,
    isSaving: saving > 0,
    patch,
    /** They hold on this phone at once, whatever the server says. */
    setQuiet(change: Partial<QuietHours>) {
      const quiet = { ...quietPrefs.get(), ...change };
      quietPrefs.set(quiet);
      void patch({ scope: 'global', quiet: quietToWire(quiet) });
    },
  };
}

import { createTurns } from '@ruvo/client/in-turn';
import type { NotifyPrefPatch } from '@ruvo/protocol/account/notify-prefs';
import { useEffect, useEffectEvent, useState } from 'react';
import { notice } from '#/design/overlays/dialog';
import { type QuietHours, quietPrefs } from '#/features/notices/quiet/quiet-hours';
import { accountSignal } from '#/state/account/account-signal';
import { forAccount } from '#/state/account/for-account';
import { isNetworkError, useOnline } from '#/state/connection/online';
import { ostrel } from '#/state/connection/ostrel';
import { parseNotifyPrefs, quietToWire, type ShownPrefs } from './notify-wire';

/** The server gets each change as it was made, in its order. */
const inTurn = createTurns();
/**
 * Whose quiet hours wait for their turn. Whoever steps through the hours is faster than a server, which only hears where they
 * have come to.
 */
let quietWaits: AbortSignal | undefined;

const setPref = (change: NotifyPrefPatch, signal: AbortSignal) =>
  ostrel.setNotifyPref(change, signal).catch((error) => {
    // Only the answer may have been lost, and setting it again does no harm.
    if (isNetworkError(error)) return ostrel.setNotifyPref(change, signal);
    throw error;
  });

/** What reaches the user, on this phone and elsewhere. Null until the server has told. */
export function useNotifyPrefs() {
  const [prefs, setPrefs] = useState<ShownPrefs | null>(null);
  const [saving, setSaving] = useState(0);

  async function load() {
    const account = accountSignal();
    const quietBefore = quietPrefs.get();
    const ask = () => forAccount(() => ostrel.notifyPrefs(), account);
    const answer = await inTurn(ask).catch(() => null);
    if (!answer) return;
    const loaded = parseNotifyPrefs(answer);
    setPrefs(loaded);
    // What was chosen here meanwhile is newer.
    if (loaded.quiet && quietPrefs.get() === quietBefore) quietPrefs.set(loaded.quiet);
  }
  const look = useEffectEvent(() => prefs ?? load());
  const isOnline = useOnline();
  // biome-ignore lint/correctness/useExhaustiveDependencies: what didn't load may do so with a new connection.
  useEffect(() => void look(), [isOnline]);

  /** `changeNow` is asked once its turn has come. */
  async function save(changeNow: () => NotifyPrefPatch) {
    const account = accountSignal();
    setSaving((count) => count + 1);
    const send = () => {
      const change = changeNow();
      return forAccount((signal) => setPref(change, signal), account);
    };
    await inTurn(send).then(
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
    patch: (change: NotifyPrefPatch) => save(() => change),
    /** They hold on this phone at once, whatever the server says. */
    setQuiet(change: Partial<QuietHours>) {
      quietPrefs.set({ ...quietPrefs.get(), ...change });
      if (quietWaits === accountSignal()) return;
      quietWaits = accountSignal();
      void save(() => {
        quietWaits = undefined;
        return { scope: 'global', quiet: quietToWire(quietPrefs.get()) };
      });
    },
  };
}

import { nonsense } from '@ruvo/client/calls/errors';
import { createTurns } from '@ruvo/client/in-turn';
import type { NotifyPrefPatch } from '@ruvo/protocol/account/notify-prefs';
import { useState } from 'react';
import { notice } from '#/design/overlays/dialog';
import { type QuietHours, quietPrefs } from '#/features/notices/quiet/quiet-hours';
import { useRecord } from '#/features/shared/useRecord';
import { accountSignal } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';
import { sure } from '#/state/connection/sure';
import { isWrittenAt, noteSaved, readWritten, writeAt, writtenAt } from '#/state/records/useWritten';
import { parseNotifyPrefs, quietToWire } from './notify-wire';

/** The server gets each change as it was made, in its order. */
const inTurn = createTurns();
/**
 * Whose quiet hours wait for their turn. Whoever steps through the hours is faster than a server, which only hears where they
 * have come to.
 */
let quietWaits: AbortSignal | undefined;

/** Whatever has come of it, setting it again does no harm. */
const setPref = (change: NotifyPrefPatch, account: AbortSignal) =>
  sure(
    () => ostrel.setNotifyPref(change),
    async () => void (await ostrel.notifyPrefs()),
    { again: true, account },
  );

/** Under which the quiet hours wait that the server hasn't taken yet. */
const QUIET = 'quiet hours';

async function sendQuiet(account: AbortSignal) {
  quietWaits = undefined;
  const quiet = writtenAt<QuietHours>(QUIET) ?? quietPrefs.get();
  const answer = await setPref({ scope: 'global', quiet: quietToWire(quiet) }, account);
  noteSaved(QUIET, quiet);
  return answer;
}

/** What reaches the user, on this phone and elsewhere. Null until the server has told. */
export function useNotifyPrefs() {
  const [saving, setSaving] = useState(0);
  const { data: prefs, setData: setPrefs } = useRecord(
    async () => {
      const account = accountSignal();
      const answer = await inTurn(async () => {
        await readWritten();
        if (isWrittenAt(QUIET)) await sendQuiet(account).catch(() => {});
        return ostrel.notifyPrefs();
      });
      if (!answer) throw nonsense();
      const loaded = parseNotifyPrefs(answer);
      // What was chosen here since is newer.
      const quiet = writtenAt<QuietHours>(QUIET) ?? loaded.quiet;
      if (quiet) quietPrefs.set(quiet);
      return loaded;
    },
    { follows: false },
  );

  async function save(send: (account: AbortSignal) => Promise<unknown>) {
    const account = accountSignal();
    setSaving((count) => count + 1);
    await inTurn(() => send(account)).then(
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
    patch: (change: NotifyPrefPatch) => save((account) => setPref(change, account)),
    /** They hold on this phone at once, whatever the server says. */
    setQuiet(change: Partial<QuietHours>) {
      const before = quietPrefs.get();
      quietPrefs.set({ ...before, ...change });
      writeAt(QUIET, quietPrefs.get(), before);
      if (quietWaits === accountSignal()) return;
      quietWaits = accountSignal();
      void save(sendQuiet);
    },
  };
}

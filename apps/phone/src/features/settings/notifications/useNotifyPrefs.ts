import { nonsense } from '@ruvo/client/calls/errors';
import { createTurns } from '@ruvo/client/in-turn';
import type { NotifyPrefPatch, NotifyPrefs } from '@ruvo/protocol/account/notify-prefs';
import { recordOf } from '@ruvo/protocol/values/json-record';
import { useState } from 'react';
import { notice } from '#/design/overlays/dialog';
import { type QuietHours, quietPrefs } from '#/features/notices/quiet/quiet-hours';
import { makeSure } from '#/features/shared/make-sure';
import { useRecord } from '#/features/shared/useRecord';
import { clock } from '#/platform/clock';
import { accountSignal } from '#/state/account/account-signal';
import { rememberNotifyPrefs } from '#/state/account/muted-here';
import { writtenMessage } from '#/state/connection/friendly';
import { ostrel } from '#/state/connection/ostrel';
import { FRESH_MS, LOST } from '#/state/connection/sure';
import { isSame } from '#/state/records/same';
import {
  forgetWritten,
  isWrittenAt,
  noteSaved,
  readWritten,
  writeAt,
  writtenAt,
  writtenFrom,
} from '#/state/records/useWritten';
import { isSet, parseNotifyPrefs, quietToWire } from './notify-wire';

/** The server gets each change as it was made, in its order. */
const inTurn = createTurns();
/**
 * Whose quiet hours wait for their turn. Whoever steps through the hours is faster than a server, which only hears where they
 * have come to.
 */
let quietWaits: AbortSignal | undefined;

/** What shows more to whoever sees the phone is sent once, and soon after the press or not at all. */
async function setPref(change: NotifyPrefPatch, account: AbortSignal, pressedAt = clock.elapsed()) {
  const showsMore = change.scope === 'global' && change.previews === 'show';
  if (showsMore && clock.elapsed() - pressedAt > FRESH_MS) throw new Error(LOST);
  async function look() {
    const prefs = await ostrel.notifyPrefs();
    return isSet(prefs, change) ? prefs : undefined;
  }
  const again = showsMore ? false : 'soon';
  return makeSure(() => ostrel.setNotifyPref(change), look, { again, pressedAt, account });
}

/** Under which the quiet hours wait that the server hasn't taken yet. */
const QUIET = 'quiet hours';

type Quiet = QuietHours | null;
/** Those that were sent last, until the server has answered: it may have them, also when the app has ended since. */
const SENT = 'sent quiet hours';
const areAlike = (ours: Quiet, found: Quiet) => isSame(ours, found) || (!ours?.enabled && !found?.enabled);

/** Gives what the server has then. Where somebody has chosen others since, those count, and `tellNewer` is called. */
async function sendQuiet(account: AbortSignal, tellNewer: () => void) {
  quietWaits = undefined;
  const chosen = writtenAt<QuietHours>(QUIET) ?? quietPrefs.get();
  const from = writtenFrom<Quiet>(QUIET);
  const answer = await ostrel.notifyPrefs();
  const { quiet } = parseNotifyPrefs(answer);
  const isSaid = recordOf(answer).quiet !== undefined;
  const isOurs = (known: Quiet) => areAlike(known, quiet);
  if (isSaid && from !== undefined && ![from, chosen, writtenAt<Quiet>(SENT) ?? chosen].some(isOurs)) {
    forgetWritten(QUIET);
    forgetWritten(SENT);
    quietPrefs.set(quiet ?? { ...chosen, enabled: false });
    tellNewer();
    return answer;
  }
  writeAt<Quiet>(SENT, chosen, null);
  const saved = await setPref({ scope: 'global', quiet: quietToWire(chosen) }, account);
  noteSaved(QUIET, chosen);
  forgetWritten(SENT);
  return saved;
}

function read(answer: NotifyPrefs) {
  rememberNotifyPrefs(answer);
  return parseNotifyPrefs(answer);
}

/** What reaches the user, on this phone and elsewhere. Null until the server has told. */
export function useNotifyPrefs() {
  const [saving, setSaving] = useState(0);
  const [isQuietNewer, setQuietNewer] = useState(false);
  const tellNewer = () => setQuietNewer(true);
  const { data: prefs, setData: setPrefs } = useRecord(
    async () => {
      const account = accountSignal();
      const answer = await inTurn(async () => {
        await readWritten();
        const load = () => ostrel.notifyPrefs();
        return isWrittenAt(QUIET) ? sendQuiet(account, tellNewer).catch(load) : load();
      });
      if (!answer) throw nonsense();
      const loaded = read(answer);
      // What was chosen here since is newer.
      const quiet = writtenAt<QuietHours>(QUIET) ?? loaded.quiet;
      if (quiet) quietPrefs.set(quiet);
      return loaded;
    },
    { follows: false },
  );

  async function save(send: (account: AbortSignal) => Promise<NotifyPrefs>) {
    const account = accountSignal();
    setSaving((count) => count + 1);
    await inTurn(() => send(account)).then(
      (answer) => setPrefs(read(answer)),
      (error) => {
        if (account.aborted) return;
        const why = writtenMessage(error) ?? 'Could not save. Check your connection and try again.';
        void notice('Notifications', why);
      },
    );
    setSaving((count) => count - 1);
  }

  return {
    prefs,
    isSaving: saving > 0,
    patch(change: NotifyPrefPatch) {
      const pressedAt = clock.elapsed();
      return save((account) => setPref(change, account, pressedAt));
    },
    /** Others were chosen elsewhere, and have replaced those of this phone. */
    isQuietNewer,
    /** They hold on this phone at once, whatever the server says. */
    setQuiet(change: Partial<QuietHours>) {
      const before = quietPrefs.get();
      setQuietNewer(false);
      quietPrefs.set({ ...before, ...change });
      const seen = prefs ? prefs.quiet : before;
      // Whatever was chosen since the server last answered was made from the same.
      writeAt<Quiet>(
        QUIET,
        quietPrefs.get(),
        isWrittenAt(QUIET) ? (writtenFrom<Quiet>(QUIET) ?? null) : seen,
      );
      if (quietWaits === accountSignal()) return;
      quietWaits = accountSignal();
      void save((account) => sendQuiet(account, tellNewer));
    },
  };
}

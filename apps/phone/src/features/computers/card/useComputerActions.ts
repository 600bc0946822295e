/*
 * Gives a computer's card its three actions: stop, remove and rename. Stop and remove ask first
 * and then go through one shared runner, which holds the busy mark and the message and reloads the
 * computers at the end. Work handed to that runner has to return its failure as text, because a
 * throw would skip the steps that clear the busy mark and reload. Rename goes around the runner:
 * it touches neither state, and its errors reach the caller.
 */
import { isRefused } from '@ruvo/client/calls/errors';
import type { Computer } from '@ruvo/client/computers/computer';
import { computerDeviceId } from '@ruvo/client/computers/paired-computers';
import { useState } from 'react';
import { confirm, notice } from '#/design/overlays/dialog';
import { verbatim } from '#/design/text/verbatim';
import { useIsHere } from '#/features/shared/useIsHere';
import { sentences } from '#/i18n/joined';
import { tr, trf } from '#/i18n/lookup';
import { accountSignal } from '#/state/account/account-signal';
import { failureText, writtenMessage } from '#/state/connection/friendly';
import { ostrel } from '#/state/connection/ostrel';
import { sure, UnsureError } from '#/state/connection/sure';
import { refreshComputers } from '#/state/lifecycle/account-loads';
import { removeDevice, renameDevice } from '#/state/lifecycle/device-actions';

const STOPPED = "Stopped. Ruvo can't use this Mac until you turn control back on in the Ruvo AI app on it.";

/** The id under which the account knows it, also while its list of devices can't be read. */
const deviceIdOf = async (computer: Computer) =>
  computerDeviceId(computer, await ostrel.devices().catch(() => null));

/** Stopping and removing a computer. Both ask first, and say on its card what came of it. */
export function useComputerActions(computer: Computer) {
  const { id, name } = computer;
  const [busy, setBusy] = useState<'stop' | 'remove' | null>(null);
  const [message, setMessage] = useState<string | null>(null);

  /** Who has left the card must know as well whether it has stopped. */
  const isHere = useIsHere();

  // The text that `act` returns becomes the card's message, and null leaves the card without one.
  async function run(what: 'stop' | 'remove', act: () => Promise<string | null>) {
    // Taken before the wait, so that the check below concerns the account that began the action,
    // not one that signed in meanwhile.
    const account = accountSignal();
    setBusy(what);
    setMessage(null);
    const outcome = await act();
    setMessage(outcome);
    if (outcome && !isHere.current && !account.aborted) void notice(verbatim(name), verbatim(outcome));
    setBusy(null);
    await refreshComputers();
  }

  async function stopNow(): Promise<string> {
    // Gives true or undefined, never false: a computer that is gone from the list, or isn't marked
    // as stopped, counts as nothing found.
    const isStopped = async () => {
      const now = (await ostrel.computers()).find((known) => known.id === id);
      return now?.computer_status?.stopped ? true : undefined;
    };
    try {
      await sure<unknown>(() => ostrel.emergencyStopNode(id), isStopped, { again: true });
      return tr(STOPPED);
    } catch (error) {
      // The real outcome may still arrive after this method has returned its text. A late success
      // then replaces that text on the card; a late failure is swallowed, since the advice already
      // shown still holds.
      if (error instanceof UnsureError) {
        error.isWanted = true;
        error.outcome.then(
          () => setMessage(tr(STOPPED)),
          () => {},
        );
      }
      // Out of reach, it has to be stopped by hand: that is what its user must know.
      const why = isRefused(error) && writtenMessage(error);
      // A refusal without a written message ends up at the advice too, just like an error that is
      // no refusal.
      return why || tr("Couldn't reach the Mac. Press the stop shortcut on the Mac itself.");
    }
  }

  return {
    busy,
    message,

    async stop() {
      const isSure = await confirm({
        title: verbatim(trf('Stop {name}?', { name })),
        message:
          'Ruvo stops using this Mac right away and every waiting action is declined. You turn it back on from the Mac.',
        action: 'Stop now',
        destructive: true,
      });
      if (isSure) await run('stop', stopNow);
    },

    async remove() {
      const isSure = await confirm({
        title: verbatim(trf('Remove {name}?', { name })),
        message: verbatim(
          sentences(
            tr('It stops at once. Pair it again to use it.'),
            tr('Its Ruvo app may still be signed in: see Devices.'),
          ),
        ),
        action: 'Remove',
        destructive: true,
      });
      if (!isSure) return;
      await run('remove', async () => {
        try {
          // `setMessage` goes along so that the card can show news while the removal is under way.
          // What this function returns overwrites it: null after success, the failure's text
          // otherwise.
          await removeDevice(await deviceIdOf(computer), setMessage);
          return null;
        } catch (error) {
          return failureText(error, "Couldn't remove this computer. Try again.");
        }
      });
    },

    /** Fails by throwing. */
    rename: async (newName: string) => void (await renameDevice(await deviceIdOf(computer), newName)),
  };
}

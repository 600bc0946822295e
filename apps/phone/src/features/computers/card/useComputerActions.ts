import type { Computer } from '@ruvo/client/computers/computer';
import { computerDeviceId } from '@ruvo/client/computers/paired-computers';
import { useState } from 'react';
import { confirm } from '#/design/overlays/dialog';
import { verbatim } from '#/design/text/verbatim';
import { tr, trf } from '#/i18n/lookup';
import { getState } from '#/state/account/account-store';
import { failureText, writtenMessage } from '#/state/connection/friendly';
import { ostrel } from '#/state/connection/ostrel';
import { refreshComputers } from '#/state/lifecycle/account-loads';

const STOPPED = "Stopped. Ruvo can't use this Mac until you turn control back on in the Ruvo AI app on it.";

/** The id under which the account knows it, also while its list of devices can't be read. */
const deviceIdOf = async (computer: Computer) =>
  computerDeviceId(computer, await ostrel.devices().catch(() => null));

/** Stopping and removing a computer. Both ask first, and say on its card what came of it. */
export function useComputerActions(computer: Computer) {
  const { id, name } = computer;
  const [busy, setBusy] = useState<'stop' | 'remove' | null>(null);
  const [message, setMessage] = useState<string | null>(null);

  async function run(what: 'stop' | 'remove', act: () => Promise<string | null>) {
    setBusy(what);
    setMessage(null);
    setMessage(await act());
    setBusy(null);
    await refreshComputers();
  }

  return {
    busy,
    message,

    async stop() {
      const sure = await confirm({
        title: verbatim(trf('Stop {name}?', { name })),
        message:
          'Ruvo stops using this Mac right away and every waiting action is declined. You turn it back on from the Mac.',
        action: 'Stop now',
        destructive: true,
      });
      if (!sure) return;
      await run('stop', () =>
        ostrel.emergencyStopNode(id).then(
          () => tr(STOPPED),
          // Out of reach, it has to be stopped by hand: that is what its user must know.
          (error) =>
            writtenMessage(error) ?? tr("Couldn't reach the Mac. Press the stop shortcut on the Mac itself."),
        ),
      );
      // If it says so itself, only the answer was lost.
      const now = getState().computers?.find((known) => known.id === id);
      if (now?.computer_status?.stopped) setMessage(tr(STOPPED));
    },

    async remove() {
      const sure = await confirm({
        title: verbatim(trf('Remove {name}?', { name })),
        message: 'It stops at once. Pair it again to use it.',
        action: 'Remove',
        destructive: true,
      });
      if (!sure) return;
      await run('remove', async () => {
        try {
          await ostrel.revokeDevice(await deviceIdOf(computer));
          return null;
        } catch (error) {
          return failureText(error, "Couldn't remove this computer. Try again.");
        }
      });
    },

    /** Fails by throwing. */
    async rename(newName: string) {
      await ostrel.renameDevice(await deviceIdOf(computer), newName);
      void refreshComputers();
    },
  };
}

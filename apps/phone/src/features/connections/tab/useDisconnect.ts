/*
 * Asks for confirmation, cuts a service off and loads the connections and engine again. While it
 * runs, busy holds the service's id; after a failure, failed does. The caller's onDone runs only
 * on success, before the reloads.
 */
import { useCallback, useState } from 'react';
import { confirm } from '#/design/overlays/dialog';
import { verbatim } from '#/design/text/verbatim';
import type { ConnectionCard } from '#/features/connections/connection-cards';
import { cutOff } from '#/features/connections/cut-off';
import { trf } from '#/i18n/lookup';
import { serviceName } from '#/i18n/service-name';
import { accountSignal } from '#/state/account/account-signal';
import { refreshConnections, refreshEngine } from '#/state/lifecycle/account-loads';

/** Cuts services off, once the person is sure. */
export function useDisconnect(onDone: (id: string) => void) {
  const [busy, setBusy] = useState<string | null>(null);
  const [failed, setFailed] = useState<string | null>(null);

  // onDone has to be a stable function, or disconnect changes with it and so does every card that
  // gets it.
  const disconnect = useCallback(
    async (card: ConnectionCard) => {
      const { id } = card;
      // Taken before the question, so that it belongs to the account that was asked. Taken
      // afterwards, it could be the next account's signal, and the wrong service would be cut off.
      const account = accountSignal();
      // The question stays on screen when the sign-in ends, and the next account has services of the same name.
      if (!(await isSure(card)) || account.aborted) return;
      setBusy(id);
      setFailed(null);
      // A rejection becomes false, so a failure leads to the message on the card instead of an
      // unhandled error.
      const isDone = await cutOff(id).then(
        () => true,
        () => false,
      );
      if (isDone) {
        onDone(id);
        await refreshConnections();
        await refreshEngine();
      } else {
        setFailed(id);
      }
      // Another disconnect may have started meanwhile. If "a" ends while busy is already "b", then
      // "b" stays.
      setBusy((current) => (current === id ? null : current));
    },
    [onDone],
  );
  return { disconnect, busy, failed };
}

const isSure = (card: ConnectionCard) =>
  confirm({
    title: verbatim(trf('Disconnect {name}?', { name: serviceName(card) })),
    message: card.kind === 'telegram_bot' ? BOT_STAYS : 'Ruvo will lose access until you connect it again.',
    action: 'Disconnect',
    destructive: true,
  });

const BOT_STAYS =
  'Your Ruvo bot stops answering. It stays in your Telegram; you can delete it in @BotFather.';

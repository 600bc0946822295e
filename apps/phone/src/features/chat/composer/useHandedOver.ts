import { useEffect, useEffectEvent, useState } from 'react';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { draftsReady } from '#/state/outbox/drafts';
import { type Prefill, subscribePrefill, takePrefill } from '#/state/outbox/prefill';
import { type ScanDraft, takeScanDraft, useHasScanDraft } from '#/state/scan-draft';

interface Takers {
  onPrefill: (prefill: Prefill) => void;
  onScan: (scan: ScanDraft) => void;
}

/**
 * Takes what other screens hand over to the chat's composer, once its draft is known: it is added to that. Of several screens,
 * the one that can be seen takes it. While a sent message is edited there, only what is scanned becomes a part of it: the rest is
 * for the next one.
 */
export function useHandedOver(chat: string, isEditing: boolean, { onPrefill, onScan }: Takers) {
  const inFront = useScreenFocused();
  const [isRead, setRead] = useState(false);
  useEffect(() => {
    void draftsReady().then(() => setRead(true));
  }, []);
  const canTake = inFront && isRead;

  const take = useEffectEvent(onPrefill);
  useEffect(() => {
    if (!canTake || isEditing) return;
    const takeWaiting = () => takePrefill(chat, take);
    takeWaiting();
    return subscribePrefill(takeWaiting);
  }, [chat, canTake, isEditing]);

  const isScanned = useHasScanDraft();
  const takeScan = useEffectEvent((scan: ScanDraft | null) => scan && onScan(scan));
  useEffect(() => {
    if (canTake && isScanned) takeScan(takeScanDraft());
  }, [canTake, isScanned]);
}

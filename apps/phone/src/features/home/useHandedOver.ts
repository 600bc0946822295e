import { useNavigation } from 'expo-router';
import { useEffect, useEffectEvent } from 'react';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { cleanAsk } from '#/features/chat/ask-links';
import { useParams } from '#/features/shared/useParams';
import { hasPrefill, setPrefill, subscribePrefill } from '#/state/outbox/prefill';
import { useHasScanDraft } from '#/state/scan-draft';

/** Opens the field when a link, the scanner or a voice has something for it. Nothing of that is sent by itself. */
export function useHandedOver(sessionId: string | null, onOpen: () => void) {
  const inFront = useScreenFocused();
  const open = useEffectEvent(onOpen);

  const navigation = useNavigation<{ setParams: (params: { ask?: string }) => void }>();
  const question = cleanAsk(useParams<{ ask?: string }>().ask);
  const take = useEffectEvent((text: string) => {
    // What only begins a question is gone on with.
    setPrefill(sessionId, { text: text.endsWith(':') ? `${text} ` : text, files: [] });
    // The same question may come again. The address doesn't follow before the first picture.
    setTimeout(() => navigation.setParams({ ask: undefined }));
  });
  useEffect(() => {
    if (question) take(question);
  }, [question]);

  const isScanned = useHasScanDraft();
  useEffect(() => {
    if (!inFront) return;
    const look = () => {
      if (isScanned || hasPrefill(sessionId)) open();
    };
    look();
    return subscribePrefill(look);
  }, [inFront, isScanned, sessionId]);
}

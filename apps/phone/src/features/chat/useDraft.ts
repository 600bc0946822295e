import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import {
  adoptDraft,
  draftKey,
  draftsReady,
  sendDraft,
  useDraftText,
  writeDraft,
} from '#/state/outbox/drafts';
import { type Prefill, subscribePrefill, takePrefill } from '#/state/outbox/prefill';

/** What stands in the field of a chat, on every screen that shows it. The phone keeps it until it is stored as a message. */
export function useDraft(sessionId: string | null) {
  const key = draftKey(sessionId);
  const stored = useDraftText(key);
  /** White space alone is no draft, but the beginning of one. */
  const [blank, setBlank] = useState('');
  const [isRead, setRead] = useState(false);
  const keptUnder = useRef(key);
  const inFront = useScreenFocused();
  const text = stored || blank;
  const write = (next: string) => {
    setBlank(next.trim() === '' ? next : '');
    writeDraft(key, next);
  };
  /** Empties the field of a message that `send` brings on its way. */
  const clear = (send: () => Promise<unknown>) => {
    setBlank('');
    void sendDraft(key, send);
  };

  useEffect(() => {
    void draftsReady().then(() => setRead(true));
  }, []);
  // A new chat has its id now, and what was typed meanwhile belongs to it.
  useEffect(() => {
    if (keptUnder.current === draftKey()) adoptDraft(key);
    keptUnder.current = key;
  }, [key]);

  const takeIn = useEffectEvent((prefill: Prefill | null) => {
    if (prefill) write([text, prefill.text].filter(Boolean).join('\n'));
  });
  // What comes in is added to the draft, by the one screen that can be seen.
  const canTake = inFront && isRead;
  useEffect(() => {
    if (!canTake) return;
    const take = () => takeIn(takePrefill(sessionId));
    take();
    return subscribePrefill(take);
  }, [sessionId, canTake]);
  return { text, write, clear };
}

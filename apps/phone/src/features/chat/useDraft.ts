import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { draftKey, readDraft, sendDraft, writeDraft } from '#/state/outbox/drafts';
import { type Prefill, subscribePrefill, takePrefill } from '#/state/outbox/prefill';

/** What stands in the field of a chat. The phone keeps it until it is stored as a message. */
export function useDraft(sessionId: string | null) {
  const key = draftKey(sessionId);
  const [text, setText] = useState('');
  const [readFrom, setReadFrom] = useState('');
  const keptUnder = useRef(key);
  const inFront = useScreenFocused();
  const write = (next: string) => {
    setText(next);
    writeDraft(key, next);
  };
  /** Empties the field of a message that was sent. */
  const clear = (stored: Promise<unknown>) => {
    setText('');
    void sendDraft(key, stored);
  };

  const begin = useEffectEvent((stored: string) => {
    if (text === '') setText(stored);
    setReadFrom(key);
  });
  const takeIn = useEffectEvent((prefill: Prefill | null) => {
    if (prefill) write([text, prefill.text].filter(Boolean).join('\n'));
  });
  /** A new chat has its id now, and what was typed meanwhile belongs to it. */
  const moveAlong = useEffectEvent(() => {
    if (keptUnder.current !== key && text !== '') {
      writeDraft(keptUnder.current, '');
      writeDraft(key, text);
    }
    keptUnder.current = key;
  });

  useEffect(() => {
    moveAlong();
    void readDraft(key).then((stored) => begin(stored));
  }, [key]);
  // What comes in is added to the draft. Two screens may show the same chat, and only one of them can be seen.
  const canTake = inFront && readFrom === key;
  useEffect(() => {
    if (!canTake) return;
    const take = () => takeIn(takePrefill(sessionId));
    take();
    return subscribePrefill(take);
  }, [sessionId, canTake]);
  return { text, write, clear };
}

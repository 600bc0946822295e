import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { draftKey, readDraft, sendDraft, writeDraft } from '#/state/drafts';
import { subscribePrefill, takePrefill } from '#/state/prefill';

/** What stands in the field of a chat. The phone keeps it until it is stored as a message. */
export function useDraft(sessionId: string | null) {
  const key = draftKey(sessionId);
  const [text, setText] = useState('');
  const keptUnder = useRef(key);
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
  });
  const takeIn = useEffectEvent(() => {
    const prefill = takePrefill(sessionId);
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
    takeIn();
    return subscribePrefill(() => takeIn());
  }, [key]);
  return { text, write, clear };
}

import { useEffect } from 'react';
import { useRefusedEdits } from '#/features/time/unsaved-edits';
import { reopen, useOpenEvent } from './open-event';

/** Brings back the form of an event that the server has refused, once nothing else is open. */
export function useReopening(isInFront: boolean) {
  const refused = useRefusedEdits().find((edit) => edit.kind === 'event');
  const isClosed = useOpenEvent(({ target }) => target === null);
  const isFree = isInFront && isClosed;
  useEffect(() => {
    if (isFree && refused) void reopen(refused);
  }, [isFree, refused]);
}

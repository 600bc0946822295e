import { useEffect } from 'react';
import { isFailedMove } from '#/features/calendar/move-event';
import { useRefusedEdits } from '#/features/time/unsaved-edits';
import { reopen, useOpenEvent } from './open-event';

/** Brings back the form of an event that the server has refused, once nothing else is open. */
export function useReopening(isInFront: boolean) {
  const refused = useRefusedEdits().find((edit) => edit.kind === 'event' && !isFailedMove(edit));
  const { target } = useOpenEvent();
  const isFree = isInFront && target === null;
  useEffect(() => {
    if (isFree && refused) void reopen(refused);
  }, [isFree, refused]);
}

import { useEffect } from 'react';
import { useOnline } from '#/state/connection/online';
import { useGivenBack } from '#/state/records/kept-changes';
import { useWrittenKeys } from '#/state/records/useWritten';
import { FORMS, reopen, reopenForm, useOpenEvent } from './open-event';

/** Brings back the form of an event that couldn't be saved, or that was open when the app ended, once nothing else is. */
export function useReopening(isInFront: boolean) {
  const refused = useGivenBack().find(({ of }) => of === 'events');
  const written = useWrittenKeys(FORMS);
  const isClosed = useOpenEvent(({ target }) => target === null);
  const isFree = isInFront && isClosed;
  const isOnline = useOnline();
  // biome-ignore lint/correctness/useExhaustiveDependencies: with the connection, it may be known what has become of an event.
  useEffect(() => {
    if (!isFree) return;
    if (written.length > 0) void reopenForm(written);
    else if (refused) void reopen(refused);
  }, [isFree, written, refused, isOnline]);
}

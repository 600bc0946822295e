import { connectLineText } from '@ruvo/protocol/connections/connect-line';
import { useEffect, useEffectEvent } from 'react';
import { useHeld } from '#/design/status/useHeld';
import type { ConnectionCard } from '#/features/connections/connection-cards';
import type { ConnectEntry } from '#/features/live-cards/thread/connect-thread';
import { useLive } from '#/features/live-cards/thread/live-context';
import { clock } from '#/platform/clock';
import { useStore } from '#/state/account/account-store';
import { askProgress } from './ask-progress';
import { setConnectMark, useConnectMarks } from './connect-marks';

/** The chat may be open on another device, too: the one on which the service was connected goes on, and the rest hear of it. */
const OTHERS_FIRST_MS = 4000;

/** Follows a service that a chat has asked for, and lets the chat go on once it is there. */
export function useAskProgress(entry: ConnectEntry, service: ConnectionCard | null, isBegunHere: boolean) {
  const { ask, key } = entry;
  const { streaming, send } = useLive();
  const marks = useConnectMarks(key);
  const changedAt = useStore(({ connectionChangedAt }) => connectionChangedAt.get(ask.id)) ?? null;
  const busy = streaming || !send;
  const { hasChanged, isDone, next } = askProgress({
    entry,
    service,
    marks,
    changedAt,
    busy,
    now: clock.now(),
  });

  useEffect(() => {
    if (marks && hasChanged) setConnectMark(key, 'sawOff');
  }, [marks, hasChanged, key]);

  const goOn = () => {
    if (!send || !setConnectMark(key, 'continued')) return;
    send(connectLineText({ id: ask.id, name: service?.name || ask.name, account: service?.account }));
  };
  const goesOn = useHeld(next === 'send', isBegunHere ? 0 : OTHERS_FIRST_MS);
  const goOnNow = useEffectEvent(goOn);
  useEffect(() => {
    if (goesOn) goOnNow();
  }, [goesOn]);

  return {
    isDone,
    /** Null where the chat goes on by itself, or not at all. */
    goOn: next === 'offer' ? goOn : null,
    /** It has gone on, and the assistant answers. */
    isAnswered: Boolean(marks?.continued && streaming),
  };
}

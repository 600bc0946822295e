import { deviceMarks } from '@ruvo/client/transcript/turn-views';
import type { Turn } from '@ruvo/client/transcript/turns';
import { useMemo } from 'react';
import type { MessageOrigin } from '#/features/thread/message/UserBubble';
import { ostrel } from '#/state/connection/ostrel';
import { deviceLabel } from './device-label';
import { useDeviceDirectory } from './useDeviceDirectory';

/** By turn: the device that a message came from, where that is worth saying. It stays the same while an answer grows. */
export function useMessageOrigins(turns: Turn[]): ReadonlyMap<string, MessageOrigin> {
  const marks = deviceMarks(turns, ostrel.deviceId);
  const senders = turns.flatMap(({ id, fromDevice }) => (marks.has(id) ? [[id, fromDevice]] : []));
  const sent = JSON.stringify(senders);
  const devices = useDeviceDirectory(senders.flatMap(([, device]) => device ?? []));
  return useMemo(() => {
    const labels = (JSON.parse(sent) as [string, string][]).map(
      ([id, device]) => [id, deviceLabel(device, ostrel.deviceId, devices)] as const,
    );
    return new Map(labels.flatMap(([id, label]) => (label ? [[id, label]] : [])));
  }, [sent, devices]);
}

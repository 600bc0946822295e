/*
 * Keeps the list of a chat's background processes current by polling while its screen is focused.
 */
import type { BackgroundProcess } from '@ruvo/client/chats/sessions-domain';
import { useEffect, useState } from 'react';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { pollProcesses } from './poll-processes';

/** What the assistant has started for the chat and left running. */
export function useProcesses(sessionId: string | null): BackgroundProcess[] {
  const [processes, setProcesses] = useState<BackgroundProcess[]>([]);
  const isInFront = useScreenFocused();
  useEffect(() => {
    // Without a session or focus nothing is asked, and the list keeps its last value.
    if (sessionId && isInFront) return pollProcesses(sessionId, setProcesses);
  }, [sessionId, isInFront]);
  return processes;
}

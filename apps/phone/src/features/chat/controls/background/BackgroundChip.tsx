/*
 * Polls a chat's background processes while its screen is focused, and gives them to
 * BackgroundList.
 */
import type { BackgroundProcess } from '@ruvo/client/chats/sessions-domain';
import { useEffect, useState } from 'react';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { BackgroundList } from './BackgroundList';
import { pollProcesses } from './poll-processes';

/** What the assistant has started for the chat and left running. */
export function BackgroundChip({ sessionId }: { sessionId: string | null }) {
  const [processes, setProcesses] = useState<BackgroundProcess[]>([]);
  const isInFront = useScreenFocused();
  useEffect(() => {
    // What pollProcesses returns is the effect's cleanup, so the polling ends when the chat
    // changes or the screen loses focus. The last list stays meanwhile.
    if (sessionId && isInFront) return pollProcesses(sessionId, setProcesses);
  }, [sessionId, isInFront]);
  return <BackgroundList processes={processes} />;
}

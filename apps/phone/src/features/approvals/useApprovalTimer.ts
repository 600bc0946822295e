import { useEffect, useMemo } from 'react';
import { useStore } from 'zustand';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { clock } from '#/platform/clock';
import { inForeground } from '#/platform/foreground';
import { ostrel } from '#/state/connection/ostrel';
import { AnswerCountdown } from './answer-countdown';

const WORLD = { client: ostrel, clock, inForeground };

/**
 * A question's countdown, which the server holds while the question is on screen, also when an answer is on its way: a no that
 * gets stuck must not become a yes.
 */
export function useApprovalTimer(sessionId: string, requestId: string) {
  const countdown = useMemo(() => new AnswerCountdown(WORLD, sessionId, requestId), [sessionId, requestId]);
  const isRunning = sessionId !== '' && requestId !== '';
  const isSeen = useScreenFocused() && isRunning;
  useEffect(() => (isSeen ? countdown.follow() : undefined), [countdown, isSeen]);
  const { view, waiting } = useStore(countdown.state);
  return { view: isRunning ? view : null, waiting, turnOff: countdown.waitForMe };
}

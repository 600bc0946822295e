/*
 * Follows a sign-in by code until it is connected, expired or refused, and keeps that result in a
 * phase store. One callback does the asking: it returns true to stop, which happens when the phase
 * has left "waiting" or the host's signal has aborted. The host is told to finish only after
 * "Connected" has been on show for a moment.
 */
import type { StartOf } from '@ruvo/protocol/connections/connect-replies';
import { createStore } from 'zustand/vanilla';
import { clock } from '#/platform/clock';
import { closeWebPage } from '#/platform/web-page';
import { ostrel } from '#/state/connection/ostrel';
import { askAgain } from './ask-again';
import type { FlowHost } from './flow-host';

const ASK_MS = 2500;
/** How long "Connected" shows before it gives way to the card that says so, too. */
export const CONNECTED_MS = 900;

/** The person enters a code on a page of the service. */
export function deviceCodeFlow(start: StartOf<'device_code'>, host: FlowHost) {
  const { card, signal, finish } = host;
  const expiresAt = clock.elapsed() + start.expiresIn * 1000;
  const phase = createStore<'waiting' | 'connected' | 'expired' | 'refused'>(() => 'waiting');

  void askAgain(ASK_MS, signal, async () => {
    // Checked before the call, so a code that has run out costs no further request.
    if (clock.elapsed() >= expiresAt) {
      phase.setState('expired', true);
      return true;
    }
    const { state, error } = await ostrel.pollConnection(card.id, start.flowId);
    if (signal.aborted) return true;
    if (state === 'connected') {
      phase.setState('connected', true);
      void closeWebPage().catch(() => {});
      clock.after(CONNECTED_MS, () => signal.aborted || finish());
    } else if (state === 'not_connected' && error) {
      // Without an error, "not_connected" changes nothing: the phase stays "waiting" and the
      // asking goes on.
      phase.setState('refused', true);
    }
    return phase.getState() !== 'waiting';
  });

  return { kind: start.kind, host, start, phase };
}

export type DeviceCodeFlow = ReturnType<typeof deviceCodeFlow>;

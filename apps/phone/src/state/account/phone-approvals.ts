// The assistant can use tools on this phone. This file holds the calls that wait for the user's answer, and the slot
// through which the realtime connection reaches the tools.

import { clock } from '#/platform/clock';
import { createSlot } from '#/state/registries';
import { getState, setState } from './account-store';

export interface PhoneApprovalRequest {
  callId: string;
  tool: string;
  /** How far the tool reaches, such as "outward". */
  tier: string;
  summary: string;
  preview: string;
  args: Record<string, unknown>;
  /** The user confirms it by fingerprint or face. */
  biometric: boolean;
  /** Epoch milliseconds; unanswered by then, it is declined. */
  deadline: number;
}

export interface PhoneApproval extends PhoneApprovalRequest {
  resolve: (allowed: boolean) => void;
}

interface PhoneTools {
  /** Receives every message that the server sends to this phone's tools. */
  handle(message: unknown): unknown;
  /** The message that offers the tools to the server. */
  registration(deviceId: string): unknown;
}

/** Filled by the feature that has the tools. While it is empty, the phone offers none. */
export const phoneTools = createSlot<PhoneTools>();

/** Settles with the user's answer, or false at the deadline or the end of the account. */
export function askPhoneApproval(request: PhoneApprovalRequest): Promise<boolean> {
  return new Promise((settle) => {
    const resolve = (allowed: boolean) => {
      cancel();
      setState(({ phoneApprovals }) => ({
        phoneApprovals: phoneApprovals.filter(({ callId }) => callId !== request.callId),
      }));
      settle(allowed);
    };
    const cancel = clock.after(Math.max(0, request.deadline - clock.now()), () => resolve(false));
    setState(({ phoneApprovals }) => ({ phoneApprovals: [...phoneApprovals, { ...request, resolve }] }));
  });
}

export function declinePhoneApprovals() {
  for (const { resolve } of getState().phoneApprovals) resolve(false);
}

/*
 * Checks what the chip says for a state, and how a choice is laid over it.
 */
import type { ApprovalModeState } from '@ruvo/client/chats/chat-runs';
import { expect, test } from 'vitest';
import { chipLabel, withMode } from './approval-state';

/**
 * The chat's own mode wins; without one, the account's is in effect.
 */
const state = (mode: string, sessionMode: string | null = null) =>
  ({ mode, sessionMode, effective: sessionMode ?? mode }) as ApprovalModeState;

test.each([
  [state('manual'), 'Ask'],
  [state('smart'), 'Smart'],
  [state('smart', 'auto'), 'Auto · this chat'],
  [state('never'), 'Auto'],
  [state('always'), 'Ask every time'],
])('%j reads "%s"', (shown, label) => {
  expect(chipLabel(shown)).toBe(label);
});

// No choice gives back the same object, hence toBe. Null is a choice: it turns the effective mode
// from "auto" back to "smart".
test('a choice shows at once, and null follows the default', () => {
  const before = state('smart', 'auto');
  expect(withMode(before)).toBe(before);
  expect(withMode(before, 'manual')).toEqual(state('smart', 'manual'));
  expect(withMode(before, null)).toEqual(state('smart'));
});

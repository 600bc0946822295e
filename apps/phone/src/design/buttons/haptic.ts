// Haptic feedback: six kinds, and one switch for them all. Nothing waits for it, and nothing fails when it does.
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { type HapticKind, playHaptic } from '#/platform/haptics';
import { HAPTICS_KEY } from '#/platform/haptics-key';
import { keyValueStore } from '#/platform/key-value-store';

export function createHaptics(trigger: (kind: HapticKind) => unknown) {
  let on = true;
  const fire = (kind: HapticKind) => async () => {
    try {
      if (on) await trigger(kind);
    } catch {
      // The phone can't, and nobody needs to know.
    }
  };
  return {
    setEnabled: (next: boolean) => {
      on = next;
    },
    isEnabled: () => on,
    tap: fire('select'),
    send: fire('light'),
    commit: fire('medium'),
    success: fire('success'),
    warn: fire('warning'),
    error: fire('error'),
  };
}

export const haptics = createHaptics(playHaptic);

export const { tap } = haptics;

/** For screens. The design system's own controls play a tap at every press already. */
export const haptic = {
  tap,
  send: haptics.send,
  commit: haptics.commit,
  success: haptics.success,
  warn: haptics.warn,
  error: haptics.error,
};

export const parseEnabled = (stored: string | null | undefined) => stored !== '0' && stored !== 'false';

const preference = createStore(() => ({ on: true }));
preference.subscribe(({ on }) => haptics.setEnabled(on));

let chosen = false;

/** Called once, at the start. */
export async function loadHapticsChoice() {
  const stored = await keyValueStore.get(HAPTICS_KEY).catch(() => null);
  // A choice made before the stored one arrived is the newer one.
  if (!chosen) preference.setState({ on: parseEnabled(stored) });
}

export function setHapticsEnabled(on: boolean) {
  chosen = true;
  preference.setState({ on });
  keyValueStore.set(HAPTICS_KEY, on ? '1' : '0').catch(() => {});
  if (on) haptics.tap();
}

export const useHapticsEnabled = () => [useStore(preference).on, setHapticsEnabled] as const;

/** The feedback for a payment's new status. None when its status is seen for the first time. */
export function paymentFeedback(previous: string | undefined, next: string): 'success' | 'warn' | undefined {
  if (!previous || previous === next) return undefined;
  if (next === 'succeeded') return 'success';
  if (next === 'declined' || next === 'failed') return 'warn';
  return undefined;
}

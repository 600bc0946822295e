// What steps show of features that come later. Each of these shows nothing until its feature puts its own in its place,
// which it does before the first screen draws: so the hooks among them can be called like any others.

import type { ToolStep } from '@ruvo/client/transcript/turns';
import type { ComponentType } from 'react';

type PushResult = { ok: true } | { ok: false; reason: 'unavailable' | 'denied' | 'failed'; message: string };

interface StepSlots {
  TimeCards: ComponentType<{ calls: ToolStep[] }>;
  IntegrationCards: ComponentType<{ calls: ToolStep[] }>;

  pushSupported: () => boolean;
  /** Whether the person has turned push notifications on. */
  usePushPref: () => boolean;
  enablePush: () => Promise<PushResult>;
}

const Nothing = () => null;

export const stepSlots: StepSlots = {
  TimeCards: Nothing,
  IntegrationCards: Nothing,

  pushSupported: () => false,
  usePushPref: () => false,
  enablePush: async () => ({ ok: false, reason: 'unavailable', message: '' }),
};

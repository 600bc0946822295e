// What steps show of features that come later. Each of these shows nothing until its feature puts its own in its place,
// which it does before the first screen draws: so the hooks among them can be called like any others.

import type { BrowserStepFrame } from '@ruvo/client/transcript/browser-steps';
import type { ToolStep } from '@ruvo/client/transcript/turns';
import type { FileLink } from '@ruvo/protocol/files/public-links';
import type { ComponentType } from 'react';

export interface ImageSource {
  uri: string;
  headers?: Record<string, string>;
}

type PushResult = { ok: true } | { ok: false; reason: 'unavailable' | 'denied' | 'failed'; message: string };

interface StepSlots {
  useFileMeta: (fileId: string | null) => { info: { name: string } | null };
  /** Null until it can be loaded. */
  useFileImage: (fileId: string | null, thumb?: boolean) => ImageSource | null;
  /** The frames with the stored screenshots that could be had. */
  useResolvedShots: (frames: BrowserStepFrame[], live: boolean) => BrowserStepFrame[];
  PublicLinkRow: ComponentType<{ link: FileLink }>;
  ImageViewer: ComponentType<{ src: ImageSource | null; onClose: () => void }>;

  TimeCards: ComponentType<{ calls: ToolStep[] }>;
  IntegrationCards: ComponentType<{ calls: ToolStep[] }>;

  pushSupported: () => boolean;
  /** Whether the person has turned push notifications on. */
  usePushPref: () => boolean;
  enablePush: () => Promise<PushResult>;
}

const Nothing = () => null;
const NO_META = { info: null };

export const stepSlots: StepSlots = {
  useFileMeta: () => NO_META,
  useFileImage: () => null,
  useResolvedShots: (frames) => frames,
  PublicLinkRow: Nothing,
  ImageViewer: Nothing,

  TimeCards: Nothing,
  IntegrationCards: Nothing,

  pushSupported: () => false,
  usePushPref: () => false,
  enablePush: async () => ({ ok: false, reason: 'unavailable', message: '' }),
};

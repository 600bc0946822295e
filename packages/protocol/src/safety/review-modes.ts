// How much the assistant asks before it acts.

import { z } from 'zod';
import { MODES, normalizeReviewMode } from './mode-order';

export const ReviewMode = z.preprocess(normalizeReviewMode, z.enum(MODES));
export type ReviewMode = z.infer<typeof ReviewMode>;

interface ReviewModeInfo {
  value: ReviewMode;
  label: string;
  short: string;
  description: string;
}

const MANUAL: ReviewModeInfo = {
  value: 'manual',
  label: 'Ask every time',
  short: 'Ask every time',
  description:
    'Ruvo asks you before it runs any command or file action that looks risky (deleting, overwriting, installing, changing system settings). Reading and searching just happen.',
};

export const REVIEW_MODES: readonly ReviewModeInfo[] = [
  MANUAL,
  {
    value: 'smart',
    label: 'Smart — ask only for risky actions',
    short: 'Smart',
    description:
      'An AI safety reviewer checks each flagged command first: clearly safe ones go ahead on their own, and Ruvo asks you only for the genuinely risky ones.',
  },
  {
    value: 'auto',
    label: "Auto — don't ask",
    short: 'Auto',
    description:
      'Ruvo works without asking you, risky actions included (deleting, sending as you, passwords…). Choose Smart to be asked before risky actions.',
  },
];

/** The texts of a mode, which may have its old name. An unknown mode gets the texts of "Ask every time". */
export const reviewModeInfo = (mode: unknown): ReviewModeInfo =>
  REVIEW_MODES.find((info) => info.value === normalizeReviewMode(mode)) ?? MANUAL;

/** What the assistant never does, whatever the review mode. */
export const APPROVAL_FLOORS = [
  "Reading Ruvo's own protected secrets (its sign-in tokens and sessions)",
  'Operating the Ruvo AI app itself or changing its permissions',
  'Changing the firewall or security settings of your Ruvo computer',
] as const;

export const FLOORS_NOTE =
  'In Auto, Ruvo goes ahead without asking, including deleting, sending as you, uploading, passwords and protected apps. Whatever you allow, Ruvo never pays or buys without your approval on your own device (Face ID, fingerprint or passkey), and never reads its own protected secrets or operates the Ruvo AI app itself.';

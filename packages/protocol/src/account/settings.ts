// The account settings. They live on the server; clients change single fields of them.

import { z } from 'zod';
import { AutoAllow, DEFAULT_AUTO_ALLOW } from '../approvals/auto-allow';
import { CodingTool } from '../computers/coding-engine';
import { DEFAULT_ROUTE_ORDER, RouteOrder } from '../payments/payment-routes';
import { ReviewMode } from '../safety/review-modes';
import { isValidTimezone } from '../time/time-zone';
import { DateTime } from '../values/fields';
import { INTERESTS } from './interests';
import { DEFAULT_NOTIFY_PREFS, NotifyPrefs } from './notify-prefs';

/** How large the context of a chat may grow, in tokens, before it is summarized. */
export const COMPACTION_LIMIT_MIN = 100_000;
export const COMPACTION_LIMIT_MAX = 800_000;
export const DEFAULT_COMPACTION_LIMIT = 250_000;
export const COMPACTION_LIMIT_PRESETS = [150_000, 250_000, 400_000, 500_000, 750_000] as const;

export const InterestSchema = z.enum(INTERESTS);

export const Onboarding = z.object({
  /** When the user finished it. */
  seenAt: DateTime.nullable(),
  interests: z.array(InterestSchema).max(INTERESTS.length),
});
export type Onboarding = z.infer<typeof Onboarding>;

const NOT_ONBOARDED: Onboarding = { seenAt: null, interests: [] };

export const Settings = z.object({
  /** The engine to code with while both coding tools are connected. */
  codingDefaultEngine: CodingTool.nullable(),
  bestOfTwo: z.boolean(),
  /** Until then the user's instance doesn't sleep when idle. */
  keepAwakeUntil: DateTime.nullable(),
  reviewMode: ReviewMode,
  /** Both caps count whole units of `currency`, such as dollars. */
  spendCapPerTxn: z.number().min(0),
  spendCapMonthly: z.number().min(0),
  currency: z.string().length(3),
  paymentRoutes: RouteOrder,
  autoAllow: AutoAllow,
  timeZone: z.string().max(64).refine(isValidTimezone, 'unknown time zone').nullable(),
  onboarding: Onboarding.default(NOT_ONBOARDED),
  notify: NotifyPrefs.default(DEFAULT_NOTIFY_PREFS),
  compactionLimit: z
    .int()
    .min(COMPACTION_LIMIT_MIN)
    .max(COMPACTION_LIMIT_MAX)
    .default(DEFAULT_COMPACTION_LIMIT),
});
export type Settings = z.infer<typeof Settings>;

export const DEFAULT_SETTINGS: Settings = {
  codingDefaultEngine: null,
  bestOfTwo: false,
  keepAwakeUntil: null,
  reviewMode: 'auto',
  spendCapPerTxn: 100,
  spendCapMonthly: 500,
  currency: 'CAD',
  paymentRoutes: [...DEFAULT_ROUTE_ORDER],
  autoAllow: DEFAULT_AUTO_ALLOW,
  timeZone: null,
  onboarding: NOT_ONBOARDED,
  notify: DEFAULT_NOTIFY_PREFS,
  compactionLimit: DEFAULT_COMPACTION_LIMIT,
};

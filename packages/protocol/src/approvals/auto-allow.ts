// The record that allows Auto mode to act without asking.

import { z } from 'zod';
import { ALWAYS_ASK_ACTIONS, AUTO_ACTIONS, type AutoAction, alwaysAsks } from './auto-actions';

export const AutoAllow = z.object({
  /** Allows every action that isn't always asked about. */
  all: z.boolean(),
  actions: z.object({
    quit_close: z.boolean(),
    submit_forms: z.boolean(),
    install: z.boolean(),
    destructive: z.boolean(),
    send_as_you: z.boolean(),
    uploads: z.boolean(),
    payments: z.boolean(),
    passwords: z.boolean(),
    protected_apps: z.boolean(),
  } satisfies Record<AutoAction, z.ZodBoolean>),
  v: z.int().optional(),
});
export type AutoAllow = z.infer<typeof AutoAllow>;

export const AUTO_ALLOW_VERSION = 2;

export const DEFAULT_AUTO_ALLOW: AutoAllow = {
  all: true,
  actions: {
    quit_close: true,
    submit_forms: true,
    install: true,
    destructive: true,
    send_as_you: true,
    uploads: true,
    payments: false,
    passwords: true,
    protected_apps: true,
  },
  v: AUTO_ALLOW_VERSION,
};

export const autoAllowed = (autoAllow: AutoAllow, action: AutoAction) =>
  !alwaysAsks(action) && (autoAllow.all || autoAllow.actions[action] === true);

/** Turns off what must always ask. Returns the same record when there is nothing to turn off. */
export function normalizeAutoAllow(autoAllow: AutoAllow): AutoAllow {
  if (!ALWAYS_ASK_ACTIONS.some((action) => autoAllow.actions[action])) return autoAllow;
  const asked = Object.fromEntries(ALWAYS_ASK_ACTIONS.map((action) => [action, false]));
  return { ...autoAllow, actions: { ...autoAllow.actions, ...asked } };
}

export const autoAllowList = (autoAllow: AutoAllow) =>
  AUTO_ACTIONS.filter((action) => autoAllowed(autoAllow, action));

/** Whether a change allows more than before: another action, or every future one. */
export const loosensAutoAllow = (before: AutoAllow, after: AutoAllow) =>
  (after.all && !before.all) || autoAllowList(after).some((action) => !autoAllowed(before, action));

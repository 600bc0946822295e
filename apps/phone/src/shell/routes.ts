// Who may open which screen, and how it comes in. The tabs' own screens follow their group.

import type { NativeStackNavigationOptions } from 'expo-router';

/**
 * The keys are file paths below the app folder without `.tsx`, and routes.test.ts holds them to
 * that. An empty object leaves a screen with the stack's own defaults.
 */
export type Routes = Record<string, NativeStackNavigationOptions>;

const FROM_BELOW: NativeStackNavigationOptions = {
  presentation: 'fullScreenModal',
  animation: 'slide_from_bottom',
};

/**
 * Several routes share this object. A screen that differs spreads it and adds its own, as
 * 'learn/capture/[token]' does to turn the closing gesture off.
 */
const FADING_IN: NativeStackNavigationOptions = { presentation: 'fullScreenModal', animation: 'fade' };

/** Signed out, these don't exist: their links end on the first of the others. */
export const ACCOUNT_ROUTES: Routes = {
  '(tabs)': { animation: 'fade' },
  'session/[id]': {},
  'calendar-settings': {},
  'computers/index': {},
  'computers/pair': FADING_IN,
  'automations/index': {},
  'automations/[id]': {},
  places: {},
  activity: {},
  'settings/[section]': {},
  'payments/history': {},
  'payments/methods': {},
  'w/[id]': {},
  'knows/index': {},
  'knows/memory/[...path]': {},
  'knows/skills/[...path]': {},
  'shopify/index': {},
  'shopify/[id]': {},
  'shopify/agents': {},
  'shopify/connect': {},
  'shopify/history': {},
  'shopify/launcher': {},
  'learn/quiz/[id]': FROM_BELOW,
  'learn/review': FROM_BELOW,
  'learn/grade/[id]': FROM_BELOW,
  'learn/assignment/[id]': {},
  'learn/class/[id]': {},
  'learn/join': {},
  'learn/submit/[id]': {},
  'learn/scan': FADING_IN,
  'learn/capture/[token]': { ...FADING_IN, gestureEnabled: false },
  'c/[token]': { animation: 'none' },
  'learn/school': {},
  'learn/notes/[id]': FROM_BELOW,
  'learn/plan/[id]': FROM_BELOW,
  'learn/set/[id]': FROM_BELOW,
  scan: FROM_BELOW,
  creating: { animation: 'fade', gestureEnabled: false },
};

/**
 * The order counts: 'sign-in' stands first, so a link to an account's screen ends there for
 * somebody signed out.
 */
export const OPEN_ROUTES: Routes = {
  'sign-in': { animation: 'fade' },
  'auth/callback': { animation: 'fade' },
};

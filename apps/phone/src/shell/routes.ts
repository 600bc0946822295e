// Who may open which screen, and how it comes in. The tabs' own screens follow their group.

import type { NativeStackNavigationOptions } from 'expo-router';

export type Routes = Record<string, NativeStackNavigationOptions>;

/** Signed out, these don't exist: their links end on the first of the others. */
export const ACCOUNT_ROUTES: Routes = {
  '(tabs)': { animation: 'fade' },
  'session/[id]': {},
  'calendar-settings': {},
  'computers/index': {},
  'computers/pair': { presentation: 'fullScreenModal', animation: 'fade' },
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
  scan: { presentation: 'fullScreenModal', animation: 'slide_from_bottom' },
  creating: { animation: 'fade', gestureEnabled: false },
};

export const OPEN_ROUTES: Routes = {
  'sign-in': { animation: 'fade' },
  'auth/callback': { animation: 'fade' },
};

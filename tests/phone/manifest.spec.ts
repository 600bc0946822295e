import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from '@playwright/test';
import { root } from '../../scripts/lib/setup.mjs';
import { bin, bundlerEnv, capture } from '../../scripts/lib/tasks.mjs';

interface Named {
  $: Record<string, string>;
}

/**
 * What an Android phone would be told of the app, and an iPhone; `linked` are the packages with native code in
 * it.
 */
async function nativeBuild() {
  const options = { cwd: join(root, 'apps/phone'), env: bundlerEnv() };
  const { output } = await capture(bin('expo'), ['config', '--type', 'introspect', '--json'], options);
  const { locales, _internal } = JSON.parse(output);
  const { modResults, autolinkedModules } = _internal;
  const { manifest } = modResults.android.manifest;
  return {
    linked: autolinkedModules as string[],
    permissions: manifest['uses-permission'] as Named[],
    application: manifest.application[0].$ as Record<string, string>,
    activity: manifest.application[0].activity[0].$ as Record<string, string>,
    filters: manifest.application[0].activity[0]['intent-filter'] as { data?: Named[] }[],
    infoPlist: modResults.ios.infoPlist as Record<string, unknown>,
    /** Where its texts stand, by language. */
    locales: locales as Record<string, string>,
  };
}

/** The manifests of libraries join that of the app. */
function permissionsOf(library: string): string[] {
  const path = join(root, 'node_modules', library, 'android/src/main/AndroidManifest.xml');
  const manifest = existsSync(path) ? readFileSync(path, 'utf8') : '';
  return [...manifest.matchAll(/<uses-permission\s+android:name="([^"]+)"/g)].map(([, name = '']) => name);
}

test('the app asks for the permissions that its features need, in its own words', async () => {
  const { linked, permissions, infoPlist } = await nativeBuild();
  const isBlocked = (name: string) =>
    permissions.some(({ $ }) => $['android:name'] === name && $['tools:node'] === 'remove');
  const asked = [...permissions.map(({ $ }) => $['android:name'] ?? ''), ...linked.flatMap(permissionsOf)];
  const names = asked
    .filter((name) => !isBlocked(name))
    .map((name) => name.replace('android.permission.', ''));
  expect([...new Set(names)].sort()).toEqual([
    // Where its user is, for the assistant
    'ACCESS_COARSE_LOCATION',
    'ACCESS_FINE_LOCATION',
    // Whether there is a connection
    'ACCESS_NETWORK_STATE',
    'ACCESS_WIFI_STATE',
    // Photos, pages and QR codes
    'CAMERA',
    // Servers
    'INTERNET',
    // Notifications
    'POST_NOTIFICATIONS',
    // Events and people, for the assistant
    'READ_CALENDAR',
    'READ_CONTACTS',
    'RECEIVE_BOOT_COMPLETED',
    // Dictation
    'RECORD_AUDIO',
    // Reminders of events
    'SCHEDULE_EXACT_ALARM',
    // Approvals
    'USE_BIOMETRIC',
    // Reminders of events
    'USE_EXACT_ALARM',
    'USE_FINGERPRINT',
    // Haptics
    'VIBRATE',
    // Events that its user allows
    'WRITE_CALENDAR',
    // Taking photos, up to Android 9
    'WRITE_EXTERNAL_STORAGE',
  ]);
  const purposes = Object.entries(infoPlist).filter(([name]) => name.endsWith('UsageDescription'));
  expect(purposes.filter(([, text]) => String(text).includes('$(PRODUCT_NAME)'))).toEqual([]);
});

test('Android hands nothing of the app on, to a backup, another phone or another app', async () => {
  const { application, activity, linked } = await nativeBuild();
  // Nor does it show secrets among the last apps.
  expect(linked).toContain('switcher');
  expect(application['android:allowBackup']).toBe('false');
  expect(application['android:dataExtractionRules']).toBe('@xml/stays_here');
  // Another app could otherwise join its task, and show itself in its place.
  expect(activity['android:taskAffinity']).toBe('');
});

test('links to a chat or an organization in the browser open it in the app', async () => {
  const { filters } = await nativeBuild();
  const links = filters.flatMap(({ data = [] }) => data.map(({ $ }) => $));
  const page = { 'android:scheme': 'https', 'android:host': 'ruvo.ai' };
  expect(links).toContainEqual({ ...page, 'android:path': '/app' });
  expect(links).toContainEqual({ ...page, 'android:pathPrefix': '/app/work/' });
});

test('an iPhone speaks the languages of the app, and asks for permissions in each', async () => {
  const { infoPlist, locales } = await nativeBuild();
  const purposes = Object.keys(infoPlist).filter((name) => name.endsWith('UsageDescription'));
  const spoken = readdirSync(join(root, 'apps/phone/src/i18n/languages')).map((name) =>
    name.replace('.ts', ''),
  );
  const apples = new Map([
    ['pt-BR', 'pt'],
    ['zh-CN', 'zh-Hans'],
    ['zh-TW', 'zh-Hant'],
  ]);
  expect(Object.keys(locales).sort()).toEqual(spoken.map((code) => apples.get(code) ?? code).sort());
  expect(infoPlist.CFBundleLocalizations).toEqual(['en', ...Object.keys(locales)]);
  for (const path of Object.values(locales)) {
    const { ios } = JSON.parse(readFileSync(join(root, 'apps/phone', path), 'utf8'));
    expect(Object.keys(ios).sort()).toEqual(purposes.sort());
  }
});

import { existsSync, readFileSync } from 'node:fs';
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
  const { modResults, autolinkedModules } = JSON.parse(output)._internal;
  const { manifest } = modResults.android.manifest;
  return {
    linked: autolinkedModules as string[],
    permissions: manifest['uses-permission'] as Named[],
    filters: manifest.application[0].activity[0]['intent-filter'] as { data?: Named[] }[],
    infoPlist: modResults.ios.infoPlist as Record<string, unknown>,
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
  ]);
  const purposes = Object.entries(infoPlist).filter(([name]) => name.endsWith('UsageDescription'));
  expect(purposes.filter(([, text]) => String(text).includes('$(PRODUCT_NAME)'))).toEqual([]);
});

test('links to a chat or an organization in the browser open it in the app', async () => {
  const { filters } = await nativeBuild();
  const links = filters.flatMap(({ data = [] }) => data.map(({ $ }) => $));
  const page = { 'android:scheme': 'https', 'android:host': 'ruvo.ai' };
  expect(links).toContainEqual({ ...page, 'android:path': '/app' });
  expect(links).toContainEqual({ ...page, 'android:pathPrefix': '/app/work/' });
});

// Devices that are browsers: which there are, and which of them a newer one has replaced.

import type { Platform } from '../account/device';

/** What a browser device reports as its `os`. */
export const BROWSER_OSES = ['chrome', 'edge', 'brave', 'arc', 'chromium', 'safari', 'firefox'] as const;
export const CHROMIUM_OSES = ['chrome', 'edge', 'brave', 'arc', 'chromium'] as const;

type MaybeOs = string | null | undefined;

const isOneOf = (oses: readonly string[], os: MaybeOs) => oses.includes((os ?? '').toLowerCase());

export const isBrowserOs = (os: MaybeOs) => isOneOf(BROWSER_OSES, os);
export const isChromiumOs = (os: MaybeOs) => isOneOf(CHROMIUM_OSES, os);

export interface DeviceRow {
  id: string;
  name: string;
  platform: Platform;
  os?: string | null;
  revokedAt?: string | number | Date | null;
  createdAt: string | number | Date;
}

/** The name without the number that tells namesakes apart: "Chrome on Mac 2" is "chrome on mac". */
export const deviceBaseName = (name: string) =>
  name
    .trim()
    .replace(/\s\d{1,3}$/, '')
    .trim()
    .toLowerCase();

/**
 * Maps each replaced browser device to its newest namesake. Only devices for which `test` answers exactly false
 * count as replaced.
 */
export function replacedBy(
  devices: readonly DeviceRow[],
  test: (id: string) => boolean | null | undefined,
): Map<string, string> {
  const browsers = devices
    .filter((device) => device.platform === 'browser' && !device.revokedAt)
    .map(({ id, name, os, createdAt }) => ({
      id,
      kind: JSON.stringify([os ?? null, deviceBaseName(name)]),
      createdAt: new Date(createdAt).getTime() || 0,
    }));

  const newest = new Map<string, (typeof browsers)[number]>();
  for (const browser of browsers) {
    const known = newest.get(browser.kind);
    if (!known || browser.createdAt > known.createdAt) newest.set(browser.kind, browser);
  }

  const replaced = new Map<string, string>();
  for (const browser of browsers) {
    const successor = newest.get(browser.kind);
    if (successor && successor.createdAt > browser.createdAt && test(browser.id) === false) {
      replaced.set(browser.id, successor.id);
    }
  }
  return replaced;
}

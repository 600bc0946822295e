/*
 * Sorts a computer into one of four platforms and picks the words shown for it. A stated platform
 * wins; the system's name is read only without one, and a name that fits no pattern ends as
 * "other".
 */
import type { Computer } from './computer';

type Machine = Pick<Computer, 'os' | 'platform'>;
export type Platform = 'mac' | 'windows' | 'linux' | 'other';

/**
 * "Darwin" ends in "win", so the patterns are tied to the start of the name.
 */
const PLATFORMS: [RegExp, Platform][] = [
  [/^(mac|darwin)/i, 'mac'],
  [/^win/i, 'windows'],
  [/^linux/i, 'linux'],
];

export function platformOf({ platform, os }: Machine): Platform {
  if (platform) return platform === 'macos' ? 'mac' : platform;
  return PLATFORMS.find(([system]) => system.test(os ?? ''))?.[1] ?? 'other';
}

export const isMac = ({ os }: Pick<Computer, 'os'>) => /^(mac|darwin)/i.test(os ?? '');

const COMPUTERS = { mac: 'Mac', windows: 'Windows PC', linux: 'Linux computer', other: 'computer' };
const SYSTEMS = { mac: 'macOS', windows: 'Windows', linux: 'Linux', other: 'this system' };

/** The word for such a computer: "Windows PC". */
export const platformName = (machine: Machine) => COMPUTERS[platformOf(machine)];

export const systemName = (machine: Machine) => SYSTEMS[platformOf(machine)];

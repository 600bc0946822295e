/*
 * Checks which control state, detail code and sentence a computer's record leads to, and how
 * versions are compared. The cases start from one Mac that is online and fully set up, and spread
 * a few changes over it, so each row shows what those changes alone bring about. Rows with several
 * obstacles at once pin down which one is reported first.
 */
import { expect, test } from 'vitest';
import type { Computer, ComputerStatus } from './computer';
import {
  canEmergencyStop,
  controlState,
  desktopAppOutdated,
  hasControl,
  versionBefore,
} from './control-state';

const ready: ComputerStatus = {
  installed: true,
  ready: true,
  permissions: { accessibility: true, screen_recording: true },
  apps: 2,
  approval: true,
};
const mac: Computer = { id: 'm', name: 'Studio', os: 'macOS 14', online: true, computer_status: ready };
/**
 * Merges one level deep: a `permissions` passed here replaces the whole object of `ready`.
 */
const status = (changes: ComputerStatus): Partial<Computer> => ({
  computer_status: { ...ready, ...changes },
});
const denied = { accessibility: false, screen_recording: false };

// Columns are the title, the changes to `mac`, the code and the finer detail code. The first row
// is offline and stopped at once, and offline has to win; the stopped Mac also lacks permissions,
// and stopped has to win.
test.each<[string, Partial<Computer>, string, string?]>([
  ['away', { online: false, ...status({ stopped: true }) }, 'offline', 'offline'],
  ['a Windows PC', { os: 'Windows 11' }, 'files_only', 'files_only'],
  ['a Windows PC that can', { os: 'Windows 11', computer_control_supported: true }, 'ready', 'ready_asks'],
  ['a Mac without a status', { computer_status: undefined }, 'online', 'online'],
  ['a stopped Mac', status({ stopped: true, permissions: denied }), 'stopped', 'stopped'],
  [
    'a Mac without the app',
    { ...status({ installed: false }), version: '0.3.0' },
    'files_only',
    'files_only_app',
  ],
  [
    'a Mac with an old app',
    { ...status({ installed: false }), version: 'v0.2.9' },
    'not_set_up',
    'not_set_up',
  ],
  ['a Mac that refuses', status({ permissions: denied }), 'needs_permission', 'needs_permission'],
  ['a Mac without apps', status({ apps: 0 }), 'no_apps', 'no_apps'],
  ['a Mac that trusts', status({ approval: false }), 'ready', 'ready_auto'],
])('%s', (_, changes, code, detailCode) =>
  expect(controlState({ ...mac, ...changes })).toMatchObject({ code, detailCode }),
);

test('the sentences name the computer and what it lacks', () => {
  expect(controlState({ ...mac, os: 'Windows 11' }).detail).toBe(
    'This Windows PC can run files and commands; screen control is not available on Windows yet.',
  );
  expect(controlState({ ...mac, ...status({ permissions: denied }) }).detail).toBe(
    'macOS still needs: Accessibility and Screen Recording. Open Ruvo AI > Computer on the Mac.',
  );
});

test('versions are compared as numbers', () => {
  // As text "10" would sort before "9"; as numbers the second part decides, 10 against 9.
  expect(versionBefore('0.10.0', '0.9.1')).toBe(false);
  expect(versionBefore('v0.2.9-beta', '0.3.0')).toBe(true);
  // Two parts are no version, so the answer is null and not false.
  expect(versionBefore('0.3', '0.3.0')).toBeNull();
  expect(desktopAppOutdated({ ...mac, version: 'dev' })).toBe(false);
});

test('only a Mac that is there and not stopped can be stopped', () => {
  expect(
    [{}, { online: false }, status({ stopped: true }), { computer_status: undefined }].map((changes) =>
      canEmergencyStop({ ...mac, ...changes }),
    ),
  ).toEqual([true, false, false, false]);
  // The system's name outweighs a contradicting `platform`.
  expect(hasControl({ ...mac, os: 'Windows', platform: 'macos' })).toBe(false);
  expect(hasControl({ ...mac, os: 'DARWIN 23' })).toBe(true);
});

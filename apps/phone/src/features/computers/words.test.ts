/*
 * Pins the wording for computers: presence labels, missing permissions, and where the assistant
 * runs and why. Expected texts are spelled out whole, so changing a phrase in the helpers means
 * changing it here. Placements and devices are partial objects with just the members that a case
 * turns on.
 */
import type { Computer } from '@ruvo/client/computers/computer';
import { controlState } from '@ruvo/client/computers/control-state';
import { expect, test } from 'vitest';
import { controlDetail, presenceLabel } from './computer-words';
import { placementName, placementReason, runnerWhyText, runsOnEmptyText } from './placement-words';

/**
 * A fixed instant in milliseconds, so that no row depends on the real clock.
 */
const NOW = 1_900_000_000_000;

// `lastSeen` may come in seconds or in milliseconds: the second row is 59 seconds before `NOW`,
// the third 3,600,000 ms, one hour. A time 5 seconds ahead still reads "just now", and text that
// is no time leaves plain "Offline".
test.each([
  [{ online: true, working: true, lastSeen: 1 }, 'Working'],
  [{ online: false, lastSeen: NOW / 1000 - 59 }, 'Offline · last seen just now'],
  [{ online: false, lastSeen: NOW - 3_600_000 }, 'Offline · last seen 1 h ago'],
  [{ online: false, lastSeen: NOW + 5000 }, 'Offline · last seen just now'],
  [{ online: false, lastSeen: 'some day' }, 'Offline'],
  [{ online: false }, 'Offline'],
])('%j is called %s', (presence, label) => expect(presenceLabel(presence, NOW)).toBe(label));

const missing = (permissions: object): Computer => ({
  id: 'a',
  name: 'Studio',
  os: 'macos',
  online: true,
  computer_status: { installed: true, permissions },
});

test('what a Mac still has to grant is named', () => {
  const both = missing({ accessibility: false, screen_recording: false });
  expect(controlDetail(controlState(both))).toContain('needs: Accessibility and Screen Recording. Open');
  expect(controlDetail(controlState(missing({ accessibility: false })))).toContain(
    'needs: Accessibility. Open',
  );
});

test('the assistant says where it runs, and why there', () => {
  const why = [
    { primary: { kind: 'cloud', name: 'x' }, reason: 'no_eligible' },
    { primary: { kind: 'node', name: 'Studio' }, reason: 'on_ac' },
    { primary: { kind: 'node' }, reason: 'constructor' },
    { primary: { kind: 'node' }, reason: 'best', handoff: {} },
  ].map((placement) => `${placementName(placement)}: ${placementReason(placement)}`);
  // "constructor" is a name that plain objects inherit, so it must end as an unknown reason and
  // not find a function. A handoff outranks the reason "best".
  expect(why).toEqual([
    'Cloud: none of your computers can run it right now',
    'Studio: it is plugged in',
    'a computer: chosen automatically',
    'a computer: moving to a better computer',
  ]);
  expect([runsOnEmptyText(0, 0), runsOnEmptyText(2, 0), runsOnEmptyText(2, 1)]).toEqual([
    'Ruvo runs in the cloud. Connect a computer to run it there.',
    'Ruvo runs in the cloud while your computers are offline.',
    null,
  ]);
});

test('a computer tells why the assistant isn’t there only while that is in the cloud', () => {
  const devices = [
    { id: 'a', role: 'ineligible', reason: 'no_facts' },
    { id: 'b', role: 'ineligible', reason: 'revoked' },
    { id: 'c', role: 'candidate', reason: 'thermal' },
  ];
  const cloud = { primary: { kind: 'cloud' }, devices };
  // Just "a" gets a text: "b" is ineligible too, but revoked, "c" is a candidate, and "d" isn't
  // listed.
  expect(['a', 'b', 'c', 'd'].map((id) => runnerWhyText(cloud, id, true))).toEqual([
    "Can't run Ruvo: it needs the Ruvo AI app.",
    null,
    null,
    null,
  ]);
  expect(runnerWhyText(cloud, 'a', false)).toBeNull();
  expect(runnerWhyText({ primary: { kind: 'node' }, devices }, 'a', true)).toBeNull();
});

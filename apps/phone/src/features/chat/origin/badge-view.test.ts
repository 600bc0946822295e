/*
 * Checks badgeView from a table of chats. Each view is flattened into one string, with the place
 * left of a bar and the run right of it, so that a case can state in a single line what would be
 * drawn. The spoken sentence is compared apart from that.
 */
import type { SessionRow } from '@ruvo/client/chats/session-rows';
import { expect, test } from 'vitest';
import { type BadgeInput, badgeView } from './badge-view';

/**
 * The cast lets a case pass what the type wouldn't take, such as an origin of the kind "boat".
 */
const chat = (run_state: string, origin?: object) =>
  ({ id: 'chat', title: null, run_state, origin }) as SessionRow;
const CLOUD = { kind: 'cloud', deviceId: null, name: 'Ruvo cloud', os: null };
/**
 * It doesn't say whether it is online. The case "a computer that is there" expects the dot to be
 * on even so, since only an explicit false turns it off.
 */
const STUDIO = { kind: 'node', deviceId: 'studio', name: 'Studio', os: 'linux' };

// The columns are the case's name, the input, what is drawn and what is spoken. Cases without a
// view leave out the last, which then equals the undefined of a missing view.
test.each<[string, BadgeInput, string | null, string?]>([
  ['no origin and no run', { session: chat('idle') }, null],
  ['an unknown kind of origin', { session: chat('idle', { kind: 'boat' }) }, null],
  [
    'a run in the cloud',
    { session: chat('running', CLOUD) },
    'cloud-outline Ruvo cloud | running',
    'Runs on Ruvo cloud, Running now',
  ],
  [
    'a computer that is away and asks',
    { session: chat('waiting_for_approval', { ...STUDIO, online: false }) },
    'desktop-outline Studio (off) | waiting',
    'Runs on Studio (offline), Needs approval',
  ],
  [
    'a computer that is there',
    { session: chat('idle', STUDIO) },
    'desktop-outline Studio (on) |',
    'Runs on Studio',
  ],
  [
    'a removed computer',
    { session: chat('idle', STUDIO), removed: true },
    'desktop-outline Studio (removed) |',
    'Ran on Studio, which was removed from your devices',
  ],
  [
    'steps on another computer than its own',
    { session: chat('idle', CLOUD), usedNode: 'Attic', removed: true },
    'laptop-outline Attic |',
    'Runs on Attic',
  ],
  ['nothing but the run', { session: chat('running', STUDIO), liveOnly: true }, '| running', 'Running now'],
  ['not even that', { session: chat('completed', STUDIO), liveOnly: true }, null],
])('%s', (_, input, shown, spoken) => {
  const view = badgeView(input);
  const { place, run = '' } = view ?? {};
  const dot = place?.online === undefined ? '' : place.online ? ' (on)' : ' (off)';
  expect(view && `${place ? `${place.icon} ${place.name}${dot} ` : ''}| ${run}`.trim()).toBe(shown);
  expect(view?.spoken).toBe(spoken);
});

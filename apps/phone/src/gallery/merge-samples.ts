// Merges that ask much of whoever solves them.

import type { CardSpec, DiffHunk, NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import { sampleCard } from './live-card-samples';

/**
 * Without as const the style would widen to string and no longer fit the styles that a card action
 * allows.
 */
const APPLY = { id: 'apply', label: 'Apply', style: 'primary' } as const;

/**
 * Sets type and id itself, which is why the node parameter leaves them out. The rest goes in last
 * and can therefore replace anything before it, even the actions; the solved merge uses it to add
 * done and keeps APPLY.
 */
const mergeCard = (title: string, node: Omit<NodeOf<'diff'>, 'type' | 'id'>, rest: Partial<CardSpec> = {}) =>
  sampleCard({
    title,
    glyph: 'github',
    body: [{ type: 'diff', id: 'merge', ...node }],
    actions: [APPLY],
    ...rest,
  });

const DEPARTURES: DiffHunk = {
  id: 'departures',
  before: ['export function nextDeparture(trains: Train[], now: Date) {'],
  ours: [
    '  const upcoming = trains.filter((train) => train.leaves > now && !train.cancelled && train.hasFreeBerths());',
    '',
    '  return upcoming.sort((a, b) => a.leaves.getTime() - b.leaves.getTime())[0] ?? null;',
  ],
  theirs: ['  return trains.find((train) => train.leaves > now);'],
  after: ['}', ''],
};

/**
 * Each name becomes both the id of a hunk and a part of its constant, so names must not repeat.
 * ['DOGS', 1, 1.5] turns into MOST_DOGS = 1 against MOST_DOGS = 1.5.
 */
const LIMITS: [name: string, ours: number, theirs: number][] = [
  ['BERTHS', 4, 6],
  ['BICYCLES', 2, 8],
  ['DOGS', 1, 1.5],
  ['SUITCASES', 2, 3],
  ['TOO_MANY_CUPS_OF_TEA_FOR_ONE_NIGHT', 4, 40],
  ['WINDOWS', 1, 2],
  ['STOPS', 4, 5],
];

/**
 * Three hunks written out and seven from LIMITS make the ten of the title. One has an empty side,
 * and one has a long address without a space, where the repeated part alone takes 90 characters.
 */
const TEN: DiffHunk[] = [
  DEPARTURES,
  {
    id: 'gone',
    ours: [],
    theirs: ["import { delay } from './delay';"],
    before: ["import { Train } from './train';"],
  },
  {
    id: 'address',
    ours: [`const TIMETABLE = 'https://trains.example/${'timetable/'.repeat(9)}';`],
    theirs: ["const TIMETABLE = 'https://trains.example';"],
    choice: 'theirs',
  },
  ...LIMITS.map(([name, ours, theirs]) => ({
    id: name,
    ours: [`export const MOST_${name} = ${ours};`],
    theirs: [`export const MOST_${name} = ${theirs};`],
  })),
];

export const MERGES = {
  ten: mergeCard('Ten conflicts', {
    file: 'apps/timetable/src/departures/next-departure.ts',
    ours_label: 'main',
    theirs_label: 'night-trains',
    hunks: TEN,
  }),
  arabic: mergeCard('ملف بالعربية', {
    file: 'رحلات/هامبورغ/قائمة.md',
    hunks: [
      {
        id: 'a',
        before: ['# ما سنأخذه معنا', ''],
        ours: ['- سدادات أذن، فالقطار يتوقف أربع مرات في الليل', '- جواز السفر'],
        theirs: ['- بطانية', '- Earplugs (two pairs)', '- 2 كتب'],
        after: ['- كتاب'],
      },
      { id: 'b', ours: ['المغادرة 21:45.'], theirs: ['المغادرة 22:00.'], choice: 'both' },
    ],
  }),
  solved: mergeCard(
    'Solved before',
    { file: 'packing-list.md', resolved: true, hunks: [{ id: 'a', ours: ['Tea'], theirs: ['Coffee'] }] },
    { done: true },
  ),
};

/**
 * COMMITS refers to these by position, so a new branch goes at the end; inserting one earlier
 * would move commits to other branches.
 */
const BRANCHES = ['main', 'night-trains', 'fix/berths-that-were-sold-twice', 'docs'];

/** Branch, parents and message of each commit; the last two aren't merged yet. */
const COMMITS: [branch: number, parents: number[], message: string][] = [
  [0, [], 'Begin the timetable'],
  [0, [0], 'Read departures'],
  [1, [1], 'Add berths'],
  [2, [1], 'Never sell a berth twice, whatever two passengers press at once'],
  [1, [2], 'Count bicycles'],
  [0, [1, 3], 'Merge fix/berths'],
  [3, [5], 'Tell how to book'],
  [1, [4, 5], 'Take up main'],
  [0, [5, 7], 'Merge night-trains'],
  [0, [8, 6], 'Merge docs'],
];

/**
 * Index 0 gives 'a1b2c3d' and 1 gives 'b1d2f41'. From index 6 on the sum has eight digits, and the
 * slice drops the last: 10273e55 becomes '10273e5'. It must keep to one parameter, because
 * parents.map also passes a position.
 */
const shaOf = (index: number) => (0xa1b2c3d + index * 0x1020304).toString(16).slice(0, 7);

/**
 * Parents are positions in COMMITS and go through the same shaOf as the ids, so the two match.
 * Each parent stands above its child.
 */
export const HISTORY = sampleCard({
  title: 'Four branches',
  glyph: 'github',
  body: [
    {
      type: 'commit_graph',
      branches: BRANCHES.map((name) => ({ name })),
      commits: COMMITS.map(([branch, parents, message], index) => ({
        id: shaOf(index),
        branch,
        message,
        parents: parents.map(shaOf),
        pending: index >= COMMITS.length - 2,
      })),
    },
  ],
});

// Two branches that changed the same lines. Whoever asked settles that in the card, and presses one button.

import type { CardCommit, CardSpec, NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import type { FoldedCard } from '@ruvo/protocol/live-cards/folded-card';
import { isPlainRecord, recordOf } from '@ruvo/protocol/values/json-record';
import type { Reply } from '../reply';
import { changeCard, showCard } from './draw-card';
import type { Scene } from './scene';

/**
 * The pending merge has to stay last: `answerMerge` cuts off the last commit and puts the finished
 * one in its place.
 */
const COMMITS: CardCommit[] = [
  { id: '4f0c1d2', branch: 0, message: 'Begin the packing list' },
  { id: '9a3be07', branch: 1, message: 'Pack for the night train', parents: ['4f0c1d2'] },
  { id: 'c51d8e4', branch: 0, message: 'Leave earlier', parents: ['4f0c1d2'] },
  { id: 'merge', branch: 0, message: 'Merge night-train', parents: ['c51d8e4', '9a3be07'], pending: true },
];

/**
 * Spread over the pending commit, so the id and the pending flag change while branch, message and
 * parents stay as they were.
 */
const MERGED = { id: 'e7d20b6', pending: false };

/**
 * The id of this node is the key under which `answerMerge` looks for the picks, and the number of
 * hunks is the total it counts against. A hunk added here therefore has to be settled too before
 * the merge goes through.
 */
const LIST: NodeOf<'diff'> = {
  type: 'diff',
  id: 'list',
  file: 'trips/hamburg/packing-list.md',
  ours_label: 'main',
  theirs_label: 'night-train',
  hunks: [
    {
      id: 'departure',
      before: ['# Hamburg', ''],
      ours: ['Leave home at 21:45.'],
      theirs: ['Leave home at 22:00, the train waits until 22:40 and has a bar.'],
    },
    {
      id: 'bed',
      before: ['', '## To pack', ''],
      ours: ['- Earplugs'],
      theirs: ['- Earplugs', '- A blanket'],
      after: ['- A book'],
    },
    { id: 'breakfast', ours: ['- Breakfast for one'], theirs: ['- Breakfast for two'] },
  ],
};

const MERGE: CardSpec = {
  schema: 'ruvo-ui/1',
  title: 'Merge night-train into main',
  glyph: 'github',
  state: 'Conflicts',
  tone: 'warning',
  summary: 'A merge with three conflicts.',
  body: [
    LIST,
    {
      type: 'commit_graph',
      id: 'history',
      branches: [{ name: 'main' }, { name: 'night-train' }],
      commits: COMMITS,
    },
  ],
  actions: [
    { id: 'leave', label: 'Not now', style: 'secondary' },
    { id: 'merge', label: 'Merge', style: 'primary' },
  ],
};

/**
 * Leaves the card open when it ends. The merge itself happens in `answerMerge`, which gets the
 * card and its values.
 */
export const mergeCard: Scene = {
  cue: 'merge the branches',
  shows: 'a card with three conflicts to settle, and the history that leads there',
  play: async (ruvo) => {
    await ruvo.say('Both branches changed the packing list.');
    await showCard(ruvo, MERGE);
    await ruvo.say('Tell me what to keep, and I merge them.');
  },
};

/** Merges once all conflicts are settled. */
export async function answerMerge(ruvo: Reply, card: FoldedCard, values: Record<string, unknown>) {
  const picks = Object.entries(recordOf(values[LIST.id]));
  // Each pick becomes a change to the hunk with that id. A plain record is set as it is, and
  // anything else, such as a string, is wrapped as the hunk's `choice`.
  const settled = picks.map(([id, pick]) => ({ id, set: isPlainRecord(pick) ? pick : { choice: pick } }));
  // With three hunks and two picks, 3 − 2 = 1 is still open.
  const open = LIST.hunks.length - picks.length;
  if (open > 0) {
    // What was picked so far goes into the card even though the merge has to wait.
    await changeCard(ruvo, card, settled);
    return ruvo.say(`Conflicts that are still open: **${open}**.`);
  }
  // The last picks go in together with the end state. The history keeps its first three commits
  // and gets the fourth again with the id `e7d20b6`, no longer pending. `$card` addresses the card
  // itself and not a node in its body.
  await changeCard(ruvo, card, [
    ...settled,
    { id: LIST.id, set: { resolved: true } },
    { id: 'history', set: { commits: [...COMMITS.slice(0, -1), { ...COMMITS.at(-1), ...MERGED }] } },
    { id: '$card', set: { done: true, state: 'Merged', tone: 'success' } },
  ]);
  await ruvo.say('Merged. The packing list is one again.');
}

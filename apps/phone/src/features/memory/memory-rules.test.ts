/*
 * Checks the rules for paths, trees, unsaved texts, the marks of a fact and the name of an export.
 * The tests of unsaved texts write with writeAt, run a move and read back with writtenAt, so they
 * work through shared records and depend on their keys. The others hand in small lists or trees
 * and compare what comes back.
 */
import '#/state/testing/mock-phone';
import type { MemoryFact } from '@ruvo/protocol/memory/memory-records';
import type { SkillNode } from '@ruvo/protocol/memory/skill-records';
import { expect, test } from 'vitest';
import { forgetWritten, writeAt, writtenAt } from '#/state/records/useWritten';
import { exportFileName } from './export-name';
import { factMarks } from './fact-words';
import { cleanPath, matchPaths, memoryRoute, moveTargets, pathFromParam, placeOf } from './paths';
import { bringInstructions } from './skills/written-instructions';
import { allPaths, filterTree, findNode, movedTo } from './tree';
import { bringTexts, factKey, moveTexts, newFactKey, summaryKey } from './written-texts';

const PATHS = ['people', 'people/dana', 'people/dana/kids', 'work'];

test('a typed place becomes a path', () => {
  // Case and outer spaces go, a run of spaces within a name becomes one hyphen, and empty parts
  // are dropped, so slashes alone leave an empty path.
  expect(cleanPath(' Work / My  Projects/ ')).toBe('work/my-projects');
  expect(cleanPath(' // ')).toBe('');
  expect(matchPaths(PATHS, ' DANA ')).toEqual(['people/dana', 'people/dana/kids']);
});

test('unsaved texts move with the topic above theirs', () => {
  writeAt(summaryKey('people/dana'), 'My sister', '');
  // This path only begins with the same letters as "people". A move must match whole parts of a
  // path, so the text stays.
  writeAt(newFactKey('peoples'), 'There are many.', '');
  moveTexts('people', 'family');
  expect(writtenAt(summaryKey('family/dana'))).toBe('My sister');
  expect(writtenAt(newFactKey('peoples'))).toBe('There are many.');
});

test('texts about a topic that has moved while the app was gone are found where it is now', () => {
  // Lee's topic is now in the first place. The other two are no longer among the paths handed to
  // bringTexts, so texts there have lost their topic.
  const [here, gone, renamed] = ['friends/lee', 'people/lee', 'people/boss'];
  for (const key of [summaryKey(gone), factKey(gone, 'Lee: likes tea')]) writeAt(key, 'Tall', '');
  // The same last name, but work/lee is still among the paths, so its text must stay.
  writeAt(newFactKey('work/lee'), 'Another Lee', '');
  // The name differs here. What ties this text to Lee is the summary it was begun from, the same
  // as the topic has now.
  writeAt(summaryKey(renamed), 'My boss', 'Leads the team');
  // Neither the name nor the summary it was begun from fits Lee, so it must stay.
  writeAt(summaryKey('people/ada'), 'My aunt', '');
  const topic = { path: here, name: 'Lee', summary: 'Leads the team', count: 0, children: [] };
  bringTexts(topic, [here, 'work/lee']);
  const kept = [summaryKey(here), factKey(here, 'Lee: likes tea'), newFactKey('work/lee')].map(writtenAt);
  // Two texts that arrive at the same summary are joined with an empty line between them, so
  // neither is lost.
  expect(kept).toEqual(['Tall\n\nMy boss', 'Tall', 'Another Lee']);
  expect(writtenAt(summaryKey('people/ada'))).toBe('My aunt');
});

test.each([
  ['', ''],
  ['Sum up', 'Changed since'],
])('instructions find their skill where it is now, and no other one', async (from, body) => {
  // The old place is gone from the tree, and home/bills has the same last name. The second case
  // shows that this is enough even when the skill's body is no longer what the text was begun
  // from.
  writeAt('skill money/bills', 'Add them up', from);
  const tree: SkillNode[] = ['travel/plan', 'home/bills'].map((path) => ({ path, name: '', kind: 'leaf' }));
  for (const skill of tree) await bringInstructions({ ...skill, body }, tree);
  expect(tree.map(({ path }) => writtenAt(`skill ${path}`))).toEqual([undefined, 'Add them up']);
  // Both cases end with a text under this key, so it is cleared for the next one.
  forgetWritten('skill home/bills');
});

test('a name with a percent sign leads to its own topic', () => {
  expect(memoryRoute('work/100% mine')).toBe('/knows/memory/work/100%25%20mine');
  expect(pathFromParam(['work', '100% mine'])).toBe('work/100% mine');
  // The parts come in decoded already. Decoding them again would turn "%41" into "A" and lead to
  // another topic.
  expect(pathFromParam(['work', '%41'])).toBe('work/%41');
});

test.each([
  ['fact', ['people', 'people/dana/kids', 'work']],
  ['node', ['work/dana']],
  ['merge', ['work']],
] as const)('a %s may move to %j', (kind, targets) => {
  // A fact may go to any path but its own. A node is offered its full new path, so people, where
  // it already is, and its own child drop out and work becomes work/dana. A merge leaves out the
  // topic itself, its parent and its child.
  expect(moveTargets(PATHS, 'people/dana', kind)).toEqual(targets);
});

test('a topic moves into one that is there, and never onto it', () => {
  const placed = ['people', 'work', 'home', 'people/dana/kids'].map((to) =>
    placeOf(PATHS, 'school/kids', to),
  );
  // As home isn't among the paths, it is the new path itself. The last target already ends in
  // "kids" and doesn't get a second one.
  expect(placed).toEqual(['people/kids', 'work/kids', 'home', 'people/dana/kids']);
});

interface Node {
  path: string;
  children?: Node[];
}
/**
 * friends/lee stands under people on purpose: a search must walk the children and can't rely on a
 * path beginning with its parent's.
 */
const TREE: Node[] = [
  { path: 'people', children: [{ path: 'people/dana' }, { path: 'friends/lee' }] },
  { path: 'work' },
];

test('a node is found wherever it stands', () => {
  expect(allPaths(TREE)).toEqual(['people', 'people/dana', 'friends/lee', 'work']);
  expect(findNode(TREE, 'people/dana')?.path).toBe('people/dana');
  expect(findNode(TREE, 'friends/lee')?.path).toBe('friends/lee');
  expect(findNode(TREE, 'people/nobody')).toBeNull();
  expect(findNode(TREE, '')).toBeNull();
  // A parent that doesn't match stays for the sake of a child that does.
  expect(allPaths(filterTree(TREE, ({ path }) => path.endsWith('lee')))).toEqual(['people', 'friends/lee']);
});

const topic = (path: string, count: number, ...children: Node[]) => ({ path, count, children });
const DANA = topic('people/dana', 3);
const LEE = { ...topic('people/lee', 2), summary: 'Leads the team' };
/**
 * A topic's count takes in its children's: 3 for Dana and 2 for Lee make 5.
 */
const BEFORE = [topic('people', 5, DANA, LEE), topic('home', 1)];

// Dana is followed by her name and her 3 facts, Lee under a new name by his summary and his 2
// facts. Neither half of Dana's marks is enough alone: people/ada has 3 facts but another name,
// and work/dana has the name but 9 facts. In the last case Dana hasn't left her place, so the new
// topic with 3 facts is no move.
test.each([
  [DANA, 'family/dana', [topic('people', 2, LEE), topic('family', 3, topic('family/dana', 3))]],
  [LEE, 'people/boss', [topic('people', 5, DANA, { ...LEE, path: 'people/boss' })]],
  // Merged, deleted, or another one: also one with as many facts.
  [DANA, undefined, [topic('people', 2, LEE), topic('home', 4)]],
  [DANA, undefined, [topic('people', 5, LEE, topic('people/ada', 3))]],
  [DANA, undefined, [topic('people', 2, LEE), topic('work', 9, topic('work/dana', 9))]],
  [DANA, undefined, [...BEFORE, topic('friends', 3)]],
])('%j is followed to %j, where another device has moved it', ({ path }, to, now) => {
  expect(movedTo<Node>(BEFORE, now, path)).toBe(to);
});

test.each<[Partial<MemoryFact>, string | null, boolean]>([
  [{ tier: 'short', until: '2026-01-05' }, 'Temporary · was for 2026-01-05', true],
  [{ tier: 'short', until: '2026-01-06' }, 'Temporary · until 2026-01-06', false],
  [{ tier: 'short' }, 'Temporary', false],
  [{ expired: true }, null, false],
])('%j is marked %j', (fact, temporary, past) => {
  // Today is handed in, so the cases on either side of the end don't depend on the real date.
  expect(factMarks({ text: '', ...fact }, '2026-01-06')).toMatchObject({ temporary, past });
});

// "100%.md" isn't valid percent-encoding, so decoding throws and the name is kept as it was sent.
test.each([
  ['attachment; filename="notes.md"', 'notes.md'],
  ['attachment; filename=notes.md; size=3', 'notes.md'],
  ["attachment; filename*=UTF-8''my%20memory.json", 'my memory.json'],
  ['attachment; filename="100%.md"', '100%.md'],
  ['attachment', 'ruvo-memory-2026-03-09.md'],
  [null, 'ruvo-memory-2026-03-09.md'],
])('%j names the export %j', (disposition, name) => {
  // Months count from zero, so 2 is March. The late hour shows that the day is taken in UTC: local
  // time further east would already say the 10th.
  expect(exportFileName(disposition, 'md', Date.UTC(2026, 2, 9, 23))).toBe(name);
});

/*
 * Checks the helper tree from events to keystrokes. Small builders describe events, `team` runs
 * them through applySwarmEvent from an empty swarm, and buildTree turns the resulting state into a
 * tree. The tests then compare its flattened rows, its counts, what waits for the user, which
 * nodes are reused between two builds, and what a key press answers. Runs are named by their index
 * in RUNS, and a higher index gets a later start event.
 */
import { expect, test } from 'vitest';
import { applySwarmEvent } from './apply-event';
import { emptySwarm, type Swarm, type SwarmRun } from './records';
import { buildTree, type HelperTree, parseMemberKey } from './tree';
import { flattenTree, needsPathKeys, subtreeIds, treeKey } from './tree-walk';

const RUNS = ['run_000000000001', 'run_000000000002', 'run_000000000003'] as const;
const idle = { status: 'idle', activity: null };

const team = (events: [type: string, body: object, at?: number][]): Swarm =>
  events.reduce((state, [type, body, at = 1]) => applySwarmEvent(state, type, body, at), emptySwarm());

const start = (run: number, member_id: string, more?: object): [string, object, number] => [
  'subagent.start',
  { swarm_run_id: RUNS[run], member_id, goal: member_id, ...more },
  run * 1000 + 1,
];
const ask = (run: number, member_id: string): [string, object] => [
  'approval.request',
  { request_id: `ask-${member_id}`, swarm: { run_id: RUNS[run], member_id } },
];
/**
 * Opens every node so that no row is hidden, then puts the depth before the shortened key:
 * `run_000000000001:a` at depth 1 reads `11:a`, depth first and run second.
 */
const rows = (tree: HelperTree) =>
  flattenTree(tree, new Set(tree.nodes.keys())).map(
    ({ key, depth }) => `${depth}${key.replace(/^run_0*/, '')}`,
  );

test('helpers hang from those that began them, and tangles from the top', () => {
  const state = team([
    start(0, 'a'),
    start(0, 'b', { parent_id: 'a' }),
    start(1, 'x', { parent_id: 'y' }),
    start(1, 'y', { parent_id: 'x' }),
    start(1, 'z', { parent_id: 'a' }),
  ]);
  const tree = buildTree(state, idle);
  // x and y name each other as parent, so x, the first of them, moves to the top and y stays below
  // it. z names a helper of another run, which doesn't count as a parent.
  expect(rows(tree)).toEqual(['0root', '11:a', '21:b', '12:x', '22:y', '12:z']);
  expect([tree.size, tree.active]).toEqual([5, 5]);
  expect([...subtreeIds(state.runs.get(RUNS[0]) as SwarmRun, 'a')]).toEqual(['a', 'b']);
});

test('runs that ended long ago fold up, but never all', () => {
  const end = (run: number): [string, object, number] => [
    'swarm.run',
    { swarm_run_id: RUNS[run], status: 'done' },
    5000,
  ];
  const done = (run: number, id: string): [string, object, number] => [
    'subagent.complete',
    { swarm_run_id: RUNS[run], member_id: id },
    5000,
  ];
  const state = team([
    start(0, 'a'),
    start(1, 'b'),
    start(2, 'c'),
    done(0, 'a'),
    done(1, 'b'),
    done(2, 'c'),
    end(0),
    end(1),
    end(2),
  ]);
  // All three runs ended at 5000, before 9000, so all would fold; the one that started last is
  // taken out again and c stays in sight.
  const tree = buildTree(state, idle, null, { foldBefore: 9000 });
  expect(rows(tree)).toEqual(['0root', '1earlier', '21:a', '22:b', '13:c']);
  expect(tree.nodes.get('earlier')?.finishedAt).toBe(5000);
});

test('what waits for the user is known all the way up', () => {
  const state = team([start(0, 'a'), start(0, 'b', { parent_id: 'a' }), ask(0, 'b'), ask(0, 'nobody')]);
  const tree = buildTree(state, idle);
  expect(tree.root.status).toBe('waiting');
  // The ask of "nobody" matches no member and lands on the root itself, while that of b rises
  // through a.
  expect(tree.root.needsBelow.map(({ kind }) => kind)).toEqual(['approval', 'approval']);
  expect(tree.nodes.get(`${RUNS[0]}:b`)?.status).toBe('waiting');
  // b is not among the keys: its row shows as soon as root and a are open.
  expect([...needsPathKeys(tree)]).toEqual(['root', `${RUNS[0]}:a`]);
});

test('what stays as it was is the same object', () => {
  const state = team([start(0, 'a'), start(1, 'b')]);
  const before = buildTree(state, idle);
  expect(buildTree(state, idle, before)).toBe(before);
  const later = buildTree(applySwarmEvent(state, ...ask(0, 'a')), idle, before);
  expect(later.nodes.get(`${RUNS[1]}:b`)).toBe(before.nodes.get(`${RUNS[1]}:b`));
  expect(later.root).not.toBe(before.root);
});

test('the keyboard moves through the rows, in either direction of writing', () => {
  const tree = buildTree(team([start(0, 'a'), start(0, 'b', { parent_id: 'a' })]), idle);
  const a = `${RUNS[0]}:a`;
  const open = new Set(['root']);
  const press = (key: string, focused = a, isRtl = false) =>
    treeKey(flattenTree(tree, open), tree, focused, key, open, isRtl);
  expect(press('ArrowRight')).toEqual({ toggle: a });
  expect(press('ArrowRight', a, true)).toEqual({ focus: 'root' });
  expect(press('ArrowUp', 'root')).toEqual({ exitUp: true });
  expect(press('ArrowDown')).toEqual({});
  expect(press('Enter')).toEqual({ open: a });
  expect(press('x')).toBeNull();
  // A focused key without a row leads to the first row, whatever key was pressed.
  expect(press('End', 'gone')).toEqual({ focus: 'root' });
});

test('a key names its run and its helper', () => {
  expect(parseMemberKey('r:a:b')).toEqual({ runId: 'r', memberId: 'a:b' });
  expect([':a', 'a:', 'a', ''].map(parseMemberKey)).toEqual([null, null, null, null]);
});

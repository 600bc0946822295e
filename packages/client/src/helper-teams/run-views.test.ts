/*
 * Checks what the screens show of a run, from the order of its helpers to its status, time, cost,
 * titles and reports, and which steps runs are matched to. Cases about a run's records mostly
 * build it with `runWith`, naming just the fields that matter to them, and compare the result with
 * values written out by hand. Title and report cases pass plain text straight in. Nothing is
 * shared between cases, so they can run in any order.
 */
import { expect, test } from 'vitest';
import { applySwarmEvent } from './apply-event';
import { assignRuns } from './assign-runs';
import { withMember, withRun } from './change';
import { helperTitle } from './helper-title';
import { memberReport, reportText } from './member-report';
import { emptySwarm, type SwarmMember, type SwarmRun } from './records';
import {
  compactTokens,
  currentStep,
  effectiveRunStatus,
  memberRows,
  runElapsed,
  runSpend,
  usd,
} from './run-views';

/**
 * Starts from an empty swarm, lays `fields` over the new run and then folds the members in one by
 * one. What a case leaves out keeps the value that a fresh run or member has.
 */
function runWith(members: Record<string, Partial<SwarmMember>>, fields: Partial<SwarmRun> = {}): SwarmRun {
  const state = withRun(emptySwarm(), 'r', (run) =>
    Object.entries(members).reduce(
      (team, [id, member]) => withMember(team, id, (fresh) => ({ ...fresh, ...member })),
      { ...run, ...fields },
    ),
  );
  // `Map.get` may give undefined by its type, but the run 'r' was put in just above.
  return state.runs.get('r') as SwarmRun;
}

// The one of kind root gets no row. The parent of `a` is 'root', which is no helper's id, so `a`
// stands at the top. `x` and `y` are reached from nobody and come last, although `x` has the
// lowest order.
test('helpers stand below the one that began them, also when they blame each other', () => {
  const run = runWith({
    lead: { kind: 'root' },
    b: { order: 2 },
    a: { order: 1, parentId: 'root' },
    a2: { order: 5, parentId: 'a' },
    a3: { order: 6, parentId: 'a2' },
    x: { order: 0, parentId: 'y' },
    y: { order: 3, parentId: 'x' },
  });
  // Id and indent are run together: 'a21' is `a2` at indent 1. `a3` sits two levels down and still
  // has indent 1.
  expect(memberRows(run).map(({ member, indent }) => member.id + indent)).toEqual([
    'a0',
    'a21',
    'a31',
    'b0',
    'x0',
    'y0',
  ]);
});

// One helper that is done outweighs a failed one, and an interrupted one outweighs a failed one.
// With `loaded`, the run's own word stands even against a failed helper, and without helpers there
// is nothing to infer from.
test.each<[SwarmMember['status'][], Partial<SwarmRun>, string]>([
  [['done', 'failed'], {}, 'done'],
  [['failed', 'failed'], {}, 'failed'],
  [['queued', 'done'], {}, 'waiting'],
  [['stopped', 'stopped'], {}, 'stopped'],
  [['failed', 'interrupted'], {}, 'interrupted'],
  [['failed'], { loaded: true }, 'running'],
  [[], {}, 'running'],
])('with helpers that are %j, and %j, a run is %s', (statuses, fields, status) => {
  // The index makes the ids differ, so two helpers of equal status stay two entries.
  const members = Object.fromEntries(statuses.map((one, i) => [`m${i}`, { status: one }]));
  expect(effectiveRunStatus(runWith(members, fields))).toBe(status);
});

test('a run takes as long as its helpers do, and costs what they cost', () => {
  const run = runWith({
    a: { status: 'done', startedAt: 1000, finishedAt: 5000, costUsd: 1 },
    'coder:x': { status: 'done', startedAt: 2000, finishedAt: 9000, costUsd: 5 },
  });
  // The coding agent counts for time, 9000 - 1000 = 8000, but not for money, so 1 and not 6. A run
  // without any start time has taken 0, whatever the clock says.
  expect([runElapsed(run, 99_000), runElapsed(runWith({}), 99_000), runSpend(run)]).toEqual([8000, 0, 1]);
  expect([usd(0), usd(0.005), usd(1.5)]).toEqual(['US$0.00', 'US$0.005', 'US$1.50']);
  // One decimal is kept below 10,000, where it still tells something, and none from there up to a
  // million.
  expect([999, 1000, 10_000, 1_000_000].map(compactTokens)).toEqual(['999', '1.0k', '10k', '1.0M']);
});

test('what is not worth telling is no current step', () => {
  const at = 1;
  const steps = [
    { name: 'Reading the list', args: null, preview: null, at },
    { name: 'todo', args: {}, preview: null, at },
  ];
  const { members } = runWith({ a: { steps, status: 'running' }, b: { steps, status: 'done' } });
  const [a, b] = [...members.values()].map(currentStep);
  expect([a?.name, b]).toEqual(['Reading the list', null]);
});

test('runs find the turns that began them', () => {
  const run = (id: string, createdAt: number | null, callId: string | null = null) => ({
    ...runWith({}),
    id,
    createdAt,
    callId,
  });
  // Steps s3 and s4 belong to one turn, and of the two only s3 is given a run below.
  const steps = [
    { id: 's1', callId: 'c1', startedAt: 0, turn: 't1' },
    { id: 's2', callId: 'c2', startedAt: 1, turn: 't1' },
    { id: 's3', startedAt: 1_000_000, turn: 't2' },
    { id: 's4', startedAt: 1_000_001, turn: 't2' },
    { id: 's5', startedAt: 2_000_000, turn: 't3' },
  ];
  const named = [run('a', 5, 'c1'), run('b', 5, 'c2')];
  // Call ids decide here, whatever `createdAt` says. Spreading into pairs checks the order too,
  // which the comparison of objects further down does not.
  expect([...assignRuns(steps, named)]).toEqual([
    ['s1', 'a'],
    ['s2', 'b'],
  ]);
  // The older one picks first, and a run that began late goes to the last turn that can have begun it.
  const unnamed = [run('late', null), run('old', 950_000), ...named];
  expect(Object.fromEntries(assignRuns(steps, unnamed))).toEqual({ s1: 'a', s2: 'b', s3: 'old', s5: 'late' });
  // A run may be created long before the step that it is matched to: 5 against 2,000,000.
  expect([...assignRuns(steps.slice(4), [run('early', 5)])]).toEqual([['s5', 'early']]);
});

// Openings that give a role or a task are cut off, but 'Tasks for Monday' and 'Name three hotels'
// merely resemble them and stay whole. A single long word is cut to 63 characters and an ellipsis,
// while a sentence is cut back to the end of a word.
test.each([
  [
    'You are a careful researcher. Your task is to find three hotels near the station.',
    'Find three hotels near the station',
  ],
  ['You are “Nora”, who writes.', 'Nora'],
  ["Act as 'The Scout'. Look around.", 'The Scout'],
  ['You are the editor of a paper', 'Editor of a paper'],
  ['## **Compare** `prices` of _trains_', 'Compare prices of trains'],
  ['Task: compare prices', 'Compare prices'],
  ['Goal to find three hotels', 'Find three hotels'],
  ['Tasks for Monday', 'Tasks for Monday'],
  ['Name three hotels', 'Name three hotels'],
  ['a'.repeat(100), `${'a'.repeat(63)}…`],
  [
    `Compare ${'many long words '.repeat(8)}`,
    'Compare many long words many long words many long words many…',
  ],
  [null, ''],
])('%j is titled %j', (goal, title) => expect(helperTitle(goal)).toBe(title));

// Long runs of one marker make a pattern that backtracks take time that grows with the square of
// the length. The limit of three seconds is for all four texts together, measured on the real
// clock.
test('a hostile goal is titled at once', () => {
  const begun = performance.now();
  for (const text of ['*'.repeat(1e6), 'you are '.repeat(1e5), '_a '.repeat(1e5), '"'.repeat(1e6)])
    helperTitle(text);
  expect(performance.now() - begun).toBeLessThan(3000);
});

// A summary is taken out of JSON, fenced or bare, and also out of JSON that breaks off inside the
// string. There, escaped quotes are resolved and a dangling backslash is dropped. What only looks
// like JSON is shown as it came.
test.each([
  ['Found 3 hotels.\nDetails follow', 'Found 3 hotels.\nDetails follow'],
  ['```json\n{"status": "ok", "summary": " All done "}\n```', 'All done'],
  ['Here it is:\n```json\n{"status": "ok"}\n```', 'Here it is:'],
  ['{"status": "ok"}', ''],
  ['{"status": "ok", "summary": "Two \\"quiet\\" ho', 'Two "quiet" ho'],
  ['{"summary": "Cut off here \\', 'Cut off here'],
  ['{oops}', '{oops}'],
])('the report %j says %j', (raw, said) => expect(reportText(raw)).toBe(said));

// The summary is JSON that holds only a status, so the preview of the result steps in, cut to its
// first line.
test('without a summary, the result is the report', () => {
  const { members } = runWith({ a: { summary: '{"status":1}', result: { preview: 'Seen\nmore' } } });
  expect(memberReport(members.get('a') as SwarmMember)).toBe('Seen');
});

// The event names no run, so the helper lands in one called 'run_live', and the views must cope
// with the little that such a run holds.
test('the views stand a run that is only known by its helpers', () => {
  const state = applySwarmEvent(emptySwarm(), 'subagent.start', { goal: 'Look' }, 5);
  expect(memberRows(state.runs.get('run_live') as SwarmRun)).toHaveLength(1);
});

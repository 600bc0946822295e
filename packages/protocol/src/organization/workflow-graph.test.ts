/*
 * Runs small graphs through WorkflowGraph and compares the full list of problems, in order, so a
 * new, lost or moved message breaks a test. The helpers build a trigger and plain transform steps,
 * which each test bends in one place. The last test also checks where the request bodies treat a
 * schedule or a status differently from the graph.
 */
import { expect, test } from 'vitest';
import { CreateWorkflowBody, FromRunBody } from './workflow-bodies';
import { WorkflowGraph } from './workflow-graph';

const trigger = { id: 'start', type: 'trigger', config: { kind: 'manual' }, next: ['a'] };
/**
 * `given` is spread last, so it can replace the type and even `next`.
 */
const step = (id: string, next: string[] = [], given: object = {}) => ({
  id,
  type: 'transform',
  next,
  ...given,
});
const problems = (...nodes: object[]) =>
  WorkflowGraph.safeParse({ nodes }).error?.issues.map(
    ({ path, message }) => `${path.join('.')}: ${message}`,
  ) ?? [];

test('a sound graph passes, whatever else its steps hold', () => {
  // A diamond: d is reached by way of b and of c, which is no cycle.
  expect(problems(trigger, step('a', ['b', 'c']), step('b', ['d']), step('c', ['d']), step('d'))).toEqual([]);
  const swarm = { type: 'swarm', config: { goal: 'Look around', budget_usd: 100, mine: 1 } };
  expect(WorkflowGraph.parse({ nodes: [trigger, step('a', [], swarm)] }).nodes[1]?.config).toMatchObject({
    mine: 1,
  });
});

test('how steps lead to each other is checked to the end', () => {
  // The second a takes the first one's place in the lookup. Its `next` is empty, so the search
  // never follows a back to start and tells of no cycle.
  expect(problems(trigger, step('a', ['nowhere', 'start']), step('a'), step('left'))).toEqual([
    'nodes: duplicate node id a',
    'nodes: a → unknown node nowhere',
    'nodes: a → trigger start',
    'nodes: left is not reachable from the trigger',
  ]);
  // The search ends at the first way back, a → b → a, before it gets to c.
  expect(problems(trigger, step('a', ['b']), step('b', ['a', 'c']), step('c'))).toEqual([
    'nodes: the graph has a cycle',
    'nodes: c is not reachable from the trigger',
  ]);
  expect(problems(step('a', ['b']), step('b'))).toEqual([
    'nodes: a graph starts with exactly one trigger node',
  ]);
});

test.each<[object, string]>([
  [{ type: 'agent' }, 'config.instructions: agent nodes need config.instructions'],
  [{ type: 'notify', config: { channel: '' } }, 'config.channel: notify nodes need config.channel'],
  [
    { type: 'condition', config: { if: 'a > 1' } },
    'next: condition nodes have a then branch and an optional else branch',
  ],
  [
    { type: 'swarm', config: { goal: 'Go', timeout_s: 5 } },
    'config.timeout_s: invalid swarm step: timeout_s: Too small: expected number to be >=60',
  ],
])('a step says what it lacks: %#', (given, problem) => {
  expect(problems(trigger, step('a', [], given))).toEqual([`nodes.1.${problem}`]);
});

test('a schedule has five fields, and in words from people blanks around them', () => {
  const schedule = { ...trigger, config: { kind: 'schedule', cron: ' 0 9 * * 1' } };
  expect(problems(schedule, step('a'))).toEqual([
    'nodes.0.config: invalid trigger: a 5-field cron expression',
  ]);
  // FromRunBody trims before it looks at the five fields, while a trigger's cron is taken as it
  // stands.
  const run = { name: 'Weekly', runSpec: { goal: 'Look' }, schedule: ' 0 9 * * 1 ' };
  expect(FromRunBody.parse(run)).toMatchObject({ schedule: '0 9 * * 1', status: 'active' });
  expect(FromRunBody.safeParse({ ...run, runSpec: { goal: 'Look', estimateCents: 1 } }).success).toBe(false);
  expect(CreateWorkflowBody.parse({ name: 'W', graph: { nodes: [trigger, step('a')] } }).status).toBe(
    'draft',
  );
});

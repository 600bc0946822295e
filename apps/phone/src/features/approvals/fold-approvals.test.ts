/*
 * Checks which terminal step, if any, each approval is folded into, and how a step's command is
 * read. Small builders make approvals and steps from bare commands, and the tables compare the
 * resulting pairs of approval index and step id. Step ids follow the place in the turn, so "s2" is
 * the third step that ran.
 */
import type { ToolStep, TurnApproval } from '@ruvo/client/transcript/turns';
import { expect, test } from 'vitest';
import { callCommand, foldApprovals } from './fold-approvals';

/**
 * Settled and without extras, so it can fold; with no "after", the first matching step is taken.
 */
const approval = (command: string, more: Partial<TurnApproval> = {}): TurnApproval => ({
  runId: 'r',
  requestId: 'q',
  command,
  description: '',
  choices: ['once', 'deny'],
  state: 'approved',
  ...more,
});

/** Steps by what they ran. A question mark stands for a call that doesn't tell. */
const steps = (...commands: string[]): ToolStep[] =>
  commands.map((command, index) => ({
    id: `s${index}`,
    name: command.startsWith('web:') ? 'web_search' : 'terminal',
    args: command === '?' ? null : { command },
    preview: command === '?' ? 'terminal(…)' : null,
    status: 'done',
    endedAt: 1,
    textOffset: 0,
  }));

const isTerminal = ({ name }: ToolStep) => name === 'terminal';
/**
 * Spreading the map gives its entries, so an expected result is a list of [approval index, step
 * id].
 */
const fold = (approvals: TurnApproval[], ran: ToolStep[]) => [...foldApprovals(approvals, ran, isTerminal)];

const LS = 'ls -la /tmp';

// In the rows with "after", 3 tools make place 2 the anchor. With the command at places 0, 1 and
// 4, the anchor holds "pwd", so the last match before place 3 wins: s1.
test.each<[why: string, approvals: TurnApproval[], ran: string[], folded: [number, string][]]>([
  ['blanks don’t count', [approval(' ls  -la\n/tmp ')], [LS], [[0, 's0']]],
  [
    'each takes a step of its own',
    [approval(LS), approval(LS)],
    [LS, LS],
    [
      [0, 's0'],
      [1, 's1'],
    ],
  ],
  ['a short command is found only whole', [approval('ls')], [LS, 'pwd'], []],
  ['a longer one also within another', [approval('ls -la')], ['pwd', LS], [[0, 's1']]],
  ['the description may name it', [approval('', { description: `Run ${LS} now` })], ['pwd', LS], [[0, 's1']]],
  ['but not a short one', [approval('make', { description: 'pwd' })], ['pwd', 'ls'], []],
  ['one question and one command belong together', [approval('make')], ['?'], [[0, 's0']]],
  ['unless it asked about something else', [approval('browser_click')], ['?'], []],
  ['nor is a search a command', [approval('make')], ['web:make'], []],
  ['the call that was just made wins', [approval(LS, { after: { tools: 3 } })], [LS, 'pwd', LS], [[0, 's2']]],
  [
    'then the last one before',
    [approval(LS, { after: { tools: 3 } })],
    [LS, LS, 'pwd', 'x', LS],
    [[0, 's1']],
  ],
  [
    'then one that came later',
    [approval(LS, { after: { tools: 3 } })],
    ['pwd', 'x', 'y', 'z', LS],
    [[0, 's4']],
  ],
  ['its place alone may tell', [approval('make', { after: { tools: 2 } })], ['pwd', '?'], [[0, 's1']]],
])('%s', (_, approvals, ran, folded) => expect(fold(approvals, steps(...ran))).toEqual(folded));

// The step runs exactly the approved command, so only the added field can be what prevents
// folding.
test.each<Partial<TurnApproval>>([
  { state: 'expired' },
  { state: 'pending' },
  { overLimit: true },
  { cost: { low: 1, high: 1, unit: 'credits', spent: 0, limit: null, over: false } },
  { helper: { runId: 's', memberId: 'm', goal: 'Tidy up', node: null, childSessionId: null } },
  { what: { id: 'changeInstructions' } },
])('with %o it keeps its card', (more) => expect(fold([approval(LS, more)], steps(LS))).toEqual([]));

// The first approval takes the running step, which leaves the second only "pwd". The running step
// is dropped from the result at the end, not from the search; otherwise another approval could
// claim a match that belongs to it.
test('a running step holds its approval’s card, and lets no other have it', () => {
  const [running, ...others] = steps(LS, 'pwd');
  const ran: ToolStep[] = [{ ...running!, status: 'running' }, ...others];
  expect(fold([approval(LS), approval(LS)], ran)).toEqual([]);
});

// A blank "command" gives way to "cmd", and one that isn't a string gives way to the preview.
test('a call tells its command in one of several places', () => {
  expect(callCommand({ args: { command: ' ', cmd: 'a  b' }, preview: 'c' })).toBe('a b');
  expect(callCommand({ args: { command: ['a'] }, preview: ' c\nd ' })).toBe('c d');
});

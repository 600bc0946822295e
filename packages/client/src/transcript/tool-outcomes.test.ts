/*
 * Checks how steps get their results from stored message rows and what status they end up with.
 * Most cases build small steps and rows, run one function on them and compare only the fields that
 * matter. They cover results shared by a batch, results that were cut and completed later, browser
 * failures that a later success makes good, and runs that stopped. Steps are passed in and new
 * ones are compared, so the cases can run in any order.
 */
import { describe, expect, it } from 'vitest';
import {
  attachResults,
  isFailedResult,
  markStopped,
  recoverBrowserSteps,
  settleStored,
  withWhole,
} from './tool-outcomes';
import { type PartialOutput, parseToolResult } from './tool-results';
import type { MessageRow, ToolStep } from './turns';

/**
 * The defaults describe a call that is still running and has no callId, so a case that depends on
 * matching ids has to give one.
 */
const step = (fields: Partial<ToolStep> = {}): ToolStep => ({
  id: 't',
  name: 'read_file',
  args: null,
  preview: null,
  status: 'running',
  startedAt: 0,
  endedAt: null,
  textOffset: 0,
  ...fields,
});

// A failure can be told by an exit code, by a status in any case, or by fields one level down
// under “result”, where an empty error doesn't count. “Error:” counts only at the start of the
// text, apart from white space, so the last two rows pass as successes.
it.each<[string, boolean]>([
  ['{"exit_code":2}', true],
  ['{"exit_code":0,"status":"ok"}', false],
  ['{"result":{"status":"Timeout"}}', true],
  ['{"result":{"error":""}}', false],
  ['{"status":"cancelled"}', true],
  [' Error: no such file', true],
  ['{"ok":true}\nError: no', false],
  ['An Error: no', false],
])('%j failed: %j', (content, failed) => {
  expect(isFailedResult(parseToolResult(content))).toBe(failed);
});

describe('results from stored rows', () => {
  // Three calls travel in one tool_call under the id c1, and a single tool row answers them all
  // with a JSON list.
  const batch = (...results: unknown[]): MessageRow[] => {
    const calls = ['a', 'b', 'c'].map((path) => ({ name: 'read_file', arguments: { path } }));
    const asked = { id: 'c1', function: { name: 'tool_call', arguments: { calls } } };
    return [
      { role: 'assistant', tool_calls: [asked] },
      { role: 'tool', tool_call_id: 'c1', content: JSON.stringify(results) },
    ];
  };
  const steps = [step({ callId: 'c1' }), step({ callId: 'c1' }), step({ callId: 'c1' })];

  it('are shared out among the calls of a batch when there are as many', () => {
    const texts = (rows: MessageRow[]) =>
      attachResults(steps, rows).map(({ result }) => result?.text ?? result?.json);
    expect(texts(batch('x', 'y', 'z'))).toEqual(['x', 'y', 'z']);
    // Two results can't be matched to three calls, so each step gets the whole list instead of a
    // wrong share.
    expect(texts(batch('x', 'y'))).toEqual(Array(3).fill(['x', 'y']));
    const envelope = { _multimodal: true, content: [{ type: 'text', text: 'x' }] };
    // An envelope is opened both bare and under “result”, and the number 3 arrives as text.
    expect(texts(batch(envelope, { result: envelope }, 3))).toEqual(['x', 'x', '3']);
  });

  it('that are cut tell nothing before they are whole', () => {
    const cut = (name: string, content: string): MessageRow[] => [
      { role: 'assistant', tool_calls: [{ id: 'c1', name, arguments: { calls: [{}, {}] } }] },
      { id: 7, session_id: 's', role: 'tool', tool_call_id: 'c1', content, ruvo_output: { truncated: true } },
    ];
    const outputs = (whole: string) => (part: PartialOutput) =>
      part.messageId === '7' ? parseToolResult(whole) : undefined;
    const command = attachResults([step({ callId: 'c1' })], cut('terminal', 'Error: one of many'));
    // Whole, this text would count as a failure. While it is cut, the step stays “done”, since the
    // missing part may say otherwise.
    expect(command).toMatchObject([{ status: 'done', result: { partial: { messageId: '7' } } }]);
    expect(withWhole(command, () => undefined)).toEqual(command);
    expect(withWhole(command, outputs('{"exit_code":0}'))).toMatchObject([{ status: 'done' }]);
    expect(withWhole(command, outputs('{"exit_code":2}'))).toMatchObject([{ status: 'failed' }]);

    // The cut list isn't valid JSON and can't be split yet. Each step keeps its place in the
    // batch, 0 or 1 of 2, and uses it once the whole list is there.
    const shared = attachResults(steps.slice(1), cut('tool_call', '["x","Err'));
    expect(withWhole(shared, outputs('["x","Error: y"]'))).toMatchObject([
      { status: 'done', result: { text: 'x' } },
      { status: 'failed', result: { text: 'Error: y' } },
    ]);
  });

  it('go to the steps with their ids first, whatever the order', () => {
    const rows: MessageRow[] = [
      { role: 'assistant', tool_calls: [{ id: 'c2', name: 'read_file' }] },
      { role: 'tool', tool_call_id: 'c2', content: 'x' },
    ];
    // The rows answer only c2. The first step must stay without a result rather than take this one
    // because of its position.
    const [first, second] = attachResults([step({ callId: 'c1' }), step({ callId: 'c2' })], rows);
    expect([first?.result, second?.result]).toEqual([undefined, { text: 'x' }]);
  });
});

it('forgives what the assistant’s browser made good', () => {
  const browser = (status: ToolStep['status'], fields?: Partial<ToolStep>) =>
    step({ name: 'browser_click', status, ...fields });
  const [failed, done] = [browser('failed'), browser('done')];
  expect(recoverBrowserSteps([failed, done])).toMatchObject([{ status: 'done', recovered: true }, {}]);
  // None of these is forgiven: a failure after the last success, a step that was stopped, and a
  // “browser.click”, which doesn't count as the assistant's own browser. `toBe` also checks that
  // the same array comes back when nothing changes.
  for (const steps of [
    [done, failed],
    [browser('failed', { stopped: true }), done],
    [step({ name: 'browser.click', status: 'failed' }), done],
  ]) {
    expect(recoverBrowserSteps(steps)).toBe(steps);
  }
});

it('counts as stopped what failed three seconds before', () => {
  const failed = (endedAt: number) => step({ status: 'failed', endedAt });
  // With the end at 10,000 the window begins at 7000, and that moment is included. The `{}` for
  // the first step matches anything, hence the separate check below that 6999 isn't marked.
  expect(markStopped([failed(6999), failed(7000), step()], 10_000)).toMatchObject(
    [{ stopped: undefined }, { stopped: true }, { stopped: true }].map(({ stopped }) =>
      stopped ? { stopped } : {},
    ),
  );
  expect(markStopped([failed(6999)], 10_000)[0]?.stopped).toBeUndefined();
});

it('takes a step that the text goes on after for finished', () => {
  const transcript: MessageRow[] = [{ role: 'tool' }];
  const settle = (...steps: ToolStep[]) =>
    settleStored(steps, { running: false, textLength: 10, transcript });
  // The text is 10 long. A step at 4 has text behind it and so had finished; one at 10 has none
  // and counts as stopped.
  expect(settle(step({ textOffset: 4 }))).toMatchObject({ calls: [{ status: 'done' }], interrupted: false });
  expect(settle(step({ textOffset: 10 }))).toMatchObject({
    calls: [{ status: 'failed', stopped: true }],
    interrupted: true,
  });
  // The step itself stays done, yet the turn counts as interrupted: the transcript ends with a
  // tool's row that the model never answered.
  expect(settle(step({ textOffset: 10, status: 'done' }))).toMatchObject({
    calls: [{ status: 'done' }],
    interrupted: true,
  });
});

/*
 * Checks which view stepDetail picks for a step, and what rememberedText takes from one. The table
 * pairs each step with the fields its view must have; several rows expect raw because their
 * category found nothing to show. Steps come from toolStep, which makes them finished and without
 * a preview unless a row says otherwise.
 */
import { browserFrames } from '@ruvo/client/transcript/browser-steps';
import type { ToolStep } from '@ruvo/client/transcript/turns';
import { expect, test } from 'vitest';
import { rememberedText, stepDetail } from './step-detail';
import { returned, toolStep } from './testing/tool-step';

const hit = { title: 'Trains', url: 'https://www.trains.example/' };

// The refused command printed nothing, so the error in its result becomes stderr and the exit code
// stays null. The fetched page has no title, so its host stands in. The name "constructor" is one
// that plain objects inherit, and it must still end as raw.
test.each<[shown: object, step: ToolStep]>([
  [
    { view: 'terminal', cmd: 'ls', out: { stdout: 'a\n', stderr: '', exitCode: 0, durationMs: 9 }, ms: 9 },
    toolStep('terminal', { cmd: 'ls' }, returned({ stdout: 'a\n', exit_code: 0, duration_ms: 9 })),
  ],
  [
    { view: 'terminal', cmd: 'ls', out: null, ms: null },
    toolStep('terminal', null, { preview: 'ls', status: 'running' }),
  ],
  [
    { view: 'terminal', out: { stdout: '', stderr: 'Not allowed.', exitCode: null } },
    toolStep(
      'terminal',
      { command: 'rm a' },
      { status: 'failed', ...returned({ ok: false, error: 'Not allowed.' }) },
    ),
  ],
  [{ view: 'hits', hits: [hit] }, toolStep('web_search', null, returned({ results: [hit] }))],
  [{ view: 'raw' }, toolStep('web_search', null, returned({ results: [{ title: 'No address' }] }))],
  [
    { view: 'page', title: 'trains.example', host: 'trains.example', text: 'Every hour' },
    toolStep('web_fetch', null, returned({ results: [{ url: hit.url, content: 'Every hour' }] })),
  ],
  [{ view: 'raw' }, toolStep('web_fetch', null, returned({ results: [] }))],
  [
    { view: 'memory', entries: ['7', 'Likes tea'] },
    toolStep('memory', null, returned({ entries: [7, 'Likes tea'] })),
  ],
  [{ view: 'memory', entries: ['Likes tea'] }, toolStep('memory', { content: 'Likes tea' })],
  [{ view: 'raw' }, toolStep('memory', { action: 'list' }, returned({ entries: [] }))],
  [{ view: 'message', to: '', text: 'Hi' }, toolStep('send_message', { body: 'Hi' })],
  [{ view: 'raw' }, toolStep('send_message', { to: 'Ana', text: '' })],
  [
    { view: 'computer', file: 'f_1', name: null },
    toolStep('computer_use', null, { result: { screenshotFile: 'f_1', json: { node: ' ' } } }),
  ],
  [{ view: 'raw' }, toolStep('constructor', null)],
])('%j', (shown, step) => {
  // toMatchObject lets a row leave out fields, as the refused command does with cmd and ms.
  expect(stepDetail(step)).toMatchObject(shown);
});

test('a step of the browser shows its page, when there is one', () => {
  const step = toolStep('browser_click', null);
  // The frame is made from the step itself. Without it the same step ends as raw, since no later
  // view takes it.
  const [frame] = browserFrames([step]);
  expect(stepDetail(step, frame)).toEqual({ view: 'browser', frame });
  expect(stepDetail(step)).toEqual({ view: 'raw' });
});

// The action is compared exactly, so "Add" gives nothing. Content is trimmed first, so a lone
// space counts as none.
test.each([
  ['Likes tea', 'memory', { action: 'add', content: ' Likes tea ' }],
  ['Likes tea', 'memory', { action: 'replace', content: 'Likes tea' }],
  [null, 'memory', { action: 'Add', content: 'Likes tea' }],
  [null, 'memory', { action: 'add', content: ' ' }],
  [null, 'notes', { action: 'add', content: 'Likes tea' }],
])('what was learned is %j from %s with %j', (text, name, args) => {
  expect(rememberedText(toolStep(name, args))).toBe(text);
  // Each row runs again as a failed step and must give null, whatever its arguments are.
  expect(rememberedText(toolStep(name, args, { status: 'failed' }))).toBe(null);
});

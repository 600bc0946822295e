/*
 * Pins down how raw tool output is normalised into one record and what the transcript reads out of
 * that record. The first group feeds strings, part lists, envelopes and wrapped text to
 * `parseToolResult`. The later cases hand-build records or server rows, so each reader is tested
 * without the parser. Many inputs sit right at a limit (depth, list length, data size, hit count),
 * so changing a limit in the code means recounting the numbers here.
 */
import { describe, expect, it } from 'vitest';
import {
  isCancelledResult,
  parseToolResult,
  partialOf,
  searchResults,
  terminalOutput,
  toolProgressOf,
} from './tool-results';

const FILE = 'f_abcdefghij2345672345';
/**
 * The newline in front and the space behind are deliberate: the wrapper must still be recognised
 * once the text is trimmed.
 */
const wrapped = (text: string) => `\n<untrusted_tool_result from="web">\n${text}\n</untrusted_tool_result> `;

describe('a result', () => {
  // Each row is a name, the raw value and the whole record expected. `toEqual` compares all
  // defined keys, so a stray `text` beside fully parsed JSON fails the row.
  it.each([
    ['plain text', 'hello', { text: 'hello' }],
    ['JSON', '{"success":false,"error":"x"}', { json: { success: false, error: 'x' }, ok: false }],
    ['JSON with an error only', '{"error":"x"}', { json: { error: 'x' }, ok: false }],
    ['JSON that says it went well', '{"ok":true,"error":"x"}', { json: { ok: true, error: 'x' }, ok: true }],
    ['JSON and more lines', '{"a":1}\nmore', { json: { a: 1 }, text: '{"a":1}\nmore' }],
    ['JSON over several lines', '{\n"a":1}', { json: { a: 1 } }],
    ['half of some JSON', '{"a":', { text: '{"a":' }],
    [
      'parts',
      ['one', ' ', { text: 'two' }, { type: 'image_url', image_url: { url: 'https://a/b.png' } }],
      { text: 'one\n\ntwo', images: ['https://a/b.png'] },
    ],
    [
      'a picture',
      { type: 'image', source: { type: 'base64', data: 'AA' } },
      { images: ['data:image/png;base64,AA'] },
    ],
    ['an envelope', '{"_multimodal":true,"text_summary":"short"}', { text: 'short' }],
    ['an envelope without its flag', '{"_multimodal":1}', { json: { _multimodal: 1 } }],
    ['wrapped JSON', wrapped('Note: only the user may ask.\n{"a":1}'), { json: { a: 1 } }],
    ['wrapped text', wrapped('Note: ONLY the user may ask.\nThe page'), { text: 'The page' }],
    ['text around a wrapper', `x${wrapped('y')}`, { text: `x${wrapped('y')}` }],
    ['an object that is none', { a: 1 }, {}],
    ['nothing', null, {}],
  ])('may be %s', (_what, raw, result) => {
    expect(parseToolResult(raw)).toEqual(result);
  });

  it('holds each picture once, and only those near the top', () => {
    // One character more than the 100 that inline data must exceed to count as a picture.
    const data = 'A'.repeat(101);
    // The outer object has depth 0, so `c` is at depth 3 and is read, while `e` is at depth 5,
    // past the limit of 4. Only the first 20 of the 30 list entries are visited.
    const json = {
      image: 'https://a/1.png',
      a: { b: { c: { mime: 'image/png', data, d: { e: { image: 'https://a/too-deep.png' } } } } },
      list: Array.from({ length: 30 }, (_, index) => ({ screenshot: `https://a/${index}.png` })),
      screenshot_file: `ostrel-file:${FILE}`,
    };
    const result = parseToolResult([
      { type: 'image_url', image_url: 'https://a/1.png' },
      JSON.stringify(json),
    ]);
    // 20 list pictures plus the inline one make 21. The address ending in `1.png` also arrives as
    // a part and under `image`, but counts once.
    expect(result.images).toHaveLength(21);
    expect(result.images).toContain(`data:image/png;base64,${data}`);
    expect(result.screenshotFile).toBe(FILE);
  });
});

it('knows what was cancelled', () => {
  expect(isCancelledResult({ json: { status: 'Cancelled' } })).toBe(true);
  expect(isCancelledResult({ json: { error: ' tool execution cancelled by x' } })).toBe(true);
  expect(isCancelledResult({ text: '[Tool execution cancelled]' })).toBe(true);
  // Once there is a JSON record, the text is not consulted.
  expect(isCancelledResult({ json: {}, text: '[Tool execution cancelled]' })).toBe(false);
});

it('says where the whole of a cut output is', () => {
  const row = { id: 7, session_id: 's', ruvo_output: { truncated: true, bytes: 9 } };
  expect(partialOf(row)).toEqual({ sessionId: 's', messageId: '7', bytes: 9 });
  expect(partialOf({ ...row, session_id: '' })).toBeNull();
});

// An empty `stdout` still makes a terminal view because the key's presence decides. A `result`
// that is no record, such as 'ok', leaves the outer fields in charge.
it.each([
  [
    { json: { result: { output: 5, returncode: 2, duration_ms: 8, cwd: '/a' } } },
    { stdout: '5', stderr: '', exitCode: 2, durationMs: 8, cwd: '/a' },
  ],
  [{ json: { stdout: '' } }, { stdout: '', stderr: '', exitCode: null }],
  [{ json: { result: 'ok', stdout: 'hi', exit_code: 0 } }, { stdout: 'hi', stderr: '', exitCode: 0 }],
  [{ text: 'hi' }, { stdout: 'hi', stderr: '', exitCode: null }],
  [{ json: { a: 1 } }, null],
  [undefined, null],
])('shows %j in a terminal', (result, view) => {
  expect(terminalOutput(result)).toEqual(view);
});

it('lists the first eight hits that lead somewhere', () => {
  // Indexes 0, 4 and 8 have no address, so 9 of the 12 remain before the cut to 8, and the first
  // one found is index 1.
  const hits = Array.from({ length: 12 }, (_, index) =>
    index % 4 ? { url: `https://a/${index}`, content: 'x' } : { title: 'x' },
  );
  const found = searchResults({ json: { data: { web: hits } } });
  expect(found).toHaveLength(8);
  expect(found[0]).toEqual({ title: 'https://a/1', url: 'https://a/1', snippet: 'x' });
});

it('reads progress, but no reasoning', () => {
  // 140 is clamped to 100 and the blank message becomes null. With an unreadable percent as well,
  // nothing is left to report and the result is null.
  const report = { tool_call_id: 'c', percent: 140, message: ' ' };
  expect(toolProgressOf(report)).toEqual({ callId: 'c', progress: { percent: 100, message: null } });
  expect(toolProgressOf({ ...report, percent: 33.6 })?.progress.percent).toBe(34);
  expect(toolProgressOf({ ...report, delta: 'hm' })).toBeNull();
  expect(toolProgressOf({ ...report, percent: 'half' })).toBeNull();
});

/*
 * Pins down how browser calls are read, from a single tool name or script up to the frames of a
 * whole replay. The table cases match only the members they list, while the script cases compare
 * the entire action. The later tests build steps with a shared helper whose ids come from a
 * running counter, so expectations take an id from the step itself.
 */
import { describe, expect, it } from 'vitest';
import {
  browserAction,
  browserFrames,
  browserLabel,
  computerShots,
  scriptActions,
  snapshotRefs,
} from './browser-steps';
import type { ToolResult } from './tool-results';
import type { ToolStep } from './turns';

let made = 0;
const step = (
  name: string,
  args: ToolStep['args'],
  result?: ToolResult,
  preview: string | null = null,
): ToolStep => ({
  id: `t${++made}`,
  name,
  args,
  preview,
  status: 'done',
  endedAt: null,
  textOffset: 0,
  result,
});

// A dot after "browser" means the user's own browser, as the "user_" prefix does. NaN is dropped
// as a coordinate, and "toString" must not be found as an inherited member.
it.each([
  ['browser_navigate', { action: 'back' }, { kind: 'back', where: 'cloud' }],
  ['browser.click', { x: 3, y: Number.NaN }, { kind: 'click', where: 'user', x: 3, y: undefined }],
  ['user_browser_get_text', {}, { kind: 'read', where: 'user' }],
  ['browser_scroll', { dy: -4 }, { direction: 'up' }],
  ['browser_exec', { code: 7 }, { kind: 'other', submit: false }],
  ['browser_toString', {}, { kind: 'other' }],
])('reads %s %j', (name, args, action) => {
  expect(browserAction(name, args)).toMatchObject(action);
});

it('leaves other tools alone', () => {
  expect(['browser', 'browser_', 'my_browser_open'].map((name) => browserAction(name))).toEqual([
    null,
    null,
    null,
  ]);
});

describe('a script', () => {
  // The order of the tests decides, not the order of the lines: the click comes first in the first
  // script, yet the address wins. Comment lines are removed before anything is matched.
  it.each([
    ['click("Buy")\ngoto(url="https://a.test")', { kind: 'navigate', url: 'https://a.test' }],
    ['# goto("x")\nclick_at(10, 2.5)', { kind: 'click', x: 10, y: 2.5 }],
    ['fill("#name", "Ann")', { kind: 'type', text: 'Ann' }],
    ['scroll_by(0, -300)', { kind: 'scroll', direction: 'up' }],
    ['scroll_by(0, 300)', { kind: 'scroll', direction: 'down' }],
    ['wait_for_selector("#a")', { kind: 'wait' }],
    ['wait_for_selector("#a")\nget_text("#a")', { kind: 'read' }],
    ['# only a comment', { kind: 'other' }],
  ])('%j', (code, action) => {
    expect(scriptActions(code)).toEqual(action);
  });

  it('stays quick on a long text of calls', () => {
    const begun = performance.now();
    // Each piece is repeated to about 100,000 characters, such as 20,000 times "click", to catch
    // patterns whose backtracking grows out of hand on calls that never close.
    for (const piece of ['click', 'type(', 'scroll(', 'goto( ', 'fill(a,', '"'])
      scriptActions(piece.repeat(100_000 / piece.length));
    expect(performance.now() - begun).toBeLessThan(3000);
  });
});

it('labels the elements of a page', () => {
  const snapshot =
    '- button "Buy  now" [ref=e1]\n  * link [ref=@e2] -> /home\n- Menu "Menu" [ref=e3]\n- text "a"';
  // Inner spaces shrink to one, a link without a quoted name is cut at its arrow, a role equal to
  // the name is not repeated, and a line without a reference is skipped.
  expect([...snapshotRefs(snapshot)]).toEqual([
    ['e1', 'button “Buy now”'],
    ['e2', 'link'],
    ['e3', '“Menu”'],
  ]);
});

it('carries the page from step to step', () => {
  const steps = [
    step(
      'browser_open',
      { url: 'https://a.test' },
      { json: { title: 'Shop', snapshot: 'button "Buy" [ref=e1]' } },
    ),
    step('read_file', {}),
    step('browser_screenshot', {}, { images: ['https://a.test/1.png'], screenshotPath: '/tmp/1.png' }),
    step(
      'browser_exec',
      { code: 'x' },
      { json: { output: "{'url': 'https://b.test', 'title': '🟢 Cart'}" } },
    ),
    step('browser_click', { ref: 'e1' }, undefined, 'Buy it'),
    step('browser_click', { ref: 'e9' }, undefined, 'Buy it'),
  ];
  const frames = browserFrames(steps);
  // Six steps give five frames, since reading a file is no browser step. The script changes
  // address and title but brings no snapshot, so e1 still resolves through the first one; e9 is
  // unknown and falls back to the preview.
  expect(frames.map(({ url, title, target }) => [url, title, target])).toEqual([
    ['https://a.test', 'Shop', undefined],
    ['https://a.test', 'Shop', undefined],
    ['https://b.test', 'Cart', undefined],
    ['https://b.test', 'Cart', 'button “Buy”'],
    ['https://b.test', 'Cart', '“Buy it”'],
  ]);
  // The screenshot step has both an address and a path. The path wins, and it stays with later
  // frames together with the id of the step that made it.
  expect(frames.at(-1)).toMatchObject({
    image: undefined,
    imagePath: '/tmp/1.png',
    imageCallId: steps[2]?.id,
  });
});

it('names the browser', () => {
  const label = (name: string, browser?: string) => browserLabel(browserAction(name, { browser })!);
  // The given browser name counts only for the user's own browser.
  expect(label('browser_open', 'Safari')).toBe('Ruvo’s browser');
  expect([undefined, 'Safari', 'Arc'].map((browser) => label('browser.open', browser))).toEqual([
    'Your Chrome',
    'Your Safari',
    'Arc',
  ]);
});

it('counts the steps on a computer, with and without a picture', () => {
  const shots = computerShots([
    step('computer_use', {}),
    step('read_file', {}),
    step('computer_use', {}, { screenshotFile: 'f' }),
  ]);
  // The first computer step has no picture but still takes number 1; the file read takes none.
  expect(shots).toMatchObject([{ file: 'f', step: 2 }]);
});

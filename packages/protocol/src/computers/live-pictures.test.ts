import { expect, test } from 'vitest';
import { mergeScreensView, parseScreensView, ScreenInput } from './computer-screens';
import { newerPicture } from './picture-frames';
import { EMPTY_BROWSER_VIEW, mergeBrowserView, parseBrowserFrame, parseBrowserView } from './remote-browser';

const tab = {
  id: 't',
  title: '',
  url: '',
  active: true,
  loading: false,
  busy: false,
  openedBy: 'agent',
  handoff: null,
  lastActivityAt: 1,
};
const pointer = { tab: 't', x: 5, y: 5, w: 10, h: 10, kind: 'move', seq: 1, at: 1, source: 'agent' };
const view = (more: object) => ({ ...EMPTY_BROWSER_VIEW, tabs: [tab], pointer, ...more });

test('a view is taken whole or not at all', () => {
  expect(parseBrowserView(view({})).tabs).toHaveLength(1);
  const wrong: [object, string][] = [
    [{ tabs: [{ ...tab, busy: true, handoff: { message: '', at: 1 } }] }, 'a handed-off tab is never busy'],
    [{ tabs: [tab, { ...tab, active: false }] }, 'duplicate tab ids'],
    [{ tabs: [tab, { ...tab, id: 'u' }] }, 'ambiguous active tab'],
    [{ pointer: { ...pointer, x: 11 } }, 'pointer outside viewport'],
  ];
  for (const [more, message] of wrong) expect(() => parseBrowserView(view(more))).toThrow(message);
});

test('a picture is base64 and not too long', () => {
  const frame = { tab: 't', id: 0, w: 1, h: 1, at: 1, data: 'AAA=' };
  expect(parseBrowserFrame(frame)).toEqual(frame);
  for (const data of ['A-', 'A=A', 'A'.repeat(2_000_001)]) {
    expect(() => parseBrowserFrame({ ...frame, data })).toThrow();
  }
});

test('what is older is not taken', () => {
  const at = (epoch: string, seq: number) => ({ ...EMPTY_BROWSER_VIEW, epoch, seq });
  expect(mergeBrowserView(at('a', 500), at('b', 0)).epoch).toBe('b');
  expect(mergeBrowserView(at('a', 500), at('a', 499)).seq).toBe(500);
  const picture = { id: 9, at: 100 };
  expect(
    [
      { id: 3, at: 100 },
      { id: 3, at: 101 },
      { id: 9, at: 1 },
    ].map((next) => newerPicture(picture, next) === next),
  ).toEqual([false, true, true]);
});

test('what a newer server says of a computer is left out', () => {
  const device = {
    deviceId: 'd',
    name: 'Mac',
    os: 'mac',
    online: true,
    canView: true,
    sessions: [],
    activity: null,
    lastActivityAt: null,
  };
  const screens = parseScreensView({
    version: 1,
    seq: 4,
    devices: [{ ...device, computer: 7, paused: 'asleep' }],
  });
  expect(screens.devices[0]?.computer).toBeUndefined();
  expect(mergeScreensView({ ...screens, seq: 7 }, screens).seq).toBe(7);
  expect(() => parseScreensView({ version: 1, seq: 4, devices: [device, device] })).toThrow(
    'duplicate device ids',
  );
});

test.each([
  [{ type: 'click', fx: 1, fy: 0 }, true],
  [{ type: 'click', fx: 1.2, fy: 0 }, false],
  [{ type: 'scroll', dy: -6000 }, false],
  [{ type: 'text', text: '' }, false],
  [{ type: 'key', key: 'x'.repeat(31) }, false],
  [{ type: 'activate' }, true],
])('the input %j is right: %s', (input, isRight) =>
  expect(ScreenInput.safeParse(input).success).toBe(isRight),
);

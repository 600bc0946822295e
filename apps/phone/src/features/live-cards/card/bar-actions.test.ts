/*
 * Builds cards of a single node with the actions go and stop, and compares the ids that barActions
 * leaves a button for. No node refers to stop, so it is in every result; what varies is whether go
 * joins it, by the kind of picker, by hold, and by what is chosen, unsent or pressed.
 */
import type { CardNode, CardSpec } from '@ruvo/protocol/live-cards/card-spec';
import { expect, test } from 'vitest';
import { barActions } from './bar-actions';

const options = [
  { id: 'a', label: 'A', title: 'A' },
  { id: 'b', label: 'B', title: 'B' },
];
const choice = { type: 'choice', id: 'pick', action: 'go', options } as const;
/**
 * The third label keeps segmentedFor from drawing these as segments, so the picked option can be
 * pressed again.
 */
const long = [...options, { id: 'c', label: 'One that is too long for a segment' }];
const slots = [{ id: 'a', day: 'Mon', time: '9:00' }];

const inBar = (
  node: CardNode,
  held = false,
  values: [string, unknown][] = [],
  unsent: [string, unknown][] = [],
  pressed?: string,
) => {
  const actions = [
    { id: 'go', label: 'Go', hold: held },
    { id: 'stop', label: 'Stop' },
  ];
  const spec = { body: [{ type: 'section', children: [node] }], actions } as unknown as CardSpec;
  return barActions(spec, new Map(values), new Map(unsent), pressed).map(({ id }) => id);
};

test.each([
  ['picking an option sends it', choice, ['stop']],
  ['so does picking a time', { type: 'calendar_slots', id: 'pick', action: 'go', slots }, ['stop']],
  ['and in a comparison', { type: 'compare', id: 'pick', action: 'go', options }, ['stop']],
  ['picking one of several sends nothing', { ...choice, multi: true }, ['go', 'stop']],
] as [string, CardNode, string[]][])(
  'an action has a button unless a tap performs it: %s',
  (_, node, ids) => {
    expect(inBar(node)).toEqual(ids);
    // Holding takes go out of tapActions, so picking no longer performs it and the button is
    // needed even for a single pick.
    expect(inBar(node, true)).toEqual(['go', 'stop']);
  },
);

test('a chosen segment can’t be pressed again, so its action gets a button', () => {
  expect(inBar(choice, false, [['pick', 'a']])).toEqual(['go', 'stop']);
  expect(inBar({ ...choice, options: long }, false, [['pick', 'a']])).toEqual(['stop']);
});

test('a pick that was kept back can be sent by a button, which stays while that is awaited', () => {
  const picks: [string, unknown][] = [['pick', 'a']];
  // Here the unsent pick alone brings the button back. In the next line nothing is unsent any
  // more, and go stays because it is the pressed action.
  expect(inBar({ ...choice, options: long }, false, picks, picks)).toEqual(['go', 'stop']);
  expect(inBar({ ...choice, options: long }, false, picks, [], 'go')).toEqual(['go', 'stop']);
});

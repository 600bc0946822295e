/*
 * Checks that svgText reads percent-encoded and base64 drawings, even with a line break inside,
 * and gives null for an empty payload, broken encoding or any other start of the address.
 */
import { expect, test } from 'vitest';
import { svgText } from './svg-text';

const svg = '<svg><text>Café 東京</text></svg>';
const base64 = Buffer.from(svg).toString('base64');

test.each([
  [`data:image/svg+xml,${encodeURIComponent(svg)}`, svg],
  [`data:image/svg+xml;base64,${base64.slice(0, 20)}\n${base64.slice(20)}`, svg],
  [`data:image/svg+xml;charset=utf-8,${svg}`, null],
  [`DATA:image/svg+xml,${svg}`, null],
  ['data:image/svg+xml,', null],
  ['data:image/svg+xml,%', null],
  ['data:image/svg+xml;base64,%%%', null],
  ['https://page.example/a.svg', null],
])('%s', (address, text) => {
  expect(svgText(address)).toBe(text);
});

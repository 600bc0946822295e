/*
 * Checks how ids lead to art and how colours are lifted for the dark theme. The ids of a row are
 * tried in order, and those without usable art are passed over.
 */
import { describe, expect, it } from 'vitest';
import { BRAND_OF, brandLogo, brandMark } from './find-art';
import { lifted } from './lifted';

describe('the art of a service', () => {
  it.each([
    [['telegram_account'], 'telegram'],
    [['gemini'], 'googlegemini'],
    [[undefined, '', 'nobody', 'github'], 'github'],
    [['GitHub'], undefined],
    [['constructor'], undefined],
    [[], undefined],
  ])('%j has the mark %j', (ids, name) => {
    expect(brandMark(...ids)?.name).toBe(name);
  });

  it.each([
    [['kijiji', 'store'], 'kijiji'],
    [['nobody', 'monday'], 'monday'],
    // Its mask can't be drawn on a tile.
    [['antigravity'], undefined],
    [['antigravity', 'sendgrid'], 'sendgrid'],
    [['toString'], undefined],
  ])('%j has the logo %j', (ids, name) => {
    expect(brandLogo(...ids)?.name).toBe(name);
  });

  // Lists the aliases whose target is missing from the marks, so a failure names them.
  it('has a mark for every alias', () => {
    expect([...BRAND_OF.keys()].filter((id) => !brandMark(id))).toEqual([]);
  });
});

// Each channel becomes 0.72 of itself plus 71.4: 26 is 38, which gives 98.76 and so 99.
it.each([
  ['000000', 'rgb(71,71,71)'],
  ['FFFFFF', 'rgb(255,255,255)'],
  ['26A5E4', 'rgb(99,190,236)'],
])('#%s is lifted to %s in the dark', (hex, color) => {
  expect(lifted(hex)).toBe(color);
});

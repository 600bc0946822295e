/*
 * Pins the glyph lookups and their fallbacks: `toolGlyph` ends at the bolt and `outlineOf` at the
 * dots. 'constructor' is tried in both, since a plain object would find it on its prototype.
 */
import { expect, it } from 'vitest';
import { GLYPH_NAMES, outlineOf } from './glyphs';
import { toolGlyph } from './tool-glyphs';

it.each([
  ['brain', 'bookmark'],
  ['undo', 'refund'],
  ['github', 'branch'],
  ['chat', 'bubble'],
  ['file-edit', 'pen'],
  ['globe', 'globe'],
  ['', 'bolt'],
  [undefined, 'bolt'],
  ['constructor', 'bolt'],
])('a tool with the icon %j shows %s', (icon, glyph) => {
  expect(toolGlyph(icon)).toBe(glyph);
});

it.each(['Check', 'qr', 'constructor', ''])(
  'a glyph named %j, which does not exist, draws the dots',
  (name) => {
    expect(outlineOf(name)).toBe(outlineOf('dots'));
  },
);

// A set keeps equal outlines once, so two names that share a drawing bring the count below 52.
it('has a drawing of its own for each of its 52 names', () => {
  expect(new Set(GLYPH_NAMES.map(outlineOf)).size).toBe(52);
});

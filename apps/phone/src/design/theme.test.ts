/*
 * Pins what drawing code relies on: `applyScheme` changes the shared records without replacing
 * them, dim text stays readable on a hover fill, and `themed` builds lazily. The tokens are module
 * state that the tests share, so the hook below returns them to light after each one.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { contrast, over } from './color';
import { applyScheme, colors, depth, isDark, raise, shadow, themeVersion, type } from './theme';
import { themed } from './themed';

afterEach(() => applyScheme(false));

test('a switch overwrites the records in place, and back again leaves no trace', () => {
  const light = structuredClone({ colors, depth, raise, shadow, type });
  // `colors` must stay the same object, whereas `type.title` is a nested one that a switch
  // replaces, so a reference to it goes stale.
  const [record, title] = [colors, type.title];
  expect(applyScheme(false)).toBe(false);

  expect(applyScheme(true)).toBe(true);
  expect(isDark).toBe(true);
  expect(colors).toBe(record);
  expect(colors).toMatchObject({ bg: '#000000', irisSoft: '#9D90FF26', hairline: '#FFFFFF1a' });
  expect(type.title).not.toBe(title);
  expect(type.title.color).toBe('#F5F5F7');
  expect(raise).toMatchObject({ shadowOpacity: 0, elevation: 0 });
  expect(shadow.float).not.toHaveProperty('borderColor');

  applyScheme(false);
  expect({ colors, depth, raise, shadow, type }).toEqual(light);
});

test.each([false, true])('dim text can be read on what is filled, wherever that lies; dark: %s', (dark) => {
  applyScheme(dark);
  // The last two hex digits are the alpha: `1a` would be 26 / 255, about 0.1.
  const [fill, alpha] = [colors.hover.slice(0, 7), Number.parseInt(colors.hover.slice(7), 16) / 255];
  for (const below of [colors.bg, colors.surface, colors.float]) {
    expect(contrast(colors.textOnHover, over(fill, below, alpha))).toBeGreaterThan(4.5);
  }
});

test('themed styles are built when first read, and once after any number of switches', () => {
  const build = vi.fn(() => ({ card: { color: colors.text }, row: { gap: 4 } }));
  const styles = themed(build);
  expect(build).not.toHaveBeenCalled();
  expect([styles.card.color, styles.row.gap]).toEqual(['#0B0B10', 4]);
  expect(build).toHaveBeenCalledTimes(1);

  const version = themeVersion;
  applyScheme(true);
  applyScheme(false);
  applyScheme(true);
  // From light, the calls with true, false and true are three real switches, yet the spread below
  // builds only once more.
  expect(themeVersion).toBe(version + 3);
  expect({ ...styles }).toEqual({ card: { color: '#F5F5F7' }, row: { gap: 4 } });
  expect('card' in styles).toBe(true);
  expect(build).toHaveBeenCalledTimes(2);
});

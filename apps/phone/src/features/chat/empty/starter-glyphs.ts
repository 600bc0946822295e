import type { StarterIcon } from '@ruvo/protocol/starters/catalog';
import type { GlyphName } from '#/design/icons/glyphs';

/** Servers may send icons that this app doesn't know. */
export const STARTER_GLYPH: ReadonlyMap<string, GlyphName> = new Map<StarterIcon, GlyphName>([
  ['search', 'search'],
  ['plane', 'plane'],
  ['compose', 'pen'],
  ['file', 'file'],
  ['brain', 'brain'],
  ['home', 'home'],
  ['globe', 'globe'],
  ['code', 'code'],
  ['inbox', 'mail'],
  ['calendar', 'calendar'],
  ['chat', 'bubble'],
  ['github', 'branch'],
  ['cards', 'bookmark'],
  ['quiz', 'sparkle'],
  ['chart', 'list'],
  ['grade', 'pen'],
  ['school', 'bookmark'],
]);

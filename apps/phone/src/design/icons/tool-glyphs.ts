/*
 * Translates icon ids into glyph names through one fixed map. Some ids differ from the glyph they
 * get, such as 'brain' for the bookmark, so an id can't be used as a glyph name directly.
 */
import type { GlyphName } from './glyphs';

/** Our glyphs by the icon ids that the server sends with tool calls and live cards. */
export const TOOL_GLYPHS: ReadonlyMap<string, GlyphName> = new Map([
  ['globe', 'globe'],
  ['cursor', 'cursor'],
  ['keyboard', 'keyboard'],
  ['scroll', 'scroll'],
  ['camera', 'camera'],
  ['terminal', 'terminal'],
  ['code', 'code'],
  ['file', 'file'],
  ['file-edit', 'pen'],
  ['search', 'search'],
  ['brain', 'bookmark'],
  ['send', 'send'],
  ['mail', 'mail'],
  ['calendar', 'calendar'],
  ['card', 'card'],
  ['image', 'image'],
  ['laptop', 'laptop'],
  ['list', 'list'],
  ['sparkle', 'sparkle'],
  ['key', 'key'],
  ['clock', 'clock'],
  ['home', 'home'],
  ['music', 'music'],
  ['github', 'branch'],
  ['tabs', 'tabs'],
  ['download', 'download'],
  ['wrench', 'wrench'],
  ['chat', 'bubble'],
  ['eye', 'eye'],
  ['undo', 'refund'],
  ['link', 'link'],
]);

/**
 * A missing id and an unknown one both end at the bolt, so callers get a glyph name in either
 * case.
 */
export const toolGlyph = (icon?: string): GlyphName => TOOL_GLYPHS.get(icon ?? '') ?? 'bolt';

// Finds the art of an outside service by the ids under which it may be known.
import { BRAND_LOGOS, type BrandLogo, type LogoNode } from './brand-logos';
import { BRAND_MARKS, type BrandMark } from './brand-marks';

type Ids = readonly (string | undefined)[];

/** Logos that other ids stand for. */
export const LOGO_OF: ReadonlyMap<string, string> = new Map();

/** Marks that other ids stand for. */
export const BRAND_OF: ReadonlyMap<string, string> = new Map([
  ['booking', 'bookingdotcom'],
  ['chrome', 'googlechrome'],
  ['claude-code', 'claude'],
  ['claude_code', 'claude'],
  ['codex', 'openai'],
  ['facebook_marketplace', 'facebook'],
  ['gemini', 'googlegemini'],
  ['google_classroom', 'googleclassroom'],
  ['home_assistant', 'homeassistant'],
  ['telegram_account', 'telegram'],
]);

const DRAWABLE = ['path', 'g', 'rect', 'circle', 'ellipse', 'polygon'] as const;
export type DrawableKind = (typeof DRAWABLE)[number];

const isDrawable = ([kind, , children = []]: LogoNode): boolean =>
  DRAWABLE.some((drawable) => drawable === kind) && children.every(isDrawable);

function firstOf<Art>(
  ids: Ids,
  aliases: ReadonlyMap<string, string>,
  table: ReadonlyMap<string, Art>,
  fits: (art: Art) => boolean = () => true,
) {
  for (const id of ids) {
    if (!id) continue;
    const name = aliases.get(id) ?? id;
    const art = table.get(name);
    if (art && fits(art)) return { name, art };
  }
}

/** The first logo that exists and can be drawn. */
export function brandLogo(...ids: Ids): { name: string; logo: BrandLogo } | undefined {
  const found = firstOf(ids, LOGO_OF, BRAND_LOGOS, ({ nodes }) => nodes.every(isDrawable));
  return found && { name: found.name, logo: found.art };
}

export function brandMark(...ids: Ids): { name: string; mark: BrandMark } | undefined {
  const found = firstOf(ids, BRAND_OF, BRAND_MARKS);
  return found && { name: found.name, mark: found.art };
}

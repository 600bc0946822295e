import { type EduLink, parseEduLink } from '@ruvo/protocol/learning/edu-link';

export interface EduLinkMatch extends EduLink {
  label: string;
  href: string;
  index: number;
}

const TARGET = /\]\((morvane-[a-z]+:[\da-f-]{36})\)/g;

/** The links to study items in a markdown text. */
export function findEduLinks(text: string): EduLinkMatch[] {
  const found: EduLinkMatch[] = [];
  let from = 0;
  for (const { 0: target, 1: href = '', index: end } of text.matchAll(TARGET)) {
    // The label reaches back to the first bracket after whatever would have ended it.
    const before = text.slice(from, end);
    const start = from + Math.max(before.lastIndexOf(']'), before.lastIndexOf('\n')) + 1;
    const index = text.indexOf('[', start);
    const link = parseEduLink(href);
    if (link && index >= 0 && index < end)
      found.push({ ...link, label: text.slice(index + 1, end), href, index });
    from = end + target.length;
  }
  return found;
}

/** Whether a link means a study item, even one that doesn't exist. */
export const isMorvaneHref = (href: string) => /^\s*morvane-[a-z]+:/.test(href);

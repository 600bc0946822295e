/*
 * Sorts what a paragraph links to or embeds into stored files, pictures, machine paths and study
 * items, and notes whether any words remain. Emphasis is unpacked first, so a link within bold
 * text counts like a bare one. Files and paths are gathered once each in the order of their first
 * mention, while pictures and study items keep their repeats.
 */
import { mediaPathOf } from '@ruvo/protocol/files/media-links';
import { ostrelFileId } from '@ruvo/protocol/files/stored-file-link';
import { unmarkedName } from '@ruvo/protocol/files/unmarked-name';
import { parseEduLink } from '@ruvo/protocol/learning/edu-link';
import type { Inline } from './blocks';
import type { EduCard } from './card-owners';

export interface MediaSet {
  /** Stored files. */
  files: { id: string; name: string }[];
  /** `file` names a stored picture. */
  images: { src: string; alt: string; file?: string }[];
  /** Files on the assistant's machine. */
  paths: string[];
  edu: EduCard[];
  /** The paragraph holds nothing else. */
  onlyMedia: boolean;
}

/** What a paragraph shows beside its words. */
export function mediaOf(tokens: readonly Inline[]): MediaSet {
  const files = new Map<string, string>();
  const paths = new Set<string>();
  const images: MediaSet['images'] = [];
  const edu: EduCard[] = [];
  let hasWords = false;

  for (const token of flatInline(tokens)) {
    if (token.type === 'image') {
      images.push({ src: token.href, alt: token.text, file: ostrelFileId(token.href) ?? undefined });
    } else if (token.type === 'link') {
      const { href, text } = token;
      const id = ostrelFileId(href);
      const path = mediaPathOf(href);
      const item = parseEduLink(href);
      // The first match decides the kind. A file linked twice keeps its first name, even where
      // that is the fallback "File". A link of no known kind counts as words.
      if (id) files.set(id, files.get(id) ?? (text || 'File'));
      else if (path) paths.add(path);
      else if (item) edu.push({ ...item, label: text.trim() });
      else hasWords = true;
    } else if (token.type !== 'br' && !(token.type === 'text' && token.text.trim() === '')) {
      // Line breaks and blank text between two files don't make a paragraph wordy.
      hasWords = true;
    }
  }

  // Without this count an empty paragraph, which has no words either, would pass as onlyMedia.
  const count = files.size + paths.size + images.length + edu.length;
  return {
    files: [...files].map(([id, name]) => ({ id, name: unmarkedName(name) })),
    images,
    paths: [...paths],
    edu,
    onlyMedia: count > 0 && !hasWords,
  };
}

/** The tokens with everything that is bold, slanted or struck through unpacked. */
export const flatInline = (tokens: readonly Inline[]): Inline[] =>
  tokens.flatMap((token) =>
    token.type === 'strong' || token.type === 'em' || token.type === 'del'
      ? flatInline(token.tokens)
      : [token],
  );

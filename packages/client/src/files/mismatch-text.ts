/*
 * Builds a short and a long warning for a file whose contents don't match its extension. The
 * phrase for the contents goes through `say` on its own, and its result is then put into the long
 * sentence, so a translator meets the two as separate texts.
 */
import { fill } from '@ruvo/protocol/values/fill';
import type { ContentMismatch } from './content-kind';

/**
 * Keyed by every value of `actual`, so a new kind of contents doesn't compile until it has a
 * phrase here.
 */
export const CONTENT_PHRASES: Readonly<Record<ContentMismatch['actual'], string>> = {
  text: 'contains plain text',
  image: 'contains an image',
  pdf: 'contains a PDF',
  zip: 'looks like a zip archive or an Office document',
  ole: 'looks like an older Office file or a password-protected document',
  media: 'looks like a video, audio or HEIC photo',
  binary: 'its contents look like a different format',
};

/** A warning for a file that isn't what its name says. `say` translates. */
export function mismatchText({ ext, actual }: Pick<ContentMismatch, 'ext' | 'actual'>, say = fill) {
  const values = { ext, type: ext.toUpperCase(), contents: say(CONTENT_PHRASES[actual], {}) };
  return {
    short: say('Doesn’t look like a {type}', values),
    text: say(
      'This file is named .{ext} but {contents}. Ruvo may not be able to read it as a {type}.',
      values,
    ),
  };
}

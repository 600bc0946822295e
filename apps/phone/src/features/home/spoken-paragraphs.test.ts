/*
 * Checks how Markdown falls into paragraphs of spoken words, and that nothing is split where a
 * construct spans several of them.
 */
import { expect, test } from 'vitest';
import { spokenParagraphs } from './spoken-paragraphs';

test.each([
  ['One **two**\nthree\n\nfour', ['One two three', 'four']],
  ['# Title\n\nText:\n- [one](x)\n- two\n1. three', ['Title', 'Text:', 'one', 'two', '1. three']],
  ['Look\n\n![a picture](x)\n\nthere', ['Look', 'there']],
  ['So:\n\n```\none\n\ntwo\n```', ['So:', 'code block.']],
  // The picture's words reach over both, so that they can't be told apart.
  ['one ![a\n\nb](x) two', ['one two']],
])('%o is shown as %o', (text, paragraphs) => {
  const spoken = spokenParagraphs(text);
  expect(spoken.map((words) => words.map(({ word }) => word).join(' '))).toEqual(paragraphs);
  // Places run on across paragraphs, as 0, 1, 2 and then 3 for "four" in the first case, because
  // each paragraph is a slice of the whole text's words.
  const places = spoken.flat().map(({ index }) => index);
  expect(places).toEqual(places.map((_, place) => place));
});

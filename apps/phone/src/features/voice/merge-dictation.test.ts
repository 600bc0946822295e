/*
 * Expects one blank between a draft and dictated words, except after whitespace or between two
 * unspaced characters, and none when either side is empty.
 */
import { expect, test } from 'vitest';
import { mergeDictation } from './merge-dictation';

test.each([
  ['Hello', ' world ', 'Hello world'],
  ['Hello ', 'world', 'Hello world'],
  ['Hello\n', 'world', 'Hello\nworld'],
  ['', ' ', ''],
  ['Hello ', ' ', 'Hello '],
  ['', ' world', 'world'],
  ['今日は', '天気がいい', '今日は天気がいい'],
  ['今日は', 'OK', '今日は OK'],
])('"%s" and "%s"', (draft, dictated, text) => {
  expect(mergeDictation(draft, dictated)).toBe(text);
});

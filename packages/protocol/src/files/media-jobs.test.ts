/*
 * Checks the helpers around media jobs: ids taken from links, progress as a percentage, addresses
 * that may be opened, and subtitles turned into WebVTT.
 */
import { expect, test } from 'vitest';
import {
  downloadPercent,
  ostrelDownloadId,
  ostrelTitleId,
  safeProviderUrl,
  trailerEmbedUrl,
} from './media-jobs';
import { srtToVtt, subtitleLang } from './subtitles';

test('links name jobs and titles', () => {
  expect(ostrelDownloadId('ostrel-download:m_0123456789?x#y')).toBe('m_0123456789');
  expect(ostrelTitleId('ostrel-title:w_abcdef0123')).toBe('w_abcdef0123');
  // One digit too many, a capital letter and a missing scheme are each refused.
  const others = ['ostrel-download:m_01234567890', 'ostrel-download:m_012345678A', 'm_0123456789', null];
  expect(others.map(ostrelDownloadId)).toEqual(others.map(() => null));
});

// Percentages round down, so 2 of 3 is 66, and stop at 100. A total of 0 gives null. While
// converting, only `convertPct` counts.
test.each([
  [{ progress: { done: 7, total: 3 } }, 100],
  [{ progress: { total: 3 } }, 0],
  [{ progress: { done: 2, total: 3 } }, 66],
  [{ progress: { done: 2, total: 0 } }, null],
  [{ state: 'converting', progress: { done: 2, total: 3 } }, null],
  [{ state: 'converting', progress: { convertPct: 12 } }, 12],
  [{}, null],
])('%j is done by %s percent', (job, percent) => {
  expect(downloadPercent(job)).toBe(percent);
});

test('only addresses that are safe to open come through', () => {
  expect(safeProviderUrl('HTTPS://Films.example')).toBe('https://films.example/');
  expect(
    ['http://films.example', 'films.example', 'javascript:alert(1)', '', null].map(safeProviderUrl),
  ).toEqual(Array(5).fill(null));
  expect(trailerEmbedUrl('abc-DEF_123')).toMatch(/^https:\/\/.+\/embed\/abc-DEF_123\?autoplay=1&rel=0$/);
  expect(['abc-DEF_1234', 'abc/DEF_123', ''].map(trailerEmbedUrl)).toEqual([null, null, null]);
});

test('subtitles become WebVTT', () => {
  // The comma turns into a point only in the timing line; "2,345" in the spoken text keeps its
  // own.
  expect(srtToVtt('\uFEFF1\r\n0:00:01,500 --> 00:00:02,000\r\nOne, 2,345\r\n\r\n')).toBe(
    'WEBVTT\n\n1\n0:00:01.500 --> 00:00:02.000\nOne, 2,345\n',
  );
  // An existing header is not doubled, and a lone carriage return ends a line.
  expect(srtToVtt('WEBVTT\r\rHello')).toBe('WEBVTT\n\nHello\n');
  expect(['film.PT-br.SRT', 'film.eng.vtt', 'film.srt', 'film.en.txt'].map(subtitleLang)).toEqual([
    'pt-br',
    'eng',
    null,
    null,
  ]);
});

/*
 * Builds tiny sound files byte by byte and checks the rate and channels that soundFormat finds in
 * them. Helpers nest the boxes of the m4a, the other kinds are written out flat, and a slicing
 * reader takes the place of a file.
 */
import { expect, test } from 'vitest';
import { soundFormat } from './sound-format';

const bytes = (...parts: (string | number[])[]) =>
  parts.flatMap((part) =>
    typeof part === 'string' ? Array.from(part, (_, at) => part.charCodeAt(at)) : part,
  );

/**
 * The length includes the 8 bytes of the header, so 12 bytes of content give 0, 0, 0, 20.
 */
const box = (name: string, content: number[]) =>
  bytes([0, 0, (content.length + 8) >> 8, (content.length + 8) & 255], name, content);

const zeros = (count: number) => new Array<number>(count).fill(0);

/** 44100 and two channels, as phones record. */
const ENTRY = bytes(zeros(8), zeros(4), 'mp4a', zeros(16), [0, 2], zeros(6), [0xac, 0x44, 0, 0]);
/**
 * Wraps from the inside out, with a free box before each child that the search must skip.
 */
const DESCRIPTION = ['stbl', 'minf', 'mdia', 'trak', 'moov'].reduce(
  (content, name) => box(name, box('free', zeros(12)).concat(content)),
  box('stsd', ENTRY),
);

// In the mp3, the tag's length 1, 2 means 128 + 2 = 130 bytes, so the frame begins at 10 + 130 =
// 140.
test.each([
  // The sound comes first, and says its length in a long number.
  [
    'm4a',
    [...box('ftyp', zeros(16)), ...bytes([0, 0, 0, 1], 'mdat', zeros(7), [24], zeros(8)), ...DESCRIPTION],
    { sampleRate: 44_100, audioChannels: 2 },
  ],
  [
    'wav',
    bytes(
      'RIFF',
      zeros(4),
      'WAVE',
      'JUNK',
      [3, 0, 0, 0],
      zeros(4),
      'fmt ',
      [16, 0, 0, 0, 1, 0, 1, 0, 0x80, 0xbb, 0, 0],
    ),
    { sampleRate: 48_000, audioChannels: 1 },
  ],
  [
    'mp3',
    bytes('ID3', [4, 0, 0, 0, 0, 1, 2], zeros(130), [0xff, 0xf3, 0x44, 0xc4]),
    { sampleRate: 24_000, audioChannels: 1 },
  ],
  ['something else', bytes('caff', zeros(60)), undefined],
  ['half a file', box('ftyp', zeros(16)), undefined],
])('the pace and the channels of %s', (_, file, format) => {
  const read = (start: number, length: number) => Uint8Array.from(file.slice(start, start + length));
  expect(soundFormat(read)).toEqual(format);
});

/*
 * Plays the phone's voice by hand to check how a text is read aloud. The mocked utter only stores
 * each piece with its handlers; a test then calls those of the latest piece or moves the played
 * clock, and looks at which words and which end were told. The tables check the functions that
 * clean, cut and time a text on their own.
 */
import './testing/mock-voice';
import { beforeEach, expect, test, vi } from 'vitest';
import type { UtteranceHandlers } from '#/platform/utterance';
import { takeSentences } from './sentences';
import { speak } from './speak';
import { speakable } from './speakable';
import { speechPieces } from './speech-pieces';
import { clock } from './testing/played-clock';
import { estimateTimings, wordAt, wordSpans } from './word-times';

interface Utterance extends UtteranceHandlers {
  text: string;
}

/**
 * Hoisted, because vi.mock is moved above the imports and its factory needs this object. Tests
 * change it in place, so that the mock sees the change.
 */
const voice = vi.hoisted(() => ({ said: [] as Utterance[], isHushed: false }));
vi.mock('#/platform/speech-output', () => ({
  LONGEST_UTTERANCE: 30,
  utter: (text: string, _: number, handlers: UtteranceHandlers) => voice.said.push({ text, ...handlers }),
  hush: () => {
    voice.isHushed = true;
  },
}));

const onWord = vi.fn<(index: number) => void>();
const onDone = vi.fn<() => void>();
const latest = () => voice.said.at(-1)!;
const words = () => onWord.mock.calls.flat();

beforeEach(() => {
  Object.assign(voice, { said: [], isHushed: false });
  vi.clearAllMocks();
});

// "Hello," is due at 0 ms and "world." at 510. A boundary without a number leaves the timers
// running; the one at 14, where "How" starts, cancels them and tells word 2.
test('words are told by their likely time until the voice tells them itself', async () => {
  speak('**Hello,** world. How are you?', { onWord, onDone });
  latest().onStart();
  await clock.advance(510);
  expect(words()).toEqual([0, 1]);
  latest().onBoundary(undefined);
  latest().onBoundary(14);
  await clock.advance(5000);
  expect(words()).toEqual([0, 1, 2]);
  latest().onEnd();
  expect(onDone).toHaveBeenCalledOnce();
});

// The dot in "3.5" has no blank after it and ends no sentence, so the second cut falls after the
// last blank within 30 characters. The pieces begin with words 0, 5 and 10.
test('a long text is said piece by piece, and its words keep their places', () => {
  speak('The first one is short. The second one takes 3.5 hours or somewhat longer.', { onWord, onDone });
  const texts: string[] = [];
  while (onDone.mock.calls.length === 0) {
    texts.push(latest().text);
    latest().onBoundary(0);
    latest().onEnd();
  }
  expect(texts).toEqual([
    'The first one is short. ',
    'The second one takes 3.5 ',
    'hours or somewhat longer.',
  ]);
  expect(words()).toEqual([0, 5, 10]);
});

// In the first row the comma at 8 would fit into 10 letters, too, but a sentence end goes first.
test.each([
  [10, '明天有雨。|请带伞，提前出门。'],
  [8, '请提前出门，|带上雨伞，|注意安全。'],
  [8, '「はい。」|と言った。'],
  [16, 'कल बारिश होगी। |छाता रखें।'],
])('a voice that takes %i letters gets %s', (longest, pieces) => {
  expect(speechPieces(pieces.replaceAll('|', ''), longest).join('|')).toBe(pieces);
});

// The wait is ten seconds plus twice the estimated time of what is left, and a boundary starts it
// anew: after offset 24 only six characters count.
test('a voice is waited for as long as it goes on, also where a sentence has no blanks', async () => {
  speak('今天天气很好'.repeat(5), { onDone });
  latest().onStart();
  await clock.advance(20_000);
  latest().onBoundary(24);
  await clock.advance(12_000);
  expect(onDone).not.toHaveBeenCalled();
  await clock.advance(10_000);
  expect(onDone).toHaveBeenCalledOnce();
});

test.each([
  ['is stopped', () => latest().onEnd()],
  ['is stopped and doesn’t say so', () => clock.advance(1000)],
])('a speech that %s is done', async (_, report) => {
  const speech = speak('The first one is short. The second one is not much longer.', { onDone });
  speech.stop();
  await report();
  expect(onDone).toHaveBeenCalledOnce();
  expect(voice.said).toHaveLength(1);
  // Phones that are still getting their voice ready begin all the same.
  voice.isHushed = false;
  latest().onStart();
  // The flag was reset, so this hush comes from the late start and not from stop.
  expect(voice.isHushed).toBe(true);
});

// Without onStart, ten seconds of silence end the speech. A picture leaves nothing to say, so its
// end comes from a timer of 0 ms.
test('a phone without a voice is done, too', async () => {
  speak('Hello', { onDone });
  await clock.advance(10_000);
  expect(onDone).toHaveBeenCalledOnce();
  speak('![a picture](x)', { onDone });
  await clock.advance(0);
  expect(onDone).toHaveBeenCalledTimes(2);
});

test.each([
  ['# Title\n- **bold** and [docs](x)', 'Title bold and docs'],
  ['```\nnpm test\n```', 'code block.'],
  ['Run `npm test` ![chart](a.png) _now_', 'Run npm test now'],
  ['See [Lisbon](https://wiki.example/Lisbon_(city)).', 'See Lisbon.'],
])('%o is read as "%s"', (text, spoken) => {
  expect(speakable(text)).toBe(spoken);
});

// Offset 2 is the blank after "ab" and counts for the next word; 99 is past the end and counts for
// the last.
test('times and places of words', () => {
  const hello = wordSpans('Hello, world.');
  expect([estimateTimings(hello), estimateTimings(hello, 2)]).toEqual([
    [0, 510],
    [0, 255],
  ]);
  expect([0, 2, 99].map((at) => wordAt(wordSpans('ab cd'), at))).toEqual([0, 1, 1]);
  expect(wordAt([], 0)).toBe(-1);
});

// A line break ends a sentence without any mark, but marks with nothing before them are none.
test.each([
  ['Hi there. How are', ['Hi there.'], 'How are'],
  ['Wait... what?! ok', ['Wait...', 'what?!'], 'ok'],
  ['...', [], '...'],
  ['A list\n\nHe said "no." Then', ['A list', 'He said "no."'], 'Then'],
])('%o holds the sentences %j', (text, sentences, rest) => {
  expect(takeSentences(text)).toEqual({ sentences, rest });
});

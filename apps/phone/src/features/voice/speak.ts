import { clock } from '#/platform/clock';
import { hush, LONGEST_UTTERANCE, utter } from '#/platform/speech-output';
import { speakable } from './speakable';
import { speechPieces } from './speech-pieces';
import { estimateTimings, speechMs, type WordSpan, wordAt, wordSpans } from './word-times';

interface SpeakOptions {
  rate?: number;
  /** The word that is being said, by its place in `wordSpans(speakable(text))`. */
  onWord?: (index: number) => void;
  /** Always comes, also for what was stopped or couldn't be said. */
  onDone?: () => void;
}

export interface SpeechHandle {
  stop: () => void;
}

/** A voice that says nothing for so long says nothing at all: phones without one, and broken ones, don't tell. */
const SILENT_MS = 10_000;
const STOPS_WITHIN_MS = 1000;

/** What the phone says at the moment: it has one voice. */
let current: SpeechHandle | undefined;

/** Ends whatever is being read. */
export const beQuiet = () => current?.stop();

/** Reads a markdown text aloud, in place of what is being read. */
export function speak(text: string, { rate = 1, onWord, onDone }: SpeakOptions = {}): SpeechHandle {
  beQuiet();
  const spoken = speakable(text);
  const words = wordSpans(spoken);
  const pieces = speechPieces(spoken, LONGEST_UTTERANCE);
  let isWanted = true;
  let isOver = false;
  let cancelWords = () => {};
  let cancelWait = () => {};
  const finish = () => {
    if (isOver) return;
    isOver = true;
    isWanted = false;
    if (current === speech) current = undefined;
    cancelWords();
    cancelWait();
    onDone?.();
  };
  const speech: SpeechHandle = {
    stop() {
      if (!isWanted) return;
      isWanted = false;
      cancelWords();
      hush();
      cancelWait();
      cancelWait = clock.after(STOPS_WITHIN_MS, finish);
    },
  };
  const waitFor = (ms: number) => {
    cancelWait();
    cancelWait = clock.after(ms, () => {
      hush();
      finish();
    });
  };

  const say = (start: number) => {
    const piece = pieces.shift();
    if (piece === undefined || !isWanted) return finish();
    const end = start + piece.length;
    const own = words.filter((word) => word.start >= start && word.start < end);
    let tellsWords = false;
    const waitForRest = (at: number) => waitFor(SILENT_MS + 2 * speechMs(piece.slice(at), rate));
    waitFor(SILENT_MS);
    utter(piece, rate, {
      onStart() {
        // It was stopped before it had begun, and begins all the same.
        if (!isWanted) return hush();
        waitForRest(0);
        cancelWords = wordTimers(own, rate, (index) => onWord?.(index));
      },
      onBoundary(at) {
        if (typeof at !== 'number' || !isWanted) return;
        if (!tellsWords) cancelWords();
        tellsWords = true;
        waitForRest(at);
        onWord?.(wordAt(words, start + at));
      },
      onEnd() {
        cancelWords();
        say(end);
      },
    });
  };
  current = speech;
  if (pieces.length > 0) say(0);
  else clock.after(0, finish);
  return speech;
}

/** Tells the words by when they are likely to be said. */
function wordTimers(words: WordSpan[], rate: number, tell: (index: number) => void) {
  const timers = estimateTimings(words, rate).map((ms, at) => clock.after(ms, () => tell(words[at]!.index)));
  return () => {
    for (const cancel of timers) cancel();
  };
}

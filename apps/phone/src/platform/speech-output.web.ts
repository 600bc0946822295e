import type { UtteranceHandlers } from './utterance';

/** Some voices of Chrome fall silent for good after a quarter of a minute. */
export const LONGEST_UTTERANCE = 180;

/** Browsers forget the handlers of a text that nobody holds. */
let current: SpeechSynthesisUtterance | undefined;

export function utter(text: string, rate: number, { onStart, onBoundary, onEnd }: UtteranceHandlers) {
  if (!('speechSynthesis' in globalThis)) return void setTimeout(onEnd);
  current = new SpeechSynthesisUtterance(text);
  current.rate = rate;
  current.onstart = onStart;
  current.onboundary = ({ name, charIndex }) => name === 'word' && onBoundary(charIndex);
  current.onend = onEnd;
  current.onerror = onEnd;
  speechSynthesis.speak(current);
}

/** Ends whatever the browser is saying. */
export const hush = () => globalThis.speechSynthesis?.cancel();

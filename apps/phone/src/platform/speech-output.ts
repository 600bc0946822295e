import { maxSpeechInputLength, speak, stop } from 'expo-speech';
import type { UtteranceHandlers } from './utterance';

/** The synthesizer drops a longer text without a word. */
export const LONGEST_UTTERANCE = maxSpeechInputLength;

export function utter(text: string, rate: number, { onStart, onBoundary, onEnd }: UtteranceHandlers) {
  speak(text, {
    rate,
    // An iPhone's silent switch would silence it, and music that it interrupts would stay away.
    useApplicationAudioSession: false,
    onStart,
    onBoundary: (event: { charIndex?: unknown }) => onBoundary(event.charIndex),
    onDone: onEnd,
    onStopped: onEnd,
    onError: onEnd,
  });
}

/** Ends whatever the phone is saying for the app. */
export const hush = () => void stop().catch(() => {});

import type { Page } from '@playwright/test';

declare global {
  interface Window {
    voice: { text: () => string | null; reach: (word: string) => void; end: () => void };
  }
}

/** Gives the browser a voice that says nothing by itself: the test says how far it is. */
export const playVoice = (page: Page) =>
  page.addInitScript(() => {
    let said: SpeechSynthesisUtterance | null = null;
    const end = () => {
      const ended = said;
      said = null;
      ended?.onend?.(new Event('end') as SpeechSynthesisEvent);
    };
    const speechSynthesis = {
      speak(utterance: SpeechSynthesisUtterance) {
        said = utterance;
        utterance.onstart?.(new Event('start') as SpeechSynthesisEvent);
      },
      cancel: () => setTimeout(end),
    };
    Object.defineProperty(window, 'speechSynthesis', { value: speechSynthesis });
    window.voice = {
      text: () => said?.text ?? null,
      reach(word) {
        const event = { name: 'word', charIndex: said?.text.indexOf(word) };
        said?.onboundary?.(event as SpeechSynthesisEvent);
      },
      end,
    };
  });

/** What is being said, or null. */
export const saidNow = (page: Page) => page.evaluate(() => window.voice.text());

/** The voice has come to this word. */
export const reachWord = (page: Page, word: string) =>
  page.evaluate((next) => window.voice.reach(next), word);

export const endSpeech = (page: Page) => page.evaluate(() => window.voice.end());

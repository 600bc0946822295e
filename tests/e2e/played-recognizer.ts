import type { Page } from '@playwright/test';

/** What the browser's recognizer tells the page. */
interface Heard {
  text: string;
  isFinal?: boolean;
}

declare global {
  interface Window {
    played: Record<'hear' | 'hearLast', (results: Heard[]) => void> & { language: () => string | null };
  }
}

/** Gives the browser a microphone and a recognizer that hears what the test says. Nobody has allowed them yet. */
export const playRecognizer = (page: Page) =>
  page.addInitScript(() => {
    let listening: Recognizer | null = null;
    let last: Heard[] | null = null;
    class Recognizer {
      lang = '';
      settled = 0;
      onresult?: (event: object) => void;
      onend?: () => void;
      start() {
        listening = this;
      }
      stop() {
        listening = null;
        setTimeout(() => {
          if (last) this.hear(last);
          last = null;
          this.onend?.();
        }, 100);
      }
      abort = this.stop;
      hear(heard: Heard[]) {
        const results = heard.map(({ text, isFinal = false }) =>
          Object.assign([{ transcript: text, confidence: 0.9 }], { isFinal }),
        );
        this.onresult?.({ resultIndex: this.settled, results });
        this.settled = results.filter(({ isFinal }) => isFinal).length;
      }
    }
    const { mediaDevices, permissions } = navigator;
    mediaDevices.enumerateDevices = async () => [{ kind: 'audioinput' } as MediaDeviceInfo];
    mediaDevices.getUserMedia = async () => new MediaStream();
    permissions.query = async () => ({ state: 'prompt' }) as PermissionStatus;
    Object.assign(window, {
      SpeechRecognition: Recognizer,
      played: {
        hear: (results: Heard[]) => listening?.hear(results),
        hearLast(results: Heard[]) {
          last = results;
        },
        language: () => listening?.lang ?? null,
      },
    });
  });

/** The recognizer will hear this once it is stopped. */
export const hearLast = (page: Page, text: string) =>
  page.evaluate((said) => window.played.hearLast([{ text: said, isFinal: true }]), text);

/** The recognizer hears this: all of it since it began to listen, and a new text in place of each guess. */
export const hear = (page: Page, ...results: (string | Heard)[]) =>
  page.evaluate(
    (all) => window.played.hear(all),
    results.map((result) => (typeof result === 'string' ? { text: result } : result)),
  );

import { createStore } from 'zustand/vanilla';
import { hearsRoom } from '#/features/voice/listen';
import { type SpeechHandle, speak } from '#/features/voice/speak';

interface Reading {
  turnId: string;
  text: string;
  /** The word that is being said, by its place in what is spoken. */
  word: number;
}

/** Reads answers aloud, and tells how far it is. */
export class ReadAloud {
  /** Null while nothing is read. */
  readonly view = createStore<Reading | null>(() => null);
  #speech?: SpeechHandle;

  /** Nobody is talked over. */
  read(turnId: string, text: string) {
    this.stop();
    if (hearsRoom()) return;
    const tell = (word: number | null) => {
      if (this.view.getState()?.turnId !== turnId) return;
      this.view.setState(word === null ? null : { turnId, text, word }, true);
    };
    this.view.setState({ turnId, text, word: 0 }, true);
    this.#speech = speak(text, { onWord: tell, onDone: () => tell(null) });
  }

  stop() {
    // Its end may be told late.
    this.view.setState(null, true);
    this.#speech?.stop();
  }
}

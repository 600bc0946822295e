/** What a synthesizer tells of a text that it was given. */
export interface UtteranceHandlers {
  onStart: () => void;
  /** The character with which the next word begins. Not every voice knows. */
  onBoundary: (at: unknown) => void;
  /** It was spoken, stopped or refused. */
  onEnd: () => void;
}

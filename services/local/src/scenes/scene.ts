import type { Play } from '../run';

/** Something that the scripted assistant can show. */
export interface Scene {
  /** The words in a message that ask for it. */
  cue: string;
  /** What the list of scenes says about it. */
  shows: string;
  /** In a chat on Auto it goes ahead without a question. */
  asks?: true;
  play: Play;
}

// What the steps and the checks of one life share.
import type { Control } from '@ruvo/local-service/control-client';
import type { Phone } from '../device/phone';

/** A text that was written, and what its writer did with it. */
export interface Written {
  text: string;
  field: string;
  sent: boolean;
  /** Given up: deleted, overwritten, or gone with the account. */
  dropped: boolean;
  /** How often it may have been sent anew. */
  again: number;
}

export interface Life {
  phone: Phone;
  /** The address of the service. */
  server: string;
  control: Control;
  /** Ends the app in the middle of everything, and starts it again. */
  restart(): Promise<void>;
  /** By their marks. */
  written: Map<string, Written>;
  isDark: boolean;
  isOffline: boolean;
  tokensExpiredAt: number;
  /** The screen says that the account was signed out. */
  isSignedOut: boolean;
  /** What this step's choices hang on, and the mark of what it writes. */
  seed: string;
  mark: string;
  /** Notes what the screen says beside a message that didn't reach the service. */
  noteWaiting(state: string): void;
}

/** Takes a step, and tells it in words. Nothing when it isn't possible now. */
export type Step = (life: Life) => Promise<string | undefined>;

/** Something that is not as it must be. */
export class Trouble extends Error {}

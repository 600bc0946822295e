// How other features offer notifications. There are none until their own feature puts its functions in place, which it does
// before anything shows them: so the hook among them can be called like any other.

type PushResult = { ok: true } | { ok: false; reason: 'unavailable' | 'denied' | 'failed'; message: string };

interface PushSlots {
  supported: () => boolean;
  /** Whether the person has turned them on. */
  usePref: () => boolean;
  enable: () => Promise<PushResult>;
  /**
   * Asks for permission to send some, unless that was asked before, and returns whether one will come when the user's instance
   * is ready.
   */
  askForReady: () => Promise<boolean>;
}

export const pushSlots: PushSlots = {
  supported: () => false,
  usePref: () => false,
  enable: async () => ({ ok: false, reason: 'unavailable', message: '' }),
  askForReady: async () => false,
};

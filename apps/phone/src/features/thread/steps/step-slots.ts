// What steps show of features that come later. Each of these shows nothing until its feature puts its own in its place,
// which it does before the first chat is drawn: so the hooks among them can be called like any others.

type PushResult = { ok: true } | { ok: false; reason: 'unavailable' | 'denied' | 'failed'; message: string };

/** The way from a card to the assistant. */
interface ChatLine {
  /** The assistant is at work. */
  streaming: boolean;
  /** Sends a text as the user's next message. Absent where nothing can be sent. */
  send?: (text: string) => void;
}

interface StepSlots {
  useChatLine: () => ChatLine;

  pushSupported: () => boolean;
  /** Whether the person has turned push notifications on. */
  usePushPref: () => boolean;
  enablePush: () => Promise<PushResult>;
}

const NO_LINE: ChatLine = { streaming: false };

export const stepSlots: StepSlots = {
  useChatLine: () => NO_LINE,

  pushSupported: () => false,
  usePushPref: () => false,
  enablePush: async () => ({ ok: false, reason: 'unavailable', message: '' }),
};

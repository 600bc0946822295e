/** The way from a card to the assistant. */
interface ChatLine {
  /** The assistant is at work. */
  streaming: boolean;
  /** Sends a text as the user's next message. Absent where nothing can be sent. */
  send?: (text: string) => void;
}

const NO_LINE: ChatLine = { streaming: false };

/** Filled by live cards, before the first chat is drawn: so it can be called like any other hook. */
export const stepSlots = { useChatLine: () => NO_LINE };

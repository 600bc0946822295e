interface LinkWords {
  name: string;
  /** Done on the phone that is to scan the code. */
  steps: readonly string[];
  /** For who holds that phone in hand. */
  sameDevice: string;
  connected: string;
}

export const linkWords = (id: string): LinkWords => (id === 'telegram_account' ? TELEGRAM : WHATSAPP);

const TELEGRAM: LinkWords = {
  name: 'Telegram',
  steps: [
    '1. Open Telegram on your phone.',
    '2. Settings › Devices.',
    '3. Tap Link Desktop Device and scan this code.',
  ],
  sameDevice:
    "Telegram on this phone can't scan its own screen: open Connections in Ruvo AI on a computer, or show this code to another phone signed in to your Telegram. It refreshes on its own.",
  connected:
    'Ask Ruvo about your Telegram chats or to message someone. It shows you the exact message and who it goes to, and sends only after you say yes. Messages you receive never make Ruvo act.',
};

const WHATSAPP: LinkWords = {
  name: 'WhatsApp',
  steps: [
    '1. Open WhatsApp on the phone you want to link.',
    '2. Settings (iPhone) or ⋮ Menu (Android) › Linked devices.',
    '3. Tap Link a device and scan this code.',
  ],
  sameDevice:
    "WhatsApp on this phone can't scan its own screen: open Connections in Ruvo AI on a computer, or show this code to that phone. It refreshes every ~20 s.",
  connected:
    'Talk to Ruvo in your own "Message yourself" chat or in this app. Ask it to catch you up on a chat or to message someone: it shows you the exact message and who it goes to, and sends only after you say yes. It never replies to your contacts on its own.',
};

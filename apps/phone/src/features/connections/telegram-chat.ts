/** Where Telegram shows the chat with a bot. */
export const telegramChat = (account: string) =>
  `https://t.me/${encodeURIComponent(account.replace(/^@/, ''))}`;

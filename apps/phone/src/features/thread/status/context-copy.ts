/** What a chat says about being summarized. English: whoever shows it looks it up. */
export const CONTEXT_COPY = {
  summarized: 'Earlier messages summarized',
  continued: 'Continued from an earlier chat',
  showSummary: 'Show what Ruvo kept from the earlier messages',
  hideSummary: 'Hide the summary',
  note: 'Ruvo now works from this summary. The messages above stay here for you.',
  continuedNote: 'This chat started with this summary of the earlier one.',
  fallback: 'It’s shorter than usual this time.',
  summarizing: 'Summarizing earlier messages…',
  full: 'This chat is too long for Ruvo to keep going, even after summarizing it. Continue in a new chat: it starts with a summary of this one, and this chat stays as it is.',
  continueNew: 'Continue in a new chat',
} as const;

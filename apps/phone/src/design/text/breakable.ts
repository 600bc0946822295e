/** For addresses and commands, which should break between their parts rather than within a word. Not for what is copied. */
export const breakable = (text: string) => text.replace(/[.@/_=](?=\p{L})/gu, '$&\u200B');

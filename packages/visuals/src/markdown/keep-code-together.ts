const LONGEST = 32;

/** Joins a short piece of code, such as a path, where a line could break after its punctuation. */
export const keepCodeTogether = (code: string) =>
  code.length > LONGEST ? code : code.replace(/[/\\\-.,;:?!%&=+|)\]}](?=\S)/g, '$&\u2060');

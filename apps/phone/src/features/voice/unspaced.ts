const SCRIPTS = ['Han', 'Hiragana', 'Katakana', 'Thai', 'Lao', 'Khmer', 'Myanmar'];

/** Letters of languages that put no blanks between words, for use in a pattern's brackets. */
export const UNSPACED = SCRIPTS.map((script) => `\\p{Script=${script}}`).join('');

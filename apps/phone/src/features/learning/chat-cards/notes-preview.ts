const LINES = 3;

/** The first lines of notes, without titles and formulas that stand alone. */
export const notesPreview = (text: string): string =>
  text
    .replace(/\$\$[\s\S]*?\$\$/g, '')
    .split('\n')
    .filter((line) => line.trim() && !line.startsWith('#'))
    .slice(0, LINES)
    .join('\n');

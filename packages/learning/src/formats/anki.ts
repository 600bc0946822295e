// Decks as Anki exports them: headers that begin with "#", then a note in each row.

import { parseDelimited } from './delimited';
import { htmlToText } from './html-to-text';
import { cardOf, type ImportedCard, type ImportResult, importResult } from './import-result';

const SEPARATORS = new Map([
  ['tab', '\t'],
  ['comma', ','],
  ['semicolon', ';'],
  ['space', ' '],
  ['pipe', '|'],
  ['colon', ':'],
]);

/**
 * The name holds only letters and blanks and so ends at the first colon: "#tags column:3" gives
 * "tags column" and "3".
 */
const HEADER = /^#([A-Za-z ]+):(.*)$/;

export function parseAnki(text: string): ImportResult {
  const lines = text.replace(/^\uFEFF/, '').split(/\r\n?|\n/);
  const headers = new Map<string, string>();
  let header = HEADER.exec(lines[0] ?? '');
  while (header) {
    headers.set((header[1] ?? '').trim().toLowerCase(), header[2] ?? '');
    lines.shift();
    header = HEADER.exec(lines[0] ?? '');
  }
  const named = headers.get('separator') ?? '';
  // A known name is looked up, and anything else is the separator itself. Only the lookup trims,
  // since a separator may be a blank.
  const separator = SEPARATORS.get(named.trim().toLowerCase()) ?? (named || '\t');
  // Headers count columns from 1, rows from 0. A missing header gives NaN, and a row has no field
  // there.
  const placeOf = (column: string | undefined) => Number.parseInt(column ?? '', 10) - 1;
  const tagsAt = placeOf(headers.get('tags column'));
  /** The note's id, its type, its deck and its tags are no sides of a card. */
  const aside = new Set(
    [...headers].flatMap(([name, at]) => (name.endsWith(' column') ? [placeOf(at)] : [])),
  );
  const isHtml = headers.get('html')?.trim().toLowerCase() !== 'false';
  const clean = (field: string) => (isHtml ? htmlToText(field) : field.trim());

  const rows = parseDelimited(lines.join('\n'), separator).filter((row) => row.some((field) => field.trim()));
  const cards = rows.flatMap((row): ImportedCard[] => {
    // Columns set aside go before the first two are taken: with the id in column 1 and the tags in
    // 3, "x7, hola, greet, hello" gives "hola" and "hello".
    const [front = '', back] = row.filter((_, column) => !aside.has(column));
    // An empty back still makes a card, as with a cloze text, but a missing one doesn't.
    return back === undefined || !front.trim() ? [] : [cardOf(clean(front), clean(back), row[tagsAt])];
  });
  return importResult(cards, rows.length - cards.length, ['note', 'notes', 'with fewer than two fields']);
}

/** In quotes, "#name: text" is no header. */
const quoted = (field: string) => (/["\t]|^#/.test(field) ? `"${field.replaceAll('"', '""')}"` : field);

/**
 * The "&" must go first, or the one in a fresh "&lt;" would be escaped again.
 */
const asHtml = (text: string) =>
  text
    .replaceAll('&', '&amp;')
    .replaceAll('<', '&lt;')
    .replaceAll('>', '&gt;')
    .replace(/\r\n?|\n/g, '<br>');

export function toAnkiTsv(cards: readonly Pick<ImportedCard, 'front_md' | 'back_md' | 'tags'>[]): string {
  const notes = cards.map(({ front_md, back_md, tags = [] }) =>
    [asHtml(front_md), asHtml(back_md), tags.map((tag) => tag.replace(/\s+/g, '_')).join(' ')]
      .map(quoted)
      .join('\t'),
  );
  return `#separator:tab\n#html:true\n#tags column:3\n${notes.join('\n')}\n`;
}

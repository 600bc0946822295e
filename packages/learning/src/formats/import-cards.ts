// Flashcards out of lists and tables that people bring along.

import { parseAnki } from './anki';
import { parseDelimited } from './delimited';
import { cardOf, type ImportedCard, type ImportResult, importResult } from './import-result';

const SEPARATORS = new Map([
  ['tab', '\t'],
  ['comma', ','],
  ['newline', '\n'],
  ['semicolon', ';'],
]);

/** A separator by its name or as it is written, "\t" included. */
function separatorOf(name: string | undefined, otherwise: string): string {
  // An empty name counts as none. As a separator it would split a text into single letters.
  if (!name) return otherwise;
  return SEPARATORS.get(name) ?? name.replaceAll('\\t', '\t').replaceAll('\\n', '\n');
}

/**
 * These stay in lower case: cardsFromCsv lowers the names it finds before it looks them up here.
 */
const FRONT = ['front', 'term', 'question', 'q'];
const BACK = ['back', 'definition', 'answer', 'a'];

/** "Term, Definition", whatever stands between the terms of the cards. */
const HEADER = new RegExp(`^(?:${FRONT.join('|')})\\W+(?:${BACK.join('|')})$`, 'i');

interface Separators {
  cardSep?: string;
  termSep?: string;
}

/** A card a line, its term first. */
export function parseQuizlet(text: string, { cardSep, termSep }: Separators = {}): ImportResult {
  const plain = text.replace(/\r\n?/g, '\n').trim();
  // Semicolons part cards only in a text of a single line. It was trimmed before, so a line break
  // at its end doesn't count.
  const betweenCards = separatorOf(cardSep, plain.includes('\n') || !plain.includes(';') ? '\n' : ';');
  const pieces = plain
    .split(betweenCards)
    .map((piece) => piece.trim())
    .filter(Boolean);
  // The heading has to go before the separator is chosen: "Term, Definition" holds no " - " and
  // would turn the choice to a comma for all cards.
  if (HEADER.test(pieces[0] ?? '')) pieces.shift();
  const usual = pieces.every((piece) => piece.includes(' - ')) ? ' - ' : ',';
  const between = separatorOf(termSep, plain.includes('\t') ? '\t' : usual);
  const lines = pieces.map((piece) => {
    // Only the first separator counts, so "a,b,c" is "a" and "b,c". Where there is none, -1
    // becomes 0 and the front stays empty, which skips the line. Without that, "bad line" would
    // become a card with the front "bad lin".
    const end = piece.indexOf(between);
    return [piece.slice(0, Math.max(0, end)).trim(), piece.slice(end + between.length).trim()] as const;
  });
  const cards = lines.flatMap(([front, back]) => (front && back ? [cardOf(front, back)] : []));
  return importResult(cards, lines.length - cards.length, ['line', 'lines', 'without a term and definition']);
}

export function cardsFromCsv(text: string, separator = ','): ImportResult {
  const rows = parseDelimited(text, separator).filter((row) => row.some((field) => field.trim()));
  const names = rows[0]?.map((field) => field.trim().toLowerCase()) ?? [];
  const placeOf = (known: readonly string[]) => names.findIndex((name) => known.includes(name));
  // One known name isn't enough, as it may be a word on a first card. "Tags,Definition,Term" puts
  // the front at 2, the back at 1 and the tags at 0. Without a header the first two columns are
  // the sides, and -1 finds no tags.
  const hasHeader = placeOf(FRONT) >= 0 && placeOf(BACK) >= 0;
  const [front, back, tags] = hasHeader ? [placeOf(FRONT), placeOf(BACK), placeOf(['tags'])] : [0, 1, -1];
  const data = hasHeader ? rows.slice(1) : rows;
  const cards = data.flatMap((row): ImportedCard[] => {
    const [term, meaning] = [row[front]?.trim(), row[back]?.trim()];
    return term && meaning ? [cardOf(term, meaning, row[tags])] : [];
  });
  return importResult(cards, data.length - cards.length, ['row', 'rows', 'without both sides']);
}

/**
 * Any format but these two is read as a list. A deck names its separator in its own headers, so
 * termSep has no effect there.
 */
export function importCards(format: string, text: string, termSep?: string): ImportResult {
  if (format === 'anki') return parseAnki(text);
  if (format === 'csv') return cardsFromCsv(text, separatorOf(termSep, ','));
  return parseQuizlet(text, { termSep });
}

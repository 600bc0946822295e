// Tables as text: fields between separators, in quotes where they hold one.

/** A byte order mark, which some programs put in front. */
const MARK = '\uFEFF';

export function parseDelimited(text: string, separator = ','): string[][] {
  const between = separator || ',';
  const rows: string[][] = [];
  let row: string[] = [];
  let field = '';
  let isQuoted = false;
  const endRow = () => {
    rows.push([...row, field]);
    row = [];
    field = '';
  };
  for (let place = text.startsWith(MARK) ? 1 : 0; place < text.length; place++) {
    const sign = text.charAt(place);
    if (isQuoted) {
      if (sign !== '"') field += sign;
      else if (text[place + 1] === '"') {
        field += sign;
        place += 1;
      } else isQuoted = false;
    } else if (sign === '"' && field === '') isQuoted = true;
    else if (text.startsWith(between, place)) {
      row.push(field);
      field = '';
      place += between.length - 1;
    } else if (sign === '\n') endRow();
    else if (sign === '\r') {
      if (text[place + 1] === '\n') place += 1;
      endRow();
    } else field += sign;
  }
  if (field !== '' || row.length > 0) endRow();
  return rows;
}

type Value = string | number | null | undefined;

const IS_NUMBER = /^[+-]?\d+(?:\.\d+)?$/;

/** Spreadsheets run what begins with one of these signs: an apostrophe keeps it a text. */
const harmless = (text: string) => (/^[=+\-@\t\r]/.test(text) && !IS_NUMBER.test(text) ? `'${text}` : text);

export function csvField(value: Value): string {
  if (typeof value === 'number') return Number.isFinite(value) ? String(value) : '';
  const text = harmless(value ?? '');
  return /[",\r\n]/.test(text) ? `"${text.replaceAll('"', '""')}"` : text;
}

export const toCsv = (rows: readonly (readonly Value[])[]): string =>
  rows.map((row) => `${row.map(csvField).join(',')}\r\n`).join('');

// Reads JSON as assistants write it, often with a comma too many, and says where it broke.

type ReadJson = { ok: true; data: unknown } | { ok: false; error: string };

/** What the data is for: it stands in the sentence for the reader. */
export type DataKind = 'graph' | 'chart';

export function relaxedJson(text: string, kind: DataKind = 'graph'): ReadJson {
  const trimmed = text.trim();
  const strict = read(trimmed);
  if (strict) return strict;
  const cleaned = withoutSpareCommas(trimmed);
  return read(cleaned) ?? { ok: false, error: jsonError(cleaned, kind) };
}

function read(text: string): ReadJson | undefined {
  try {
    return { ok: true, data: JSON.parse(text) };
  } catch {
    return undefined;
  }
}

/** Removes commas before a closing bracket, but none inside quoted text. */
const withoutSpareCommas = (text: string) =>
  text.replace(/"(?:[^"\\]|\\(?:.|$))*(?:"|$)|,\s*(?=[}\]])/gs, (found) =>
    found.startsWith(',') ? '' : found,
  );

export function jsonError(text: string, kind: DataKind = 'graph'): string {
  const offset = brokenAt(text);
  if (offset === null) return `The ${kind} data is not valid JSON.`;
  const before = text.slice(0, offset);
  const line = before.split('\n').length;
  const column = offset - before.lastIndexOf('\n');
  return `The ${kind} data is not valid JSON (line ${line}, column ${column}).`;
}

/** The place of a problem in the data: "items[3].expr". */
export const where = (path: readonly PropertyKey[], root: DataKind = 'graph'): string =>
  path.reduce<string>(
    (text, step) => text + (typeof step === 'number' ? `[${step}]` : `${text && '.'}${String(step)}`),
    '',
  ) || root;

const BLANKS = /[ \t\n\r]*/y;
const TOKEN =
  /[{}[\],:]|"(?:[^"\\\u0000-\u001f]|\\(?:["\\/bfnrt]|u[0-9a-fA-F]{4}))*"|-?(?:0|[1-9]\d*)(?:\.\d+)?(?:[eE][+-]?\d+)?|true|false|null/y;

type Wish = 'value' | 'value or ]' | 'key' | 'key or }' | ':' | ', or end';

/** Where a text stops being JSON; null when it doesn't. Engines tell the place only sometimes. */
function brokenAt(text: string): number | null {
  const open: string[] = [];
  let wish: Wish = 'value';
  let at = 0;
  for (;;) {
    BLANKS.lastIndex = at;
    at += BLANKS.exec(text)![0].length;
    TOKEN.lastIndex = at;
    const token = TOKEN.exec(text)?.[0];
    if (token === undefined)
      return at === text.length && wish === ', or end' && open.length === 0 ? null : at;
    const next = after(token, wish, open);
    if (!next) return at;
    wish = next;
    at += token.length;
  }
}

/** What may follow a token; undefined when the token itself doesn't fit. Keeps account of the open brackets. */
function after(token: string, wish: Wish, open: string[]): Wish | undefined {
  const isClosing = token === '}' || token === ']';
  if (isClosing) {
    const fits = wish === ', or end' || wish.endsWith(` ${token}`);
    return fits && open.pop() === (token === '}' ? '{' : '[') ? ', or end' : undefined;
  }
  if (wish === ':') return token === ':' ? 'value' : undefined;
  if (wish === ', or end')
    return token === ',' && open.length > 0 ? (open.at(-1) === '{' ? 'key' : 'value') : undefined;
  if (wish.startsWith('key')) return token.startsWith('"') ? ':' : undefined;
  if (token === '{' || token === '[') {
    open.push(token);
    return token === '{' ? 'key or }' : 'value or ]';
  }
  return token === ',' || token === ':' ? undefined : ', or end';
}

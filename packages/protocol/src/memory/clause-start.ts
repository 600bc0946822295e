const CLAUSE_WORDS = new Set(
  'and but or so because since when while if that although though after before until where whereas as'.split(
    ' ',
  ),
);

/** Whether what follows this text begins a sentence. */
export function startsSentence(before: string): boolean {
  const said = before.trimEnd();
  return said === '' || (said !== before && /[.;:!?]$/.test(said));
}

/** Whether what follows this text begins a clause: its subject comes next, and then a verb. */
export function startsClause(before: string): boolean {
  if (startsSentence(before)) return true;
  const said = before.trimEnd();
  if (said === before) return false;
  if (said.endsWith(',')) return true;
  const [word = ''] = /(?<![\p{L}\p{N}'’-])[a-z]+$/iu.exec(said.slice(-10)) ?? [];
  return CLAUSE_WORDS.has(word.toLowerCase());
}

/** A formula, and how far it has been read. */
export interface TexReader {
  readonly tex: string;
  at: number;
}

const NAME = /[A-Za-z]+|[\s\S]?/y;

/** Reads the name of a command, after its backslash: letters, or any one character. */
export function readName(reader: TexReader): string {
  NAME.lastIndex = reader.at;
  const name = NAME.exec(reader.tex)?.[0] ?? '';
  reader.at += name.length;
  return name;
}

/** Reads what a command or a script applies to: a group in braces, a command, or one character. */
export function readArgument(reader: TexReader): string {
  const { tex } = reader;
  while (tex.charAt(reader.at) === ' ') reader.at += 1;
  const start = reader.at;
  const first = tex.charAt(start);
  reader.at += 1;
  if (first === '\\') return `\\${readName(reader)}`;
  if (first !== '{') return first;

  for (let depth = 1; reader.at < tex.length; reader.at += 1) {
    const character = tex.charAt(reader.at);
    if (character === '\\') reader.at += 1;
    else if (character === '{') depth += 1;
    else if (character === '}') depth -= 1;
    if (depth === 0) {
      reader.at += 1;
      return tex.slice(start + 1, reader.at - 1);
    }
  }
  return tex.slice(start + 1);
}

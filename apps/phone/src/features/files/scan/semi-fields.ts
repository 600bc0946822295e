/** Reads "KEY:value;KEY:value". A backslash before a character makes it stand for itself. */
export function semiFields(text: string): [key: string, value: string][] {
  const fields = [''];
  for (let at = 0; at < text.length; at++) {
    const letter = text[at] ?? '';
    if (letter === ';') fields.push('');
    else fields[fields.length - 1] += letter === '\\' ? (text[++at] ?? letter) : letter;
  }
  return fields.flatMap((field): [string, string][] => {
    const colon = field.indexOf(':');
    return colon > 0 ? [[field.slice(0, colon).toUpperCase(), field.slice(colon + 1)]] : [];
  });
}

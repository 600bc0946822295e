const NAMED = new Map([
  ['nbsp', ' '],
  ['amp', '&'],
  ['lt', '<'],
  ['gt', '>'],
  ['quot', '"'],
  ['apos', "'"],
]);

function decoded(reference: string, name: string): string {
  const [, hex, decimal] = /^#(?:x([\da-f]+)|(\d+))$/i.exec(name) ?? [];
  const code = hex ? Number.parseInt(hex, 16) : Number(decimal ?? Number.NaN);
  if (Number.isNaN(code)) return NAMED.get(name.toLowerCase()) ?? reference;
  return code <= 0x10_ff_ff ? String.fromCodePoint(code) : reference;
}

/** Where no tag ends any more, none is looked for: that would take ages in a text full of "<". */
function withoutTags(html: string): string {
  const end = html.lastIndexOf('>') + 1;
  return html.slice(0, end).replace(/<[^>]*>/g, '') + html.slice(end);
}

/** What a card's HTML says, without its looks. */
export const htmlToText = (html: string): string =>
  withoutTags(html.replace(/<br\s*(?:\/\s*)?>|<\/(?:div|p|li)\s*>/gi, '\n'))
    .replace(/&(#x[\da-f]+|#\d+|[a-z]+);/gi, decoded)
    .replace(/\n{3,}/g, '\n\n')
    .trim();

/** A PDF file of one page with some lines of text. */
export function madePdf(title: string, lines: readonly string[]): Uint8Array<ArrayBuffer> {
  // Parentheses delimit a PDF string and the backslash escapes in it, so each of them gets a
  // backslash: a (b) becomes a \(b\).
  const written = (text: string) => `(${text.replace(/[\\()]/g, '\\$&')}) Tj`;
  const words = [
    `BT /F1 26 Tf 64 740 Td ${written(title)}`,
    `/F1 13 Tf 0 -44 Td 22 TL ${lines.map((line) => `${written(line)} T*`).join(' ')} ET`,
  ].join(' ');
  // An object's number is its place in this list plus one. References such as 4 0 R count on that,
  // so the order must stay.
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents 4 0 R /Resources << /Font << /F1 5 0 R >> >> >>',
    `<< /Length ${words.length} >>\nstream\n${words}\nendstream`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>',
  ];
  let file = '%PDF-1.4\n';
  const places = objects.map((object, index) => {
    // The table needs offsets in bytes. The string's length gives them because the file is written
    // as Latin-1, one byte for each character.
    const place = file.length;
    file += `${index + 1} 0 obj\n${object}\nendobj\n`;
    return place;
  });
  // A table entry has to be exactly 20 bytes long, hence the padding and the space before the line
  // break.
  const table = places.map((place) => `${String(place).padStart(10, '0')} 00000 n \n`).join('');
  // One more than there are objects, for entry 0, which the format reserves.
  const size = objects.length + 1;
  // The length is read before the table is appended, so it points at the word xref.
  const end = `trailer\n<< /Size ${size} /Root 1 0 R >>\nstartxref\n${file.length}\n%%EOF\n`;
  file += `xref\n0 ${size}\n0000000000 65535 f \n${table}${end}`;
  return Uint8Array.from(Buffer.from(file, 'latin1'));
}

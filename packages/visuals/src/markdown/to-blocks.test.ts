/*
 * Checks how markdown is read, from source text to finished blocks: a short text goes through
 * markdownReader, and its first block, its inline tokens or their plain words are compared. Later
 * blocks are ignored by the helpers, so a case has to put what it tests first. Some cases pass the
 * result on to the functions for media, list numbers and table columns.
 */
import { expect, test } from 'vitest';
import { firstColumn } from './blocks';
import { listMarkerWidth } from './list-marker-width';
import { listNumbers } from './list-numbers';
import { mediaOf } from './media';
import { plainText } from './plain-text';
import { markdownReader } from './read-markdown';

const FILE = 'ostrel-file:f_abcdefghij2345672345';
const QUIZ = 'morvane-quiz:0f8fad5b-d9cb-469f-a165-70867728950e';

/**
 * Undefined when a text leaves no block at all, as a lone comment or link definition does.
 */
const blockOf = (text: string) => markdownReader()(text).blocks[0]?.block;
/**
 * A first block that is no paragraph gives an empty list, so a wrong type shows up as a failed
 * comparison and not as a thrown error.
 */
const lineOf = (text: string) => {
  const block = blockOf(text);
  return block?.type === 'paragraph' ? block.tokens : [];
};

const paragraph = (text: string) => ({
  type: 'paragraph' as const,
  tokens: [{ type: 'text' as const, text }],
});

// Only the properties named here are compared, but arrays must agree in length: an empty object
// stands for a token that has to be there, whatever it holds.
test.each<[string, object | undefined]>([
  [
    '> [!note] Heads *up*\n> Body',
    {
      type: 'callout',
      kind: 'NOTE',
      title: [
        { type: 'text', text: 'Heads ' },
        { type: 'em', tokens: [{ type: 'text', text: 'up' }] },
      ],
    },
  ],
  ['> [!TIP]\n> - a', { type: 'callout', kind: 'TIP', title: undefined }],
  ['> [!INFO]', { type: 'quote' }],
  ['0. a', { type: 'list', start: 0 }],
  ['- > 30: obese', { type: 'list', items: [{ blocks: [paragraph('> 30: obese')] }] }],
  ['- a\n  > 30 of us', { type: 'list', items: [{ blocks: [paragraph('a'), { type: 'quote' }] }] }],
  ['> 39 °C: 200 mg', paragraph('> 39 °C: 200 mg')],
  ['> 39 °C: 200 mg\n>\n> 40 °C: 400 mg', { type: 'paragraph', tokens: [{}, { type: 'br' }, {}] }],
  ['> 39 °C: 200 mg\n> or more', { type: 'quote' }],
  ['> 1. First: this', { type: 'quote' }],
  ['> 80% of success is luck', { type: 'quote' }],
  ['```Math\nx\n```', { type: 'code', lang: 'Math', text: 'x', closed: true }],
  ['```math\nx\n```', { type: 'math', tex: 'x' }],
  ['```chart\n{}', { type: 'code', lang: 'chart', closed: false }],
  ['<p>a &amp;lt; b<br>c</p>', { type: 'paragraph', tokens: [{ type: 'text', text: 'a &lt; b\nc' }] }],
  ['<!-- a > b -->', undefined],
  ['[a]: https://example.com', undefined],
])('%j', (text, block) => {
  const read = blockOf(text);
  // toMatchObject needs an object to compare with, so a text that leaves nothing is checked by
  // itself.
  if (block) expect(read).toMatchObject(block);
  else expect(read).toBeUndefined();
});

// Written numbers are kept whether they skip or fall, but one number repeated counts up: three
// times 1 gives 1, 2, 3.
test.each([
  ['1. a\n3. b\n5. c', [1, 3, 5]],
  ['3. a\n2. b\n1. c', [3, 2, 1]],
  ['1. a\n1. b\n1. c', [1, 2, 3]],
])('%j is numbered as it was written', (text, numbers) => {
  const list = blockOf(text);
  // If the block is no list, the left side is false, which can't equal the numbers.
  expect(list?.type === 'list' && listNumbers(list)).toEqual(numbers);
});

// The text of the item starts after two blanks, so two of the four before "b" are left over in the
// token until withoutIndent takes them off.
test('no paragraph of a list item begins with blanks', () => {
  expect(blockOf('- a\n\n    b')).toMatchObject({ items: [{ blocks: [{}, { tokens: [{ text: 'b' }] }] }] });
});

// A name is decoded only if it is known and closed by a semicolon, so &foo; and a bare &copy stay
// as typed.
test('characters may be written by name or number', () => {
  expect(plainText(lineOf('a &mdash; b&hellip; &#8364; &eacute;&Omega;&larr; &foo; &copy'))).toBe(
    'a — b… € éΩ← &foo; &copy',
  );
  // Zero, half of a surrogate pair and a number beyond the last code point name no character: each
  // becomes U+FFFD.
  expect(blockOf('<p>&#x2014;&#0;&#xD800;&#9999999;</p>')).toMatchObject({
    tokens: [{ text: '—\uFFFD\uFFFD\uFFFD' }],
  });
  // A formula reaches withTokens from a list of its own and not from the text around it, so it has
  // to be decoded separately.
  expect(lineOf('$a &lt; b$')).toEqual([{ type: 'math', tex: 'a < b' }]);
});

// Code goes through asWritten alone, while text and addresses are decoded as well: of the two &lt;
// here, the one between backticks survives.
test('code is shown as it was written, and addresses lead where they say', () => {
  expect(lineOf('`&lt;` &lt; [a](https://example.com/?a=1&amp;b)')).toMatchObject([
    { type: 'codespan', text: '&lt;' },
    { text: ' < ' },
    { type: 'link', href: 'https://example.com/?a=1&b' },
  ]);
});

// The target is added in brackets when the words look like an address and the link goes elsewhere.
// A leading www, capitals and a final dot make no difference, but a host that merely begins with
// the same name is another one. Likewise 030 12345 agrees with +493012345, and a further recipient
// in a mail link makes all of them appear. The isolating characters that toInline puts around the
// site are removed before comparing.
test.each([
  ['[https://bank.com](https://evil.example/a)', 'https://bank.com (evil.example)'],
  ['[See **www.bank.com**/pay](http://bank.com@evil.example)', 'See www.bank.com/pay (evil.example)'],
  ['[www.bank.com](https://bank.com/pay?x=1)', 'www.bank.com'],
  ['[https://Müller.example.](https://www.müller.example)', 'https://Müller.example.'],
  ['https://bank.com:443/a, www.bank.com', 'https://bank.com:443/a, www.bank.com'],
  ['[Your bank](https://evil.example)', 'Your bank'],
  ['[bank.com](https://evil.example)', 'bank.com (evil.example)'],
  ['[bank\u200b\uff0ecom](https://evil.example)', 'bank\u200b\uff0ecom (evil.example)'],
  ['[evil.example: bank.com](https://evil.example)', 'evil.example: bank.com (evil.example)'],
  [
    '[Log in at **Bank.com**/pay, please](https://bank.com.evil.example)',
    'Log in at Bank.com/pay, please (bank.com.evil.example)',
  ],
  ['[\u202emoc.knab](https://evil.example)', '\u202emoc.knab (evil.example)'],
  ['[bank.com](https://www.bank.com/pay)', 'bank.com'],
  ['[Node.js, plan.pdf, e.g. ann](https://example.com)', 'Node.js, plan.pdf, e.g. ann'],
  ['[ann@bank.com](https://evil.example)', 'ann@bank.com (evil.example)'],
  ['[ann@bank.com](https://bank.com/team)', 'ann@bank.com'],
  ['[ann@bank.com](mailto:Eve@evil.example?subject=x)', 'ann@bank.com (eve@evil.example)'],
  ['[Ann@bank.com](mailto:ann@bank.com), <ann@bank.com>', 'Ann@bank.com, ann@bank.com'],
  ['[Write to Ann](mailto:ann@bank.com)', 'Write to Ann'],
  ['[030 12345](tel:+493012345) [+49 (30) 12345](tel:+493012345)', '030 12345 +49 (30) 12345'],
  ['[Call 030 12345](tel:+19001234)', 'Call 030 12345 (+19001234)'],
  [
    '[+49 (0)30 12345](tel:+493012345;ext=7) [٠٣٠١٢٣٤٥](tel:+19001234)',
    '+49 (0)30 12345 ٠٣٠١٢٣٤٥ (+19001234)',
  ],
  ['[ann@bank.com](mailto:?to=eve@evil.example)', 'ann@bank.com (eve@evil.example)'],
  [
    '[ann@bank.com](mailto:ann@bank.com?bcc=eve@evil.example)',
    'ann@bank.com (ann@bank.com, eve@evil.example)',
  ],
  ['[bank.com/help](mailto:eve@evil.example)', 'bank.com/help (eve@evil.example)'],
  ['[ann@bank.com](tel:+19001234)', 'ann@bank.com (+19001234)'],
])('a link whose words are an address leads there, or says where: %j', (text, words) =>
  expect(plainText(lineOf(text)).replace(/[\u2066\u2069]/g, '')).toBe(words),
);

// By CommonMark's rules, stars between a letter and a punctuation mark open or close nothing
// without a blank, which scripts written without blanks don't have. The parts are compared token
// by token, so the bold must also end in the right place.
test.each([
  ['これは**「重要」**です', ['これは', '「重要」', 'です']],
  ['**결론:**은 **`a*b`**', ['결론:', '은 ', 'a*b']],
  ['و**"كلمة"**هنا', ['و', '"كلمة"', 'هنا']],
])('words are bold without blanks beside them: %j', (text, parts) => {
  const tokens = lineOf(text);
  expect(tokens.map((token) => plainText([token]))).toEqual(parts);
  // The parts could match with tokens of another type, so at least one has to be bold.
  expect(tokens.filter(({ type }) => type === 'strong')).not.toHaveLength(0);
});

// Each text must come back as one token, character for character; a text split in two would fail
// as well. Even ADDRESS, the name of a real element, stays a word here.
test.each([
  'ssh <user>@<host>, Map<K, V>',
  'Dear <Name>,',
  'a<b and b>c',
  'cd <path>, <ADDRESS>, <host:port>, vector<std::string>',
  '2*x + 3*y = 7, (1+2)*(3+4) and (5)*(6)',
  '~$300 (~€280), ~20 min',
  '5*3 = 15 and 4*2 = 8',
  'Kolleg*innen, Mitarbeiter*innen',
  'length*width*height',
  'Visa ****4242 ends',
  'SSN ***-**-6789, card ****-****-****-4242, and j***@example.com',
  's = v*t + ½*a*t² − x²*y',
])('words and signs are no markup: %s', (text) => {
  expect(lineOf(text)).toEqual([{ type: 'text', text }]);
});

// A star within slanted words needn't end them: "*5*3*" is a single slanted "5*3", and
// "Leser*innen" keeps its star inside a longer one.
test.each([
  ['f(*x*) = 3*x*² − 4*x* + 1', ['x', 'x', 'x']],
  ['go*es*, *un*happy, 这是*重要*的', ['es', 'un', '重要']],
  ['*Dear Leser*innen* and *5*3*', ['Dear Leser*innen', '5*3']],
])('the right words of %s are slanted', (text, words) => {
  const slanted = lineOf(text).filter(({ type }) => type === 'em');
  expect(slanted.map((token) => plainText([token]))).toEqual(words);
});

// A bare address ends where the sentence goes on, be it at full-width or Arabic punctuation, a
// closing quote or a Korean particle, but Cyrillic letters in a path belong to it. The apostrophe
// is part of "o'neil", yet in "all'info" it ends the word before the address.
test.each([
  ['请访问https://example.com，然后注册。', 'https://example.com'],
  ['https://example.com/help에서', 'https://example.com/help'],
  ['زر https://example.com/a، ثم', 'https://example.com/a'],
  ['https://ru.wikipedia.org/wiki/Москва', 'https://ru.wikipedia.org/wiki/Москва'],
  ['‘https://example.com/d’', 'https://example.com/d'],
  ['ל-info@example.co.il', 'mailto:info@example.co.il'],
  ["Write to o'neil@example.com", "mailto:o'neil@example.com"],
  ["Scrivi all'info@example.com", 'mailto:info@example.com'],
])('%s leads to %s', (text, href) => {
  const line = lineOf(text);
  expect(line.flatMap((token) => (token.type === 'link' ? [token.href] : []))).toEqual([href]);
  // Finding the address must neither lose nor add a character in the sentence.
  expect(plainText(line)).toBe(text);
});

// Raised and lowered characters replace 6, -1, 2 and i, while "st" and "TM" stay ordinary letters.
// A sign inside a quoted attribute doesn't end its tag, and "user", which is no tag, stays even
// between real ones.
test.each([
  ['10<sup>6</sup> m<sup>-1</sup>, x<sub>i</sub>', '10⁶ m⁻¹, xᵢ'],
  ['<p>CO<sub>2</sub></p>', 'CO₂'],
  ['1<sup>st</sup>, Acme<sup>TM</sup>', '1st, AcmeTM'],
  ['a <b class="x">b</b><img src="a" alt="x>"> <details open>', 'a b '],
  ['<div>hi <user></div>', 'hi <user>'],
  ['<code>x</code> <B>y</B><BR>', 'x y '],
  ['这是*重要*的 ~~b~~ *5*3*', '这是重要的 b 5*3'],
])('markup goes: %s', (text, words) => {
  expect(plainText(lineOf(text))).toBe(words);
});

test.each([
  ['    echo $A/$B [^1]', 'echo $A/$B [^1]'],
  ['- a\n\n      echo \\(A\\) [^b]', 'echo \\(A\\) [^b]'],
  ['- a\n  ```\n  MEDIA:/a.png\n  ```', 'MEDIA:/a.png'],
])('code stays as it is: %j', (text, code) => {
  // Searching the serialized block finds the code at any depth, and the quotes around the sought
  // text make sure that it is a whole string and not a part of one.
  expect(JSON.stringify(blockOf(text))).toContain(JSON.stringify(code));
});

// The column goes only if its numbers rise by one without a gap: 1, 2 goes and 1, 3 stays. A sole
// column stays too, as countsFrom asks for more than one heading.
test.each([
  ['| # | Name |\n|-|-|\n| 1 | a |\n| 2 | b |', ['Name']],
  ['| # | Name |\n|-|-|\n| 1 | a |\n| 3 | b |', ['#', 'Name']],
  ['| # |\n|-|\n| 1 |', ['#']],
])('a table that only counts its rows loses that column: %j', (text, heads) => {
  const table = blockOf(text);
  const columns = table?.type === 'table' ? table.columns.slice(firstColumn(table.columns)) : [];
  expect(columns.map(({ header }) => header.map((token) => 'text' in token && token.text).join(''))).toEqual(
    heads,
  );
});

test('columns are as wide as their texts, within reason', () => {
  const table = blockOf(`| a | ${'b'.repeat(12)} | c |\n|-|-|-|\n| 1 | 2 | ${'c '.repeat(60)} |`);
  // Twelve letters make 12 × 7.8 + 32 = 125.6, rounded to 126. The first column comes to 39.8 and
  // is raised to 72; the last counts 40 characters, which makes 336, and is held at 240.
  expect(table?.type === 'table' && table.columns.map(({ width }) => width)).toEqual([72, 126, 240]);
});

// Blanks between the links don't count as words, and bold around a link doesn't hide it. The file
// linked twice is listed once, under its first name.
test('a paragraph of files and pictures alone needs no words', () => {
  const media = mediaOf(
    lineOf(`**[One](${FILE})**\n[Again](${FILE}) ![A cat](https://example.com/cat.png) [Quiz ](${QUIZ})`),
  );
  expect(media).toEqual({
    files: [{ id: FILE.split(':')[1], name: 'One' }],
    images: [{ src: 'https://example.com/cat.png', alt: 'A cat', file: undefined }],
    paths: [],
    edu: [{ kind: 'quiz', id: QUIZ.split(':')[1], label: 'Quiz' }],
    onlyMedia: true,
  });
  expect(mediaOf(lineOf(`See [One](${FILE})`)).onlyMedia).toBe(false);
  // Without any media the answer is false, though there are no words either.
  expect(mediaOf([]).onlyMedia).toBe(false);
});

test('numbers of a list stand in a column', () => {
  const lists: [start: number, count: number][] = [
    [1, 9],
    [1, 10],
    [98, 5],
    [-5, 3],
    [0, 1],
  ];
  // The longest number decides, sign included: 22 for one character and 9 more for each further
  // one. Five numbers from 98 reach 102, hence 40, and -5 has two characters, hence 31.
  expect(lists.map((list) => listMarkerWidth(...list))).toEqual([22, 31, 40, 31, 22]);
});

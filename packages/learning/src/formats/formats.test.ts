/*
 * Checks the readers and writers of decks and tables by what goes in and comes out. Lists, tables
 * and decks are mostly read through importCards, with cards and warnings flattened into one list
 * to compare. An exported deck is read back and held against the cards it came from, while CSV is
 * compared sign by sign.
 */
import { expect, test } from 'vitest';
import { parseAnki, toAnkiTsv } from './anki';
import { csvField, parseDelimited } from './delimited';
import { gradesToCsv } from './export-csv';
import { htmlToText } from './html-to-text';
import { importCards } from './import-cards';

/**
 * A card without tags is just a pair, and a warning is a bare string after the last card.
 */
const sides = (format: string, text: string, termSep?: string) => {
  const { cards, warnings } = importCards(format, text, termSep);
  return [...cards.map(({ front_md, back_md, tags }) => [front_md, back_md, ...(tags ?? [])]), ...warnings];
};

// A quote opens a field only at its very start, so the one in 5" stays, and what follows a closing
// quote joins the field. One that is never closed runs on over line breaks to the end.
test.each<[text: string, rows: string[][]]>([
  ['a,"b,c",,d', [['a', 'b,c', '', 'd']]],
  ['\uFEFF"say ""hi""\nnow"\r\nx\ry\n', [['say "hi"\nnow'], ['x'], ['y']]],
  ['5" wide,"q"r', [['5" wide', 'qr']]],
  ['a,"never closed\nb', [['a', 'never closed\nb']]],
  ['a,\n', [['a', '']]],
  ['', []],
])('the table %j', (text, rows) => {
  expect(parseDelimited(text)).toEqual(rows);
});

test('lists and tables become cards', () => {
  expect(sides('quizlet', 'cat\tgato\ndog\tperro\r\nbad line\n\tnothing')).toEqual([
    ['cat', 'gato'],
    ['dog', 'perro'],
    'Skipped 2 lines without a term and definition.',
  ]);
  expect(sides('quizlet', 'cat - gato; dog - perro')).toEqual([
    ['cat', 'gato'],
    ['dog', 'perro'],
  ]);
  // Only the first comma parts the sides.
  expect(sides('quizlet', 'a,b,c')).toEqual([['a', 'b,c']]);
  expect(sides('quizlet', 'Term, Definition\ncat - gato')).toEqual([['cat', 'gato']]);
  // The row of empty fields is dropped before anything is counted, so ",x," is the one row
  // skipped. Two blanks between tags make no empty tag.
  expect(sides('csv', 'Tags,Definition,Term\nanimals  pets,gato,cat\n,,\n,x,')).toEqual([
    ['cat', 'gato', 'animals', 'pets'],
    'Skipped 1 row without both sides.',
  ]);
  // Without a header no column is known to hold tags, and the third is left out.
  expect(sides('csv', 'cat|gato|animals', '|')).toEqual([['cat', 'gato']]);
});

test('an Anki deck says how it is written', () => {
  const deck =
    '#separator:Semicolon\n#html:true\n#tags column:3\n#deck:Spanish\nhola;<b>hello</b><br>hi;greet basics\n#no: header;x\nalone';
  expect(sides('anki', deck)).toEqual([
    ['hola', 'hello\nhi', 'greet', 'basics'],
    ['#no: header', 'x'],
    'Skipped 1 note with fewer than two fields.',
  ]);
  expect(sides('anki', '#guid column:1\n#tags column:3\nx7\thola\tgreet\thello')).toEqual([
    ['hola', 'hello', 'greet'],
  ]);
});

test('an exported deck comes back whole, whatever it holds', () => {
  const cards = [
    { kind: 'basic', front_md: '#html: what does it mean?', back_md: 'a <b> & c\nd' },
    { kind: 'basic', front_md: 'say "hi"', back_md: 'tab\there', tags: ['two_words', 'a'] },
    { kind: 'basic', front_md: 'a tag in quotes', back_md: 'x', tags: ['"never', 'closed'] },
    { kind: 'cloze', front_md: '{{c1::Oslo}}', back_md: '' },
  ] as const;
  // The deck doesn't write a card's kind, so "cloze" has to be found again from the text.
  expect(
    parseAnki(toAnkiTsv(cards.map((card) => ({ ...card, tags: 'tags' in card ? [...card.tags] : [] })))),
  ).toEqual({ cards, skipped: 0, warnings: [] });
  expect(toAnkiTsv([])).toBe('#separator:tab\n#html:true\n#tags column:3\n\n');
});

test('HTML is read as text', () => {
  expect(htmlToText('<'.repeat(200_000))).toHaveLength(200_000);

  // The closing tag after "Two" and three breaks make four line breaks, which shrink to two. An
  // unknown name, and a number just past the last code point of Unicode, stay as they were
  // written.
  expect(
    htmlToText('<div>One</div><div>Two</div><br><BR/><br />Three &lt;x&gt; &#65;&#x42; &eacute; &#x110000;'),
  ).toBe('One\nTwo\n\nThree <x> AB &eacute; &#x110000;');
});

test('a spreadsheet runs nothing that somebody typed', () => {
  // "-3.5" is a whole number sign for sign and stays, but "+44 20" holds a blank and "-" no digit,
  // so both get an apostrophe.
  const written = ['-3.5', '=1+2', '+44 20', '-', '@x', 'a,b', 'a "b"', Number.NaN, 1.5, null];
  expect(written.map(csvField)).toEqual([
    '-3.5',
    "'=1+2",
    "'+44 20",
    "'-",
    "'@x",
    '"a,b"',
    '"a ""b"""',
    '',
    '1.5',
    '',
  ]);
});

test('grades have a column for each question', () => {
  const questions = [
    { id: 'a', label: '1', points: 2 },
    { id: 'b', label: '2b', points: 1.1 },
    { id: 'c', label: '3', points: 0.2 },
  ];
  // Only the question's id and the score are read from a grade; the rest is there for its type.
  const grade = {
    id: '',
    submissionId: '',
    max: 2,
    status: '',
    appliedItems: [],
    adjustments: [],
    feedbackMd: '',
    aiConfidence: null,
  };
  const work = { studentName: '=Ana', status: 'graded', late: true, total: 1.5 } as const;
  // As floating-point numbers 2 + 1.1 + 0.2 is 3.3000000000000003, so the heading shows that the
  // sum is rounded.
  expect(gradesToCsv(questions, [{ ...work, grades: [{ ...grade, questionId: 'a', score: 1.5 }] }])).toBe(
    "Student,Status,Late,Q1 (2),Q2b (1.1),Q3 (0.2),Total (3.3)\r\n'=Ana,graded,yes,1.5,,,1.5\r\n",
  );
});

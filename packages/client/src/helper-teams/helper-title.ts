// A helper's goal is often a long instruction that begins with who it is. Its title is what it does.

import { capitalized } from '@ruvo/protocol/values/capitalized';

/** A goal may be pages long; its title stands at the beginning. */
const READ_MAX = 4000;
const TITLE_MAX = 64;

const ROLE = String.raw`^(?:you\s+are|you['’]re|your\s+(?:name|role)\s+is|act\s+as)\b`;
const ROLE_OPENING = new RegExp(ROLE, 'i');
/**
 * Finds a quoted name at most 60 characters after the role, without crossing the end of a
 * sentence: `You are the "Hotel scout"` gives `Hotel scout`.
 */
const ROLE_NAMED = new RegExp(
  String.raw`${ROLE}[^"“”«»「」.!?\n]{0,60}?["“«「]([^"“”«»「」\n]{2,80})["”»」]`,
  'i',
);
/**
 * Single quotes are also apostrophes, so one opens a name only after a space and closes it only
 * before a space, punctuation or the end.
 */
const ROLE_CALLED = new RegExp(
  String.raw`${ROLE}[^"“”«»「」'‘’.!?\n]{0,60}?\s['‘]([^'‘’"“”.!?\n]{2,80})['’](?=$|[\s.,:;!?)])`,
  'i',
);
const ROLE_ARTICLE = /^(?:you\s+are|you['’]re|your\s+(?:name|role)\s+is|act\s+as)\s+(?:(?:a|an|the)\s+)?/i;
const SENTENCE_END = /[.!?;](?:\s|$)/;
/** "Tasks for Monday" and "Name three hotels" begin with the task itself. */
const TASK_LEAD =
  /^(?:your\s+(?:only\s+|main\s+|one\s+)?(?:job|task|goal|mission|assignment)(?:\s+here)?(?:\s+is\b|\s*:)|(?:task|goal|title|name)(?=\s*[:–—]|\s+-\s|\s+to\s))\s*[:\-–—]?\s*(?:to\s+)?/i;

export function helperTitle(goal: unknown): string {
  const task = taskLine(typeof goal === 'string' ? goal.slice(0, READ_MAX) : '');
  // The first 12 characters can't end the sentence, so "Step 1. Find hotels in Rome. Then book."
  // gives "Step 1. Find hotels in Rome" and not "Step 1".
  const sentence = /^(.{12,}?[.!?:;])(?:\s|$)/.exec(task)?.[1];
  const title = sentence?.replace(/[.:;]$/, '') ?? task;
  if (title.length <= TITLE_MAX) return title;
  // Looks for a space no later than index 63, which leaves room for the ellipsis within 64. If the
  // last one stands before index 25, or there is none, the title is cut inside a word.
  const space = title.lastIndexOf(' ', TITLE_MAX - 1);
  const cut = title.slice(0, space >= 25 ? space : TITLE_MAX - 1);
  // A cut inside a word can split a surrogate pair; its left half is dropped here.
  return `${cut.replace(/[\s,;:.-]+$/, '').replace(/[\uD800-\uDBFF]$/, '')}…`;
}

function taskLine(goal: string): string {
  const lines = goal.split(/\n+/).map(cleanLine).filter(Boolean);
  const [first = ''] = lines;
  if (!ROLE_OPENING.test(first)) return taskLead(first);
  // When the first line tells a role, a quoted name wins, then the first line that has something
  // left after its roles, and last the role itself without its article.
  const name = (ROLE_NAMED.exec(first) ?? ROLE_CALLED.exec(first))?.[1] ?? '';
  if (/[^\s.,:;]/.test(name)) return name.trim().replace(/[.,:;]+$/, '');
  const task = lines.map((line) => taskLead(pastRoles(line))).find(Boolean);
  return (
    task ??
    capitalized(
      untilEnd(first)
        .replace(ROLE_ARTICLE, '')
        .replace(/[.!?;:\s]+$/, ''),
    )
  );
}

const untilEnd = (line: string) => line.slice(0, SENTENCE_END.exec(line)?.index ?? line.length);

function pastRoles(line: string): string {
  let rest = line;
  // Each pass drops one sentence, so the loop ends: "You are a scout. You are quick. Find hotels."
  // leaves "Find hotels." A role without an end leaves nothing.
  while (ROLE_OPENING.test(rest)) {
    const end = SENTENCE_END.exec(rest);
    rest = end ? rest.slice(end.index + 1).trim() : '';
  }
  return rest;
}

function taskLead(line: string): string {
  const rest = line.replace(TASK_LEAD, '').trim();
  // Only a line that lost its lead gets a capital: "Your task is to find hotels" becomes "Find
  // hotels", while other lines keep their spelling.
  return rest === line ? line : capitalized(rest);
}

/**
 * Marks count only in matching pairs at the edges of words, so the underscores in `read_file_now`
 * stay.
 */
const EMPHASIS = /(^|[\s([{"'])(\*{1,3}|_{1,3}|~~)(\S|\S.{0,300}?\S)\2(?=$|[\s,;:!?.)\]}"'])/g;

/** One line of plain text, without the marks of markdown. */
function cleanLine(line: string): string {
  const text = spaced(line)
    .replace(/^(?:#{1,6}\s+|>\s?)+/, '')
    .replaceAll('`', '')
    .replace(EMPHASIS, '$1$3');
  return spaced(text);
}

const spaced = (text: string) =>
  text
    .replace(/[\p{Cc}\p{Cf}\u2028\u2029]/gu, ' ')
    .replace(/\s+/g, ' ')
    .trim();

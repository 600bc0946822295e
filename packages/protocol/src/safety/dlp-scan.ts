// Finds sensitive data in a text. Texts may be long and hostile, so no pattern here may read the same characters
// again and again. Each one either stops after a short limit, or also matches what turns out to be nothing, so that
// the search goes on behind it.

import { inLatinDigits, isCardNumber, luhnValid } from './card-numbers';
import { DLP_CATEGORY, type DlpCategory, type DlpKind } from './dlp-kinds';
import { IBAN_LENGTHS, ibanValid } from './iban';

export interface DlpFinding {
  kind: DlpKind;
  category: DlpCategory;
  start: number;
  end: number;
  /** What was found, masked but for four characters. */
  preview: string;
  /** Where the text lies in a scanned value, such as "user.phones[0]". */
  path?: string;
}

interface Span {
  start: number;
  end: number;
}

type Detector = (text: string) => Span[];

/**
 * The findings in reading order. Where some overlap, the one that starts first counts, then the longest.
 * `withEntropy` also reports tokens for no other reason than that they look random.
 */
export function scanText(text: unknown, withEntropy = true): DlpFinding[] {
  if (typeof text !== 'string' || text === '') return [];
  const detectors = withEntropy ? DETECTORS : DETECTORS.filter(({ detect }) => detect !== highEntropyTokens);
  const found = detectors.flatMap(({ kind, detect }) => detect(text).map((span) => ({ kind, ...span })));
  found.sort((a, b) => a.start - b.start || b.end - a.end);
  let endOfLast = 0;
  return found
    .filter(({ start, end }) => {
      if (start < endOfLast) return false;
      endOfLast = end;
      return true;
    })
    .map(({ kind, start, end }) => ({
      kind,
      category: DLP_CATEGORY[kind],
      start,
      end,
      preview: masked(text.slice(start, end)),
    }));
}

function masked(found: string): string {
  const text = found.replace(/\s+/g, '');
  if (text.length <= 6) return '*'.repeat(text.length);
  return `${text.slice(0, 2)}${'*'.repeat(Math.min(12, text.length - 4))}${text.slice(-2)}`;
}

/** Bits per character. */
export function shannonEntropy(text: string): number {
  const counts = new Map<number, number>();
  for (let i = 0; i < text.length; i++) {
    const unit = text.charCodeAt(i);
    counts.set(unit, (counts.get(unit) ?? 0) + 1);
  }
  let bits = 0;
  for (const count of counts.values()) bits -= (count / text.length) * Math.log2(count / text.length);
  return bits;
}

const whole = (match: RegExpExecArray): Span => ({
  start: match.index,
  end: match.index + match[0].length,
});

/**
 * Makes a detector from a pattern. `accept` decides how much of a match counts, or null for none of it; the search
 * goes on behind the part that counts.
 */
function matching(pattern: RegExp, accept: (match: RegExpExecArray) => Span | null = whole): Detector {
  return (text) => {
    const spans: Span[] = [];
    pattern.lastIndex = 0;
    for (let match = pattern.exec(text); match; match = pattern.exec(text)) {
      const span = accept(match);
      if (!span) continue;
      spans.push(span);
      pattern.lastIndex = span.end;
    }
    return spans;
  };
}

const wholeIf = (accepts: (found: string) => boolean) => (match: RegExpExecArray) =>
  accepts(match[0]) ? whole(match) : null;

/** For matches of which only a first part may count: `find` returns that part. */
const firstPart = (find: (found: string) => string | null) => (match: RegExpExecArray) => {
  const part = find(match[0]);
  return part === null ? null : { start: match.index, end: match.index + part.length };
};

const KEY_ARMOUR = '(?:(?:RSA|EC|DSA|OPENSSH|PGP|ENCRYPTED) )?PRIVATE KEY(?: BLOCK)?-----';

const SECRETS = [
  new RegExp(`-----BEGIN ${KEY_ARMOUR}[^]*?(?:-----END ${KEY_ARMOUR}|$)`, 'g'),
  /\b(?:AKIA|ASIA|AGPA|AIDA|AROA|ANPA)[A-Z\d]{16}\b/g,
  /\bgh[pousr]_[A-Za-z\d]{36,255}\b/g,
  /\bgithub_pat_\w{60,255}\b/g,
  /\bglpat-[\w-]{20,}\b/g,
  /\bxox[abeprs]-[A-Za-z\d-]{10,}\b/g,
  /\bhttps:\/\/hooks\.slack\.com\/services\/[A-Za-z\d/]{20,}/g,
  /\b[sr]k_(?:live|test)_[A-Za-z\d]{16,}\b/g,
  /\bwhsec_[A-Za-z\d]{20,}\b/g,
  /\bsk-ant-[\w-]{20,}\b/g,
  /\bsk-[\w-]{32,}\b/g,
  /\bAIza[\w-]{35}\b/g,
  /\bya29\.[\w-]{20,}/g,
  /\bnpm_[A-Za-z\d]{36}\b/g,
  /\bSG\.[\w-]{16,}\.[\w-]{16,}\b/g,
  /\b(?:postgres|postgresql|mysql|mongodb|mongodb\+srv|redis|amqp):\/\/[^\s:/@]+:[^\s@/]{6,}@\S*/g,
].map((pattern) => matching(pattern));

/**
 * A web token is three segments. A first segment alone matches as well and is then dropped: it may hold a thousand
 * places at which a token could begin, and the search must not try each of them.
 */
const webTokens = matching(/\beyJ[\w-]{10,}(\.eyJ[\w-]{10,}\.[\w-]{10,}\b)?/g, (match) =>
  match[1] ? whole(match) : null,
);

const assignedSecrets = matching(
  /\b(?:api[_-]?key|password|passwd|token|secret|secret[_-]?key|access[_-]?token|auth[_-]?token|client[_-]?secret|private[_-]?key)\b["']?\s*[:=]\s*["']?([a-z\d/+_=.-]{12,200})/gi,
  (match) => {
    const value = match[1] ?? '';
    if (!/\d/.test(value) || !/[a-z]/i.test(value) || shannonEntropy(value) < 3.5) return null;
    const { end } = whole(match);
    return { start: end - value.length, end };
  },
);

const webAddresses = matching(/\bhttps?:\/\/[^\s"'<>]*/gi);
const longTokens = matching(/\b[\w+/-]{32,200}={0,2}/g, wholeIf(looksRandom));

function looksRandom(token: string): boolean {
  if (/^[\da-f]+$/i.test(token) || /^[\da-f]{8}-[\da-f]{4}-/i.test(token)) return false;
  return /[a-z]/.test(token) && /[A-Z]/.test(token) && /\d/.test(token) && shannonEntropy(token) >= 4.2;
}

/** Random-looking tokens outside web addresses, which are full of harmless ones. */
function highEntropyTokens(text: string): Span[] {
  const addresses = webAddresses(text);
  // Tokens and addresses both come in reading order, so one walk through each is enough.
  let next = 0;
  return longTokens(text).filter((token) => {
    let address = addresses[next];
    while (address && address.end < token.end) address = addresses[++next];
    return !address || token.start < address.start;
  });
}

/** The card number with which a row of digits begins: an expiry date or a security code may follow it. */
function cardAtStart(stretch: string): string | null {
  const groups = stretch.split(/(?=[ -])/);
  for (; groups.length > 0; groups.pop()) {
    const card = groups.join('');
    if (isCardNumber(card.replace(/[ -]/g, ''))) return card;
  }
  return null;
}

const cardNumbers = matching(/(?<![\d-])\d(?:[ -]?\d){12,18}(?![\d-])/g, firstPart(cardAtStart));

/**
 * The IBAN with which the match begins. Words in capitals may follow it; its country's length tells where it ends.
 */
function ibanAtStart(stretch: string): string | null {
  const length = IBAN_LENGTHS.get(stretch.slice(0, 2)) ?? 0;
  const iban = (stretch.match(/ ?\S/g) ?? []).slice(0, length).join('');
  return ibanValid(iban) ? iban : null;
}

const isSocialSecurity = (found: string) => !/^(?:000|666|9)|-00-|-0000$/.test(found);

const isSocialInsurance = (found: string) => !/^[08]/.test(found) && luhnValid(found.replace(/[ -]/g, ''));

function hasPhoneLength(found: string): boolean {
  const digits = found.replace(/\D/g, '').length;
  return digits >= 10 && digits <= 15;
}

const healthTerms = matching(
  /\b(?:diagnosis|diagnosed|diagnoses|prescription|prescribed|chemotherapy|oncolog\w*|cancer|tumou?r|hiv|aids|hepatitis|diabetes|insulin|depression|anxiety disorder|bipolar|schizophreni\w*|pregnant|pregnancy|medical record|patient id|mrn|icd-10|hipaa|phi|blood test|mental health|psychiatr\w*|therapy session|medication|disability|disabilities)\b/gi,
);
const diagnosisCodes = matching(/\b[A-TV-Z]\d{2}\.\d{1,4}\b/g);
const TELLING_TERMS = ['mrn', 'medical record', 'patient id'];

/**
 * One common word such as "depression" proves nothing. A second one does, or a diagnosis code, or a patient's file.
 */
function healthInformation(text: string): Span[] {
  const terms = healthTerms(text);
  const codes = diagnosisCodes(text);
  const different = new Set(terms.map(({ start, end }) => text.slice(start, end).toLowerCase()));
  const counts = codes.length > 0 || different.size >= 2 || TELLING_TERMS.some((term) => different.has(term));
  return counts ? [...terms, ...codes] : [];
}

/** When two detectors find the very same characters, the one that stands first here counts. */
const DETECTORS: readonly { kind: DlpKind; detect: Detector }[] = [
  ...[...SECRETS, webTokens, assignedSecrets, highEntropyTokens].map((detect) => ({
    kind: 'secret' as const,
    detect,
  })),
  { kind: 'card', detect: (text) => cardNumbers(inLatinDigits(text)) },
  { kind: 'iban', detect: matching(/\b[A-Z]{2}\d{2}(?: ?[A-Z\d]){11,30}\b/g, firstPart(ibanAtStart)) },
  { kind: 'ssn', detect: matching(/\b\d{3}-\d{2}-\d{4}\b/g, wholeIf(isSocialSecurity)) },
  { kind: 'sin', detect: matching(/\b\d{3}[ -]\d{3}[ -]\d{3}\b/g, wholeIf(isSocialInsurance)) },
  {
    kind: 'email',
    detect: matching(/(?<![\w.%+-])[\w.%+-]{1,64}@(?:[a-z\d-]{1,63}\.){1,8}[a-z]{2,24}\b/gi),
  },
  {
    kind: 'phone',
    detect: matching(
      /(?<![\w+-])(?:\+\d{1,3}[ .-]?)?(?:\(\d{2,4}\)[ .-]?|\d{2,4}[ .-])\d{3,4}[ .-]\d{3,4}(?!\w|[ .-]\d)/g,
      wholeIf(hasPhoneLength),
    ),
  },
  { kind: 'health', detect: healthInformation },
];

// Tells payment card numbers from other long numbers.

import { plainDigits } from '../values/plain-digits';

/** The digits with which the card networks' numbers begin. */
const ISSUER_PREFIX =
  /^(?:4|5[1-5]|22[2-9]|2[3-6]|27[01]|2720|3[47]|6011|65|64[4-9]|30[0-5]|3[68]|352[89]|35[3-8])/;

/** How card numbers of 16, 15 and 19 digits are grouped when they are written with gaps. */
const GROUPINGS = [
  [4, 4, 4, 4],
  [4, 6, 5],
  [4, 4, 4, 4, 3],
];
const SHORTEST = 13;
const LONGEST = 19;

/** The same text, as long as before, with the digits that are looked for here: people write card numbers in their own. */
export const inLatinDigits = (text: string) => text.replace(/(?!\d)\p{Nd}/gu, (digit) => plainDigits(digit));

/** The check digit rule of card numbers (and of Canadian Social Insurance Numbers). */
export function luhnValid(digits: string): boolean {
  if (!/^[0-9]+$/.test(digits)) return false;
  let sum = 0;
  for (let i = 0; i < digits.length; i++) {
    const digit = Number(digits[digits.length - 1 - i]);
    const doubled = i % 2 === 1 ? digit * 2 : digit;
    sum += doubled > 9 ? doubled - 9 : doubled;
  }
  return sum % 10 === 0;
}

export const isCardNumber = (digits: string) =>
  digits.length >= SHORTEST && digits.length <= LONGEST && ISSUER_PREFIX.test(digits) && luhnValid(digits);

/** Whether a short text, such as an order reference, holds a card number. Further digits may follow the number. */
export function holdsCardNumber(text: string): boolean {
  // Thirteen or more digits, with single blanks or hyphens between them.
  const searched = inLatinDigits(text.slice(0, 1000));
  const runs = searched.match(/(?<![A-Za-z\d])\d(?:[ -]?\d){12,}(?![A-Za-z\d])/g) ?? [];
  return runs.some(runHoldsCard);
}

function runHoldsCard(run: string): boolean {
  const groups = run.split(/[ -]/);
  return groups.some(startsWithCard) || groups.some((_, at) => isGroupedCard(groups.slice(at)));
}

function startsWithCard(group: string): boolean {
  for (let length = SHORTEST; length <= Math.min(group.length, LONGEST); length++) {
    if (isCardNumber(group.slice(0, length))) return true;
  }
  return false;
}

const isGroupedCard = (groups: string[]) =>
  GROUPINGS.some(
    (lengths) =>
      lengths.every((length, i) => groups[i]?.length === length) &&
      isCardNumber(groups.slice(0, lengths.length).join('')),
  );

import { currentLocale } from './lookup';

/** A first name to greet with, or an empty text when nothing sounds like one. */
export function friendlyFirstName(name = '', email = ''): string {
  const trimmed = name.trim();
  return isHandle(trimmed, email) ? nameInHandle(trimmed) : calledBy(trimmed);
}

const EAST_ASIAN = /^[\p{Script=Hangul}\p{Script=Han}\p{Script=Hiragana}\p{Script=Katakana}]/u;
const VIETNAMESE = /^(?:Nguyễn|Trần|Lê|Phạm|Huỳnh|Hoàng|Phan|Vũ|Võ|Đặng|Bùi|Đỗ|Hồ|Ngô|Dương|Lý)\s/iu;

/** Where the family's name comes first, people are called by their whole name, and Vietnamese by its last word. */
function calledBy(name: string): string {
  if (EAST_ASIAN.test(name)) return name;
  const words = name.split(/\s+/);
  return (VIETNAMESE.test(name.normalize()) ? words.at(-1) : words[0]) ?? '';
}

const beforeAt = (text: string) => text.split('@', 1)[0] ?? '';

const isHandle = (name: string, email: string) =>
  name.includes('@') ||
  name.toLowerCase() === beforeAt(email).toLowerCase() ||
  (/[._\d-]/.test(name) && !/\s/.test(name));

/** "ann.example" gives "Ann", while "annexample" may be anything. */
function nameInHandle(handle: string): string {
  const pieces = beforeAt(handle)
    .split(/[._\d-]+/)
    .map((piece) => piece.replace(/\P{L}/gu, ''))
    .filter((piece) => piece.length >= 2);
  const [first = ''] = pieces;
  if (pieces.length < 2 && !/[._-]/.test(handle)) return '';
  return first.charAt(0).toLocaleUpperCase(currentLocale()) + first.slice(1).toLowerCase();
}

import { plainDigits } from '@ruvo/protocol/values/plain-digits';

/** "https://bank.com/pay", or only "bank.com". */
const ADDRESS =
  /(?:https?:\/\/|\bwww\.)[^\s<>"')]+|(?<![\p{L}\p{N}@._-])(?:[\p{L}\p{N}-]+\.)+\p{L}{2,}(?![\p{L}\p{N}@])/giu;

/** "Node.js" and "plan.pdf" are no sites. */
const FILE =
  /\.(?:[cm]?[jt]sx?|json|txt|pdf|html?|css|csv|(?:doc|xls|ppt)x?|png|jpe?g|gif|svg|ya?ml|toml|xml|java|cpp|php)$/i;

const MAILBOX = /(?<![\p{L}\p{N}._%+-])(?:o')?[\p{L}\p{N}._%+-]+@(?:[\p{L}\p{N}-]+\.)+\p{L}{2,}/giu;
const PHONE_NUMBER = /\+?\d[\d\s()/.-]{3,25}\d/g;

/** The site, mailbox or number to which a link leads, where its words name another one. */
export function otherSite(words: string, href: string): string | null {
  const said = asRead(words);
  const [, scheme = '', target = '', query] =
    /^(https?|mailto|tel|sms):([^?]*)(?:\?(.*))?/is.exec(href) ?? [];
  const sites = (said.match(ADDRESS) ?? []).filter((one) => one.includes('/') || !FILE.test(one));
  const mailboxes = said.match(MAILBOX) ?? [];
  switch (scheme.toLowerCase()) {
    case 'http':
    case 'https': {
      const site = siteOf(href);
      return [...sites, ...mailboxes].some((address) => siteOf(address) !== site) ? site : null;
    }
    case 'mailto': {
      const readers = readersOf(target, query);
      const isRead = (address: string) => readers.every((one) => one === address.toLowerCase());
      const isTheirs = (site: string) => readers.every((one) => siteOf(one) === siteOf(site));
      return mailboxes.every(isRead) && sites.every(isTheirs) ? null : readers.join(', ');
    }
    case 'tel':
    case 'sms': {
      const others = (said.match(PHONE_NUMBER) ?? []).filter((number) => !isNumber(number, target));
      return [...others, ...mailboxes, ...sites].length > 0 ? plain(target) : null;
    }
    default:
      return null;
  }
}

/** All who get the message. */
function readersOf(target: string, query?: string): string[] {
  const others = [...new URLSearchParams(query)].filter(([name]) => /^(?:to|b?cc)$/i.test(name));
  const addresses = [plain(target), ...others.map(([, address]) => address)].join().split(',');
  return addresses.map((address) => address.trim().toLowerCase()).filter(Boolean);
}

/** Within its country a number begins with 0: "030 12345" is "+49 30 12345", and so is "+49 (0)30 12345". */
const isNumber = (said: string, target: string) =>
  digitsIn(target.replace(/[;,].*/s, '')).endsWith(digitsIn(said.replace('(0)', '')).replace(/^0+/, ''));

const digitsIn = (text: string) => text.replace(/\D/g, '');

/** Signs that can't be seen, and other dots than the plain one, make "bank.com" no less of a name. */
const asRead = (words: string) =>
  plainDigits(words)
    .normalize('NFKC')
    .replace(/\p{Default_Ignorable_Code_Point}/gu, '')
    .replaceAll('。', '.');

/** Of a site's name. */
const LONGEST = 255;

/** The machine that a browser would go to. "https://bank.com@example.com" is no page of a bank. */
function siteOf(address: string): string {
  const [place = ''] = address.replace(/^https?:[\\/]*/i, '').split(/[\\/?#]/, 1);
  const host = place.lastIndexOf('@') + 1;
  return plain(place.slice(host, host + LONGEST))
    .toLowerCase()
    .replace(/^www\.|(?::\d+)?[.,;:!?…]*$/g, '');
}

/** Links have the signs of other scripts as numbers. */
function plain(host: string): string {
  try {
    return decodeURIComponent(host);
  } catch {
    return host;
  }
}

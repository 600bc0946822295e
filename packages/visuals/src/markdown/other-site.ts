/** "https://bank.com/pay", or only "bank.com". */
const ADDRESS =
  /(?:https?:\/\/|\bwww\.)[^\s<>"')]+|(?<![\p{L}\p{N}@._-])(?:[\p{L}\p{N}-]+\.)+\p{L}{2,}(?![\p{L}\p{N}@])/giu;

/** "Node.js" and "plan.pdf" are no sites. */
const FILE =
  /\.(?:[cm]?[jt]sx?|json|txt|pdf|html?|css|csv|(?:doc|xls|ppt)x?|png|jpe?g|gif|svg|ya?ml|toml|xml|java|cpp|php)$/i;

const MAILBOX = /[\p{L}\p{N}._%+-]+@(?:[\p{L}\p{N}-]+\.)+\p{L}{2,}/gu;
const PHONE_NUMBER = /\+?\d[\d\s()/.-]{3,25}\d/g;

/** The site, mailbox or number to which a link leads, where its words name another one. */
export function otherSite(words: string, href: string): string | null {
  const said = asRead(words);
  const [, scheme = '', target = ''] = /^(https?|mailto|tel|sms):([^?]*)/i.exec(href) ?? [];
  const mailboxes = said.match(MAILBOX) ?? [];
  switch (scheme.toLowerCase()) {
    case 'http':
    case 'https': {
      const site = siteOf(href);
      const sites = (said.match(ADDRESS) ?? []).filter((one) => one.includes('/') || !FILE.test(one));
      return [...sites, ...mailboxes].some((address) => siteOf(address) !== site) ? site : null;
    }
    case 'mailto': {
      const mailbox = plain(target).toLowerCase();
      return mailboxes.some((address) => address.toLowerCase() !== mailbox) ? mailbox : null;
    }
    case 'tel':
    case 'sms':
      return (said.match(PHONE_NUMBER) ?? []).some((number) => !isNumber(number, target))
        ? plain(target)
        : null;
    default:
      return null;
  }
}

/** Within its country a number begins with 0: "030 12345" is "+49 30 12345". */
const isNumber = (said: string, target: string) =>
  target.replace(/\D/g, '').endsWith(said.replace(/\D/g, '').replace(/^0+/, ''));

/** Signs that can't be seen, and other dots than the plain one, make "bank.com" no less of a name. */
const asRead = (words: string) =>
  words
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

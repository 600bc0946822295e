/** "https://bank.com/pay", or only "bank.com". An e-mail address names no site. */
const ADDRESS =
  /(?:https?:\/\/|\bwww\.)[^\s<>"')]+|(?<![\p{L}\p{N}@._-])(?:[\p{L}\p{N}-]+\.)+\p{L}{2,}(?![\p{L}\p{N}@])/giu;

/** "Node.js" and "plan.pdf" are no sites. */
const FILE =
  /\.(?:[cm]?[jt]sx?|json|txt|pdf|html?|css|csv|(?:doc|xls|ppt)x?|png|jpe?g|gif|svg|ya?ml|toml|xml|java|cpp|php)$/i;

/** The site to which a link leads, where its words name another one. */
export function otherSite(words: string, href: string): string | null {
  if (!/^https?:/i.test(href)) return null;
  const site = siteOf(href);
  const said = asRead(words).match(ADDRESS) ?? [];
  const others = said.filter((address) => address.includes('/') || !FILE.test(address));
  return others.some((address) => siteOf(address) !== site) ? site : null;
}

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

const ADDRESS = /(?:https?:\/\/|\bwww\.)[^\s<>"')]+/i;

/** The site to which a link leads, where its words hold the address of another one. */
export function otherSite(words: string, href: string): string | null {
  const said = ADDRESS.exec(words)?.[0];
  if (!said || !/^https?:/i.test(href)) return null;
  const site = siteOf(href);
  return siteOf(said) === site ? null : site;
}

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

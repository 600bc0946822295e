// Which accounts a web site takes instead of a password of its own.

export const SOCIAL_PROVIDERS = ['google', 'apple', 'facebook', 'microsoft'] as const;
type SocialProvider = (typeof SOCIAL_PROVIDERS)[number];

export const SOCIAL_PROVIDER_NAMES: Record<SocialProvider, string> = {
  google: 'Google',
  apple: 'Apple',
  facebook: 'Facebook',
  microsoft: 'Microsoft',
};

/** Every site is taken to offer these. */
export const DEFAULT_SOCIAL_PROVIDERS: readonly SocialProvider[] = ['google', 'apple'];

export const SITE_SOCIAL_PROVIDERS: ReadonlyMap<string, readonly SocialProvider[]> = new Map([
  ['instacart.com', ['google', 'apple', 'facebook']],
  ['uber.com', ['google', 'apple', 'facebook']],
  ['ubereats.com', ['google', 'apple', 'facebook']],
  ['doordash.com', ['google', 'apple', 'facebook']],
  ['lyft.com', ['google', 'apple', 'facebook']],
  ['airbnb.com', ['google', 'apple', 'facebook']],
  ['spotify.com', ['google', 'apple', 'facebook']],
  ['pinterest.com', ['google', 'apple', 'facebook']],
  ['linkedin.com', ['google', 'apple']],
  ['zoom.us', ['google', 'apple', 'facebook', 'microsoft']],
  ['canva.com', ['google', 'apple', 'facebook', 'microsoft']],
  ['notion.so', ['google', 'apple']],
  ['dropbox.com', ['google', 'apple']],
  ['slack.com', ['google', 'apple']],
]);

export const isSocialProvider = (value: unknown): value is SocialProvider =>
  SOCIAL_PROVIDERS.some((provider) => provider === value);

/** What to offer for a typed address; nothing while none is typed. */
export function socialProvidersFor(site: string | null | undefined): SocialProvider[] {
  const text = (site ?? '').trim().toLowerCase();
  if (text === '') return [];
  const labels = (hostIn(text) ?? text).split('.');
  // The longest known domain counts: "m.uber.com" before "uber.com".
  const domains = labels.slice(0, -1).map((_, first) => labels.slice(first).join('.'));
  const known = domains.map((domain) => SITE_SOCIAL_PROVIDERS.get(domain)).find(Boolean) ?? [];
  return [...new Set([...DEFAULT_SOCIAL_PROVIDERS, ...known])];
}

/** Long enough for any site, and at once refused otherwise. */
const SITE = /^[a-z\d](?:[a-z\d.-]{0,251}[a-z\d])?\.[a-z]{2,}$/;

/** The host name of a typed site, or an empty text when it can't be one. */
export function siteHostFromInput(site: string): string {
  const text = site.trim().toLowerCase();
  const host = /\s/.test(text) ? '' : (hostIn(text) ?? '');
  return SITE.test(host) ? host : '';
}

export function siteSuggestions(typed: string, limit = 6): string[] {
  const text = typed
    .trim()
    .toLowerCase()
    .replace(/^https?:\/\//, '')
    .replace(/^www\./, '');
  const sites = [...SITE_SOCIAL_PROVIDERS.keys()];
  const first = sites.filter((site) => site.startsWith(text));
  const others = sites.filter((site) => site.includes(text) && !first.includes(site));
  return [...first, ...others].slice(0, limit);
}

function hostIn(text: string): string | null {
  try {
    const address = /^[a-z][a-z\d+.-]*:\/\//.test(text) ? text : `https://${text}`;
    return new URL(address).hostname.replace(/^www\./, '');
  } catch {
    return null;
  }
}

import { pairCodeFrom } from '@ruvo/client/computers/pair-code';

const PAIR_LINK = /^(?:(?:morvane|ostrel):\/\/\/?pair|https:\/\/[^/?#]+\/(?:app\/)?pair)(?=$|[/?#])/i;

/** The screen for a link that carries a pairing code, or null for any other link. */
export function pairPathFor(link: string): string | null {
  const code = PAIR_LINK.test(link.trim()) ? pairCodeFrom(link) : null;
  return code && `/computers/pair?code=${encodeURIComponent(code)}`;
}

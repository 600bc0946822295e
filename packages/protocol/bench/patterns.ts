import type { Bench } from '../../../scripts/bench-types';
import { deviceBaseName } from '../src/browser-devices';
import { edgePathAllowed } from '../src/edge-paths';
import { redactSecrets, safeClip } from '../src/redact-secrets';
import { SetupInitRequest } from '../src/self-hosted';
import { isInternalSessionTitle } from '../src/session-titles';

const MEGABYTE = 2 ** 20;
export const megabyteOf = (piece: string) =>
  piece.repeat(Math.ceil(MEGABYTE / piece.length)).slice(0, MEGABYTE);

const prose = megabyteOf(
  'The kettle sings, the window fogs,\nand nobody has looked at the clock since noon. ',
);

/** What outside text can throw at a pattern: near-matches, and runs that tempt it to start over. */
const worst = {
  'web tokens without an end': megabyteOf('-eyJaaaaaaaa'),
  'web tokens cut short': megabyteOf('eyJaaaaaaaa.aaaaaaaa.a '),
  'hyphened letters': megabyteOf('a-'),
  quotes: megabyteOf('"'),
  'open quotes': megabyteOf('token="'),
  cookies: megabyteOf('cookie: a=1; '),
  'card numbers cut short': megabyteOf('1-1-1-1-1-1-1-1-1-1-1-1a '),
  blanks: `token${megabyteOf(' ')}`,
};

export const bench = (name: string, run: () => unknown): Bench => ({
  name,
  limit: 50,
  unit: 'times folding the white space of as much prose',
  baseline: () => prose.replace(/\s+/g, ' '),
  run,
});

const blanks = `a${megabyteOf(' ')}a`;
const dots = megabyteOf('%2e/');
const email = `a@${megabyteOf('a.')}!`;

export const benches: Bench[] = [
  ...Object.entries(worst).map(([what, text]) => bench(`redactSecrets: ${what}`, () => redactSecrets(text))),
  bench('safeClip: blanks', () => safeClip(blanks, 200)),
  bench('deviceBaseName: blanks', () => deviceBaseName(blanks)),
  bench('isInternalSessionTitle: blanks', () => isInternalSessionTitle(blanks.slice(1))),
  bench('edgePathAllowed: encoded dots', () => edgePathAllowed(dots)),
  bench('SetupInitRequest: an endless address', () => SetupInitRequest.safeParse({ email })),
];

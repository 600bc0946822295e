/*
 * Benchmarks the functions that match patterns against text from outside, to show whether their
 * time stays bearable on very long input. Each row of the table holds a name, a function of one
 * string and a set of labelled texts, about a megabyte each. The export turns every label into a
 * benchmark of its own, with a shared baseline that does a plain replacement over ordinary prose.
 * The texts are made once, while the module loads, and the functions run only when `run` is
 * called.
 */
import type { Bench } from '../../../scripts/bench-types';
import { approvalNeedsHold } from '../src/approvals/approval-hold';
import { approvalView, humanizeValue } from '../src/approvals/approval-preview';
import { approvalSensitivity } from '../src/approvals/approval-sensitivity';
import { approvalWhat } from '../src/approvals/approval-what';
import { parseAskDescription, shapeApprovalRequest } from '../src/approvals/approvals';
import { isInternalSessionTitle } from '../src/chats/session-titles';
import { deviceBaseName } from '../src/computers/browser-devices';
import { matchReply } from '../src/live-cards/card-text';
import { numberIn } from '../src/live-cards/number-fields';
import { parseUiAction } from '../src/live-cards/ui-action';
import { holdsCardNumber } from '../src/safety/card-numbers';
import { redactText } from '../src/safety/dlp';
import { scanText } from '../src/safety/dlp-scan';
import { ibanValid } from '../src/safety/iban';
import { redactSecrets, safeClip } from '../src/safety/redact-secrets';
import { classifyTool, findRecipients, parseAmountText } from '../src/safety/tool-risk';
import { edgePathAllowed } from '../src/server/edge-paths';
import { SetupInitRequest } from '../src/server/self-hosted';

/**
 * 1,048,576 characters. The pieces are plain ASCII, so this is also their size in bytes as UTF-8.
 */
const MEGABYTE = 2 ** 20;
/**
 * Rounds the repeats up and cuts the surplus, so the length is exact for any piece: `rm ` is
 * repeated 349,526 times, which gives 1,048,578 characters, and loses the last two. The text may
 * therefore end in the middle of a piece. The piece must not be empty, because the division would
 * then give infinity and `repeat` would throw.
 */
const megabyteOf = (piece: string) => piece.repeat(Math.ceil(MEGABYTE / piece.length)).slice(0, MEGABYTE);

/**
 * Serves the baseline alone. It is as long as the repeated texts below and has both spaces and a
 * line break for the replacement to find.
 */
const prose = megabyteOf(
  'The kettle sings, the window fogs,\nand nobody has looked at the clock since noon. ',
);
/**
 * Most cases put a letter or digit after the run, so that a pattern for blanks at the end fails
 * only once it has crossed them all. If it then started again from each next blank, one megabyte
 * would take about 5.5 × 10^11 steps instead of a million.
 */
const blanks = megabyteOf(' ');
/**
 * Looks like an address right up to the closing `!`. A pattern that wants the whole text to be an
 * address finds out only there, after passing half a million dots.
 */
const endlessDomain = `a@${megabyteOf('a.')}!`;

/**
 * Everything that runs patterns over outside text, with the texts that cost it most: near-matches, and runs that
 * tempt a careless pattern to start over.
 */
const cases: [name: string, run: (text: string) => unknown, texts: Record<string, string>][] = [
  [
    'redactSecrets',
    redactSecrets,
    {
      'web tokens without an end': megabyteOf('-eyJaaaaaaaa'),
      'web tokens cut short': megabyteOf('eyJaaaaaaaa.aaaaaaaa.a '),
      'hyphened letters': megabyteOf('a-'),
      quotes: megabyteOf('"'),
      'open quotes': megabyteOf('token="'),
      cookies: megabyteOf('cookie: a=1; '),
      'card numbers cut short': megabyteOf('1-1-1-1-1-1-1-1-1-1-1-1a '),
      blanks: `token${blanks}`,
    },
  ],
  ['safeClip', (text) => safeClip(text, 200), { blanks: `a${blanks}a` }],
  ['deviceBaseName', deviceBaseName, { blanks: `a${blanks}a` }],
  ['isInternalSessionTitle', isInternalSessionTitle, { blanks: `${blanks}a` }],
  ['edgePathAllowed', edgePathAllowed, { 'encoded dots': megabyteOf('%2e/') }],
  [
    'SetupInitRequest',
    (email) => SetupInitRequest.safeParse({ email }),
    { 'an endless address': endlessDomain },
  ],
  [
    'approvalSensitivity',
    (description) => approvalSensitivity({ description }),
    {
      'sign-ins': megabyteOf('sign in '),
      'pushes on one line': megabyteOf('git push '),
      'an endless amount': `send ${megabyteOf('1,')}`,
    },
  ],
  [
    'approvalWhat, deletion',
    (command) => approvalWhat({ command, autoKey: 'destructive' }),
    { separators: megabyteOf(';'), 'half deletes': megabyteOf('rm ') },
  ],
  [
    'approvalWhat, upload',
    (command) => approvalWhat({ command, autoKey: 'uploads' }),
    { 'half addresses': megabyteOf('http://a@'), 'an endless host': `scp a ${megabyteOf('a.a')}` },
  ],
  [
    'approvalWhat, description',
    (description) => approvalWhat({ description, autoKey: 'uploads' }),
    { domains: `to ${megabyteOf('a.1')}` },
  ],
  [
    'approvalNeedsHold',
    (command) => approvalNeedsHold({ kind: 'destructive', command }),
    { deletes: megabyteOf('rm a;'), 'open quotes': megabyteOf('"a '), blanks: `rm${blanks}` },
  ],
  [
    'approvalNeedsHold, description',
    (description) => approvalNeedsHold({ kind: 'destructive', command: 'rm a', description }),
    { computers: megabyteOf('pc '), places: megabyteOf('on ') },
  ],
  ['parseAskDescription', parseAskDescription, { 'an endless header': `[[ruvo-ask:${megabyteOf('a')}` }],
  [
    'shapeApprovalRequest',
    (text) => shapeApprovalRequest({ command: text, description: text, choices: ['once'] }),
    {
      'an endless delete': `rm ${megabyteOf('a ')}`,
      quotes: megabyteOf('"'),
      brackets: megabyteOf('['),
      blanks: `a${blanks}a`,
      digits: megabyteOf('1'),
    },
  ],
  ['approvalView', (text) => approvalView({ argsPreview: { [text]: text } }), { words: megabyteOf('pc ') }],
  ['humanizeValue', (text) => humanizeValue(text), { digits: megabyteOf('1 ') }],
  [
    'scanText',
    (text) => scanText(text),
    {
      'diagnosis codes': megabyteOf('E11.9 '),
      'web tokens without an end': megabyteOf('-eyJaaaaaaaaaaaa'),
      'web tokens cut short': megabyteOf('eyJaaaaaaaaaaaa.eyJaaaaaaaaaaaa.a '),
      'account numbers': megabyteOf('DE89 3704 0044 0532 0130 00 '),
      'card numbers cut short': megabyteOf('1-1-1-1-1-1-1-1-1-1-1-1a '),
      'random letters': megabyteOf('aB3dE6gH9jK2mN5pQ8sT1vW4yZ7bC0eF '),
      'an endless domain': endlessDomain,
      'blanks after a keyword': `token${blanks}`,
    },
  ],
  ['redactText', (text) => redactText(text), { 'card numbers': megabyteOf('4111 1111 1111 1111 ') }],
  ['holdsCardNumber', holdsCardNumber, { digits: megabyteOf('1 ') }],
  ['ibanValid', ibanValid, { words: megabyteOf('pc ') }],
  ['parseAmountText', parseAmountText, { digits: megabyteOf('1-') }],
  [
    'findRecipients',
    (raw) => findRecipients({ raw }),
    { 'no address': megabyteOf('_'), 'an endless domain': `a@${megabyteOf('1.')}` },
  ],
  [
    'parseUiAction',
    parseUiAction,
    { 'open braces': `[card a v1] user pressed "" (a) with ${megabyteOf('{')}`, blanks: `${blanks}a` },
  ],
  ['matchReply', (text) => matchReply(text, []), { blanks: `1${blanks}a` }],
  ['numberIn', numberIn, { digits: `${megabyteOf('1')}a` }],
  [
    'classifyTool',
    (document) => classifyTool('shopify_graphql_mutation', { document }),
    { 'an endless word': megabyteOf('a') },
  ],
];

/**
 * Adding a label to a row is enough to get another benchmark; its name joins both, as in
 * "safeClip: blanks".
 */
export const benches: Bench[] = cases.flatMap(([name, run, texts]) =>
  Object.entries(texts).map(([what, text]) => ({
    name: `${name}: ${what}`,
    limit: 50,
    // One global pass whose work grows in step with the length of the text. It is the same for
    // each case and depends on none of the functions measured.
    baseline: () => prose.replace(/\s+/g, ' '),
    // The text is already built, so only the function's own work falls into this call.
    run: () => run(text),
  })),
);

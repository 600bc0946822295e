/*
 * Builds benchmarks for the functions that read approval requests and scan text for sensitive
 * content. A table pairs each function with long texts, mostly one short piece repeated many
 * times, and small adapters turn the functions' object arguments into a single string. At the end
 * the table is flattened into one benchmark per text. The texts are built while the module loads;
 * the functions run only when a benchmark is called.
 */
import type { Bench } from '../../../scripts/bench-types';
import { approvalNeedsHold } from '../src/approval-hold';
import { approvalView, humanizeValue } from '../src/approval-preview';
import { approvalSensitivity } from '../src/approval-sensitivity';
import { approvalWhat } from '../src/approval-what';
import { parseAskDescription, shapeApprovalRequest } from '../src/approvals';
import { holdsCardNumber } from '../src/card-numbers';
import { redactText } from '../src/dlp';
import { scanText } from '../src/dlp-scan';
import { ibanValid } from '../src/iban';
import { classifyTool, findRecipients, parseAmountText } from '../src/tool-risk';
import { bench, megabyteOf } from './patterns';

/**
 * Lets the table hand over a bare string where the function wants an object.
 */
const sensitivity = (description: string) => approvalSensitivity({ description });
/**
 * `autoKey` picks what is looked for: the deletion case passes `destructive`, the upload and
 * description cases `uploads`. In the description case the long text goes in as the third
 * argument.
 */
const what = (command: string, autoKey: string, description = '') =>
  approvalWhat({ command, description, autoKey });
/**
 * The kind is fixed, so that only the texts vary. The description cases keep the command at `rm a`
 * and put the long text beside it.
 */
const hold = (command: string, description = '') =>
  approvalNeedsHold({ kind: 'destructive', command, description });
/**
 * The same text serves as command and description, so one run loads both fields at once.
 */
const shape = (text: string) => shapeApprovalRequest({ command: text, description: text, choices: ['once'] });

/** For each function the texts that cost it most, and those that would make a careless pattern start over. */
const cases: [name: string, run: (text: string) => unknown, texts: Record<string, string>][] = [
  [
    'approvalSensitivity',
    sensitivity,
    {
      'sign-ins': megabyteOf('sign in '),
      'pushes on one line': megabyteOf('git push '),
      'an endless amount': `send ${megabyteOf('1,')}`,
    },
  ],
  [
    'approvalWhat, deletion',
    (command) => what(command, 'destructive'),
    { separators: megabyteOf(';'), 'half deletes': megabyteOf('rm ') },
  ],
  [
    'approvalWhat, upload',
    (command) => what(command, 'uploads'),
    { 'half addresses': megabyteOf('http://a@'), 'an endless host': `scp a ${megabyteOf('a.a')}` },
  ],
  [
    'approvalWhat, description',
    (description) => what('', 'uploads', description),
    { domains: `to ${megabyteOf('a.1')}` },
  ],
  [
    'approvalNeedsHold',
    hold,
    { deletes: megabyteOf('rm a;'), 'open quotes': megabyteOf('"a '), blanks: `rm${megabyteOf(' ')}` },
  ],
  [
    'approvalNeedsHold, description',
    (text) => hold('rm a', text),
    { computers: megabyteOf('pc '), places: megabyteOf('on ') },
  ],
  ['parseAskDescription', parseAskDescription, { 'an endless header': `[[ruvo-ask:${megabyteOf('a')}` }],
  [
    'shapeApprovalRequest',
    shape,
    {
      'an endless delete': `rm ${megabyteOf('a ')}`,
      quotes: megabyteOf('"'),
      brackets: megabyteOf('['),
      blanks: `a${megabyteOf(' ')}a`,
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
      'an endless domain': `a@${megabyteOf('a.')}!`,
      'blanks after a keyword': `token${megabyteOf(' ')}`,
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
    'classifyTool',
    (document) => classifyTool('shopify_graphql_mutation', { document }),
    { 'an endless word': megabyteOf('a') },
  ],
];

/**
 * The label of the text completes the name, as in "approvalWhat, deletion: separators", which
 * tells apart the texts of one function. Inside this callback `what` is that label, not the helper
 * above. Calling `run` within the arrow function keeps its cost out of the loading of the module.
 */
export const benches: Bench[] = cases.flatMap(([name, run, texts]) =>
  Object.entries(texts).map(([what, text]) => bench(`${name}: ${what}`, () => run(text))),
);

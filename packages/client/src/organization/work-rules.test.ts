/*
 * Pins down what the organization's screens say and count: amounts, decisions, a teammate's day,
 * sources, links and ages. Two small builders fill in the required fields of an approval and a
 * task, so a case states only what it is about. Times are counted from one fixed noon, which is
 * handed to the functions that compare dates, so the results don't depend on the day of the run.
 */
import type { AgentTask, WorkApproval } from '@ruvo/protocol/organization/work-records';
import { expect, test } from 'vitest';
import { ago, until } from './ages';
import { answerParts, sourceChips } from './answer-words';
import {
  decisionSentence,
  previewRows,
  requesterLine,
  riskChips,
  shortPreview,
  toolLabel,
} from './approval-words';
import { amountText, approvalAmount } from './money-words';
import { digestOf, pendingProposals } from './teammate-rules';
import { inviteTokenFrom, workPathFor } from './work-links';

/**
 * `given` comes last and overrides the rest. A case that names no tool is about `send_invoice`,
 * and the sentences expected below rest on that.
 */
const approval = (given: Partial<WorkApproval>): WorkApproval => ({
  id: 'a',
  tool: 'send_invoice',
  status: 'pending',
  risk: { score: 0 },
  expiresAt: '',
  createdAt: '',
  ...given,
});

// The first written amount that isn't zero counts, so 0 beside a total of 40 gives 40 yen, a
// currency without decimals. Words count as written too: 'five thousand' isn't passed over for the
// total of 1. An `amount` of 5000 is 500000 in minor units, which contradicts `amount_cents: 100`,
// so nothing is shown.
test.each<[Partial<WorkApproval>, string | null]>([
  [{ amountMinor: 0 }, 'US$0.00'],
  [{ argsPreview: { amount_cents: 1999, currency: 'cad' } }, '$19.99'],
  [{ argsPreview: { amount: '1,250.50', currency: 'USD' } }, 'US$1,250.50'],
  [{ argsPreview: { amount: 0, total: 40 }, currency: 'JPY' }, 'JP¥40'],
  // Of which money it is, nobody has said.
  [{ argsPreview: { amount: '1,250.50' } }, '1,250.50'],
  // Each of these could be another amount than it seems.
  [{ argsPreview: { amount: '1.234,56' } }, '1.234,56'],
  [{ argsPreview: { amount: '1,5' } }, '1,5'],
  [{ argsPreview: { amount: '1.250', currency: 'EUR' } }, '1.250 EUR'],
  [{ argsPreview: { amount: '1.250 eur' }, currency: 'EUR' }, '1.250 eur'],
  [{ argsPreview: { amount: '€40' } }, '€40'],
  [{ argsPreview: { amount: '٥٠٠٠', total: 1 }, currency: 'USD' }, '٥٠٠٠ USD'],
  [{ argsPreview: { amount: 5000, amount_cents: 100 } }, null],
  [{ argsPreview: { amount: 'five thousand', total: 1 } }, null],
  [{ argsPreview: { amount: 'some' } }, null],
  [{ argsPreview: { amount: 0 } }, null],
  [{}, null],
])('%j moves %s', (given, text) => {
  expect(amountText(approval(given))).toBe(text);
});

test('a doubtful amount is none to count with', () => {
  // `amountText` still shows this text in the action's own words, but there is no number that code
  // may compare or add up.
  expect(approvalAmount(approval({ argsPreview: { amount: '1.234,56' } }))).toBeNull();
});

test('a small card says how much of a request it leaves out', () => {
  const mail = { to: 'ann@example.com', subject: 'Hello', text: 'Kind  regards' };
  // Closing up the double space isn't counted as leaving something out.
  expect(shortPreview(mail)).toEqual({ rows: previewRows({ ...mail, text: 'Kind regards' }), hidden: 0 });
  // One letter too many: 61 become 59 and an ellipsis. Three of the five rows are shown, yet 3 are
  // hidden, because the shortened text counts beside the two rows left out.
  const more = { ...mail, text: 'a'.repeat(61), bcc: ['all@example.com'], attachments: [{ id: 'salaries' }] };
  expect(shortPreview(more)).toMatchObject({ rows: [{}, {}, { v: `${'a'.repeat(59)}…` }], hidden: 3 });
  expect(previewRows(more)).toHaveLength(5);
});

test('the worst risks stand first, and one item is none', () => {
  // The order isn't that of the raw numbers, since a reach of 7 stands after money at 2.6. A blast
  // of 1 gets no chip.
  const chips = riskChips({ score: 3, reversibility: 1, money: 2.6, reach: 7, blast: 1 });
  expect(chips.map(({ label }) => label)).toEqual([
    '$500 or more',
    'Outside the company',
    'Changes something',
  ]);
});

// An agent without a name is "Your teammate", and a request without a kind of requester is Ruvo's
// own. The amount is in minor units, so 5000 reads US$50.00.
test.each<[Partial<WorkApproval>, 'approved' | 'denied', string]>([
  [{ requesterKind: 'agent', requesterName: ' Ledger ' }, 'denied', "Denied. Ledger won't do this."],
  [{ tool: 'gmail.reply' }, 'denied', 'Denied. Nothing was sent.'],
  [{ tool: 'files.delete' }, 'denied', "Denied. Ruvo won't do this."],
  [
    { requesterKind: 'agent', amountMinor: 5000, argsPreview: { vendor: 'Hall & Co' } },
    'approved',
    'Approved. Your teammate will pay US$50.00 to Hall & Co.',
  ],
  [{ argsPreview: { to: 'ana@example.com' } }, 'approved', 'Approved. Ruvo will send it to ana@example.com.'],
  [{ tool: 'files.delete' }, 'approved', 'Approved. Ruvo will go ahead.'],
])('%j, %s: %s', (given, outcome, sentence) => {
  expect(decisionSentence(approval(given), outcome)).toBe(sentence);
});

test('who asks, and for whom', () => {
  const asks = { requesterKind: 'agent', requesterName: 'Ledger', onBehalfOf: 'me', onBehalfOfName: 'Ana' };
  // The second argument is the reader's id. 'me' equals `onBehalfOf` and is addressed as "you";
  // the id 'you' is somebody else, who reads Ana's name.
  expect(requesterLine(approval(asks), 'me')).toBe('Ledger · AI teammate for you');
  expect(requesterLine(approval(asks), 'you')).toBe('Ledger · AI teammate for Ana');
  expect(requesterLine(approval({}), 'me')).toBe('Someone');
  expect(toolLabel('crm.create_deal')).toBe('Crm: create deal');
  expect(toolLabel('send_invoice')).toBe('Send invoice');
});

/**
 * Noon on 6 January, as months count from 0. It is local time because `digestOf` takes its
 * midnight from the local zone, and noon leaves half a day on either side.
 */
const NOW = new Date(2026, 0, 6, 12).getTime();
/**
 * Takes fractions and negative numbers: -0.5 is twelve hours ago.
 */
const at = (days: number) => new Date(NOW + days * 86_400_000).toISOString();
/**
 * Done and created at `NOW` unless told otherwise. `accepted` stays undefined, so a proposal is
 * pending only where a case sets null.
 */
const task = (given: Partial<AgentTask>): AgentTask => ({
  id: 't',
  title: 'Bills',
  status: 'done',
  createdAt: at(0),
  ...given,
});

test('a day counts what ended today, and all that waits', () => {
  const tasks = [
    task({ costCents: 30 }),
    task({ title: 'Old', finishedAt: at(-1), costCents: 99 }),
    task({ title: 'Rent', status: 'waiting_approval', createdAt: at(-1) }),
    task({ status: 'queued', proposal: { summary: 'Pay' }, accepted: null }),
    task({ status: 'queued', proposal: { summary: 'Pay' } }),
  ];
  // The old task ended yesterday, so its 99 cents stay out and 30 remain. Rent is from yesterday
  // too but still waits, so it counts. Of the two proposals only the one with `accepted: null` is
  // pending.
  expect(digestOf(tasks, NOW)).toEqual({
    done: 1,
    failed: 0,
    waiting: 1,
    proposals: 1,
    spentCents: 30,
    lines: ['Done: Bills', 'Waiting on approval: Rent'],
  });
  expect(pendingProposals(tasks)).toHaveLength(1);
});

test('only marks with a source lead anywhere', () => {
  // Sources 1 and 2 exist, so [7] and [123] stay plain text.
  expect(answerParts('Yes [2], or no [7] [123].', [1, 2])).toEqual([
    { text: 'Yes ' },
    { cites: 2 },
    { text: ', or no [7] [123].' },
  ]);
  // Sources 1 and 3 share document 'a', which gets a single chip under the lower number. The chips
  // are in order although the sources came as 2, 1, 3.
  const cited = [2, 1, 3].map((n) => ({ n, documentId: n === 2 ? 'b' : 'a', title: '' }));
  expect(sourceChips(cited).map(({ n }) => n)).toEqual([1, 2]);
});

// A web link is matched only as far as it fits, so `/app/workshop` opens `/work`, while a bare
// path has to match to its end and `/workshop` opens nothing. The token 'abc' is shorter than the
// four characters required, so the screen opens without it. A record's id can't hold dots or
// slashes, which rules out `../join`.
test.each([
  ['morvane://work/approvals/', '/work/approvals'],
  ['ostrel:///work/approvals/a_1?x=1#y', '/work/approvals/a_1'],
  ['https://ruvo.example.com/app/workshop', '/work'],
  ['https://ruvo.example.com/app/work/teammates/ledger#top', '/work/teammates/ledger'],
  ['/work/join?token=abc', '/work/join'],
  ['/work/join?token=abcd-1', '/work/join?token=abcd-1'],
  ['/work/ask?q=Who%20pays%3F', '/work/ask?q=Who%20pays%3F'],
  // Half an emoji can't be written into an address.
  [`/work/ask?q=${'a'.repeat(499)}🙂`, `/work/ask?q=${'a'.repeat(499)}`],
  ['/workshop', null],
  ['/Work', null],
  ['/work#top', null],
  ['ruvo://work', null],
  ['/work/approvals/../join', null],
])('%s opens %s', (link, path) => {
  expect(workPathFor(link)).toBe(path);
});

// A bare token needs eight characters, since any short word could look like one; after `token=`
// four are enough. That is why 'abcd123' counts only within the link. Of 250 letters in a link the
// first 200 are taken.
test.each([
  [' abcd1234 ', 'abcd1234'],
  ['abcd123', null],
  ['https://ruvo.example.com/join?token=abcd123', 'abcd123'],
  [`?token=${'a'.repeat(250)}`, 'a'.repeat(200)],
])('the token in %j is %s', (pasted, token) => {
  expect(inviteTokenFrom(pasted)).toBe(token);
});

test('ages in few words', () => {
  // The second entry is 59 seconds written as a fraction of a day, still under a minute.
  expect([0, -59 / 86_400, -0.5, -3].map((days) => ago(at(days), NOW))).toEqual([
    'just now',
    'just now',
    '12h ago',
    '3d ago',
  ]);
  // After a week the date takes the place of the count of days.
  expect(ago(at(-7), NOW)).toBe('Dec 30');
  // A time that has passed gives an empty text, not a negative age.
  expect([0.5, 2, -1].map((days) => until(at(days), NOW))).toEqual(['in 12h', 'in 2d', '']);
  expect(ago(null)).toBe('');
});

/*
 * Follows a tool call from its classification, through a score from 0 to 3, to the check that
 * decides it. The helpers for amounts, recipients, name patterns and modes are then tested on
 * their own. Expected values rest on the entries of RISK_TABLE, so a changed tool, weight or
 * threshold there can fail cases here.
 */
import { describe, expect, it } from 'vitest';
import {
  classifyTool,
  decide,
  effectiveMode,
  findRecipients,
  globMatch,
  parseAmountText,
  type RiskContext,
  scoreRisk,
} from './tool-risk';
import { RISK_TABLE } from './tool-risk-table';

const OUTSIDE = { to: 'bob@elsewhere.example' };
const INSIDE = { to: 'ann@mail.acme.example' };
/**
 * The leading dot and the capital are dropped before comparing, so "mail.acme.example" counts as a
 * subdomain, while "notacme.example" lacks the dot before "acme" and stays outside.
 */
const ACME = { orgDomains: ['.Acme.example'] };

it('knows 144 tools, and rates each kind of call as it should', () => {
  expect(Object.keys(RISK_TABLE.tools)).toHaveLength(144);
  // Tools with rules are left out because their action depends on the arguments, and here each
  // tool is scored without any. The set folds equal results, so a new combination of action, reach
  // and score fails the test.
  const scores = Object.entries(RISK_TABLE.tools)
    .filter(([, { rules }]) => !rules)
    .map(([tool, { action, reach }]) => `${action} ${reach} ${scoreRisk(tool, {}).score}`);
  expect(new Set(scores)).toEqual(
    new Set([
      'read self 0',
      'draft self 0',
      'write-internal self 1',
      'write-internal team 1',
      'write-internal company 2',
      'send company 2',
      'post company 2',
      'send external 3',
      'delete self 3',
      'pay external 3',
    ]),
  );
});

// The first rule that applies wins: a document with both a refund and a delete is "pay", and the
// same delete alone is "delete". "constructor" must get the default entry, not the property that
// objects inherit.
it.each<[tool: string, args: unknown, action: string, reach: string]>([
  ['connected_api', {}, 'read', 'self'],
  ['connected_api', { method: 'get', path: '/send' }, 'read', 'self'],
  ['connected_api', { method: 'POST', path: '/me/Messages/send' }, 'send', 'external'],
  ['connected_api', { method: 'POST', path: '/drafts' }, 'draft', 'self'],
  ['connected_api', { method: 'PATCH', path: '/rows' }, 'write-internal', 'self'],
  ['share_file', { public: true }, 'post', 'external'],
  ['share_file', ['public'], 'write-internal', 'self'],
  ['calendar_delete_event', { scope: 'ALL' }, 'delete', 'self'],
  ['calendar_delete_event', { scope: 'this' }, 'write-internal', 'self'],
  ['shopify_graphql_mutation', { document: 'refundCreate productDelete' }, 'pay', 'external'],
  ['shopify_graphql_mutation', { document: 'productDelete(id: 1)' }, 'delete', 'company'],
  ['shopify_graphql_mutation', { document: 'Delete productDeleted' }, 'post', 'company'],
  ['agent_manage', {}, 'write-internal', 'self'],
  ['constructor', {}, 'write-internal', 'self'],
])('%s %j is %s, %s', (tool, args, action, reach) => {
  expect(classifyTool(tool, args)).toMatchObject({ action, reach });
});

// "1.500" reads as 1500, thus 150000 in minor units and money level 3; "ten" can't be read and
// also gets 3, but a blank amount counts as 0. Reading a restricted file keeps sensitivity 3 yet
// scores 0, since nothing moves. The ten "a" entries are no addresses, so blast comes from the
// length of the list.
it.each<[tool: string, args: unknown, ctx: RiskContext, risk: object]>([
  ['send_email', INSIDE, ACME, { reach: 2, score: 2 }],
  ['send_email', { ...INSIDE, cc: 'x@notacme.example' }, ACME, { reach: 3, score: 3 }],
  ['send_email', INSIDE, {}, { reach: 3 }],
  ['calendar_create_event', OUTSIDE, ACME, { score: 3 }],
  ['request_payment', { amount: '49.99' }, {}, { money: 1, score: 3 }],
  ['quickbooks.create_bill', { amount: '1.500' }, {}, { money: 3 }],
  ['quickbooks.create_bill', { amount: 'ten' }, {}, { money: 3 }],
  ['quickbooks.create_bill', { amount: ' ' }, {}, { money: 0, score: 2 }],
  ['terminal', {}, {}, { reversibility: 1, score: 1 }],
  ['terminal', {}, { tainted: true }, { reversibility: 2 }],
  ['write_file', { meta: [{ classification: 'Restricted' }] }, {}, { sensitivity: 3, score: 3 }],
  ['read_file', { classification: 'Restricted' }, {}, { sensitivity: 3, score: 0 }],
  ['write_file', {}, { classification: 'Restricted' }, { sensitivity: 0 }],
  ['whatsapp_send', { to: Array(10).fill('a') }, {}, { blast: 2 }],
])('%s %j in %j', (tool, args, ctx, risk) => {
  expect(scoreRisk(tool, args, ctx)).toMatchObject(risk);
});

describe('decide', () => {
  // The reason shows which check decided. Some cases meet several checks to pin their order: the
  // safety rule beats the paused stage, and a denied pattern beats an approval for "*".
  it.each<[tool: string, args: unknown, ctx: RiskContext, decision: string, reason: string]>([
    [
      'x',
      {},
      { floorDenied: true, stage: 'paused' },
      'deny',
      'Blocked by a safety rule that always applies.',
    ],
    [
      'gmail.send',
      {},
      { policy: { deny: ['gmail.*'], approve: ['*'] } },
      'deny',
      "Your organization's policy does not allow gmail.send.",
    ],
    ['read_file', {}, { stage: 'paused' }, 'deny', 'This teammate is paused and cannot act.'],
    [
      'write_file',
      {},
      { stage: 'shadow' },
      'propose',
      'This teammate is in shadow mode: actions are proposed, not executed.',
    ],
    ['board_post', {}, { stage: 'shadow' }, 'allow', 'Within policy.'],
    [
      'terminal',
      {},
      { tainted: true, userMode: 'auto' },
      'approve',
      'This run read content from outside the organization, so this action needs approval.',
    ],
    [
      'send_email',
      { ...OUTSIDE, classification: 'confidential' },
      { userMode: 'auto' },
      'approve',
      'Confidential information would leave the organization, so this action needs approval.',
    ],
    [
      'read_file',
      {},
      { policy: { approve: ['read_*'] } },
      'approve',
      'Your organization requires approval for read_file.',
    ],
    [
      'write_file',
      {},
      { stage: 'supervised', userMode: 'auto' },
      'approve',
      'This teammate is supervised: actions need approval.',
    ],
    ['unheard_of', null, { userMode: 'manual' }, 'approve', 'Risk 1 needs approval in manual mode.'],
    ['unheard_of', null, {}, 'allow', 'Within policy.'],
  ])('%s %j in %j', (tool, args, ctx, decision, reason) => {
    expect(decide({ tool, args, ctx })).toMatchObject({ decision, reason });
  });
});

// One mark before exactly three digits groups thousands, so "1,000" is 1000, but after a lone "0"
// it marks decimals, so "0,500" is 0.5. "2 x 30 USD" holds the runs 2 and 30, of which the largest
// counts; "1e5" likewise gives 5, not an exponent.
it.each([
  ['1,234.56', 1234.56],
  ['1.234,56', 1234.56],
  ['1,000', 1000],
  ['0,500', 0.5],
  ['12,50 €', 12.5],
  ["1'250.00", 1250],
  ['1.234.567', 1234567],
  ['1 250,5', 1250.5],
  ['2 x 30 USD', 30],
  ['1e5', 5],
  ['ten', null],
  ['٥٬٠٠٠ x 12', 5000],
])('reads the amount %j', (text, amount) => {
  expect(parseAmountText(text)).toBe(amount);
});

it('finds recipients anywhere, in an encoded message too', () => {
  // The ending "hi??>>" encodes to "aGk/Pz4+", so both characters that base64url replaces occur in
  // the message.
  const raw = btoa('To: Zoe@b.example\r\n\r\nhi??>>').replaceAll('/', '_').replaceAll('+', '-');
  // A domain can't end in "-x", so the second address starts at the hyphen, and "a@b" has no dot.
  // Keys aren't searched, while the element of the "raw" list is decoded because it goes by the
  // list's name.
  const nested = { body: [{ text: 'a@a.example-x@c.example a@b' }], 'key@x.example': 1, raw: [raw] };
  expect(findRecipients(nested)).toEqual(['-x@c.example', 'a@a.example', 'zoe@b.example']);
  // Plain text under "raw" is still searched as it stands, and encoded text under another name
  // isn't decoded.
  expect(findRecipients({ raw: 'a@a.example', body: raw })).toEqual(['a@a.example']);

  // A recursive walk would overflow the call stack at this depth.
  let deep: unknown = 'a@a.example';
  for (let i = 0; i < 100_000; i++) deep = [deep];
  expect(findRecipients({ deep })).toEqual(['a@a.example']);
});

// The text before and after a star may not overlap: "ab*ba" needs at least four characters, so
// "aba" fails. A dot stands only for itself, and case matters.
it.each([
  ['shopify_*', 'shopify_graphql_mutation', true],
  ['gmail.*', 'gmailXsend', false],
  ['Gmail.send', 'gmail.send', false],
  ['*a*b', 'xaab', true],
  ['ab*ba', 'aba', false],
  ['*', '', true],
])('%j matches %j: %s', (pattern, name, matches) => {
  expect(globMatch(pattern, name)).toBe(matches);
});

it('takes the stricter mode', () => {
  expect(effectiveMode('auto', 'manual')).toBe('manual');
  expect(effectiveMode('whatever')).toBe('smart');
});

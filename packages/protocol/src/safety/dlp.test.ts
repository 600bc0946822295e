import { describe, expect, it } from 'vitest';
import { DlpSettings, dlpVerdict, redactText, redactValue, scanValue } from './dlp';
import { scanText } from './dlp-scan';

const CARD = '4111 1111 1111 1111';
const IBAN = 'DE89 3704 0044 0532 0130 00';
const RANDOM = 'aB3dE6gH9jK2mN5pQ8sT1vW4yZ7bC0eF';
/** Written in halves, so that nobody's scanner takes the samples for real keys. */
const key = (prefix: string, length: number) => prefix + 'Ab1'.repeat(length).slice(0, length);

const found = (text: string) => scanText(text).map(({ kind, start, end }) => [kind, text.slice(start, end)]);

describe('scanText', () => {
  const PRIVATE_KEY = `-----BEGIN RSA ${'PRIVATE KEY'}-----\nabc\n-----END RSA ${'PRIVATE KEY'}-----`;

  it.each([
    PRIVATE_KEY,
    `AKIA${'ABCD1234'.repeat(2)}`,
    key('ghp_', 36),
    key('github_pat_', 60),
    key('glpat-', 20),
    key('xoxb-', 10),
    key('https://hooks.slack.com/services/', 20),
    key('sk_live_', 16),
    key('whsec_', 20),
    key('sk-ant-', 20),
    key('sk-proj-', 32),
    key('AIza', 35),
    key('ya29.', 20),
    `${key('eyJ', 10)}.${key('eyJ', 10)}.${key('', 10)}`,
    key('npm_', 36),
    `${key('SG.', 16)}.${key('', 16)}`,
    'postgres://ann:secret7@db.example.com/shop',
    RANDOM,
  ])('finds the secret %j', (secret) => {
    expect(found(`x ${secret} y`)).toEqual([['secret', secret]]);
  });

  it.each<[string, [kind: string, text: string][]]>([
    ['password: "k7Qz-mW3x-Pr9t"', [['secret', 'k7Qz-mW3x-Pr9t']]],
    ['password: "correct-horse-battery"', []],
    [`https://example.com/${RANDOM}`, []],
    ['0123456789abcdef0123456789abcdef01234567', []],
    [`${CARD}.`, [['card', CARD]]],
    [`INV${CARD}`, [['card', CARD]]],
    ['-4111111111111111', []],
    [`${CARD} 1234`, [['card', CARD]]],
    ['کارت ۴۱۱۱ ۱۱۱۱ ۱۱۱۱ ۱۱۱۱.', [['card', '۴۱۱۱ ۱۱۱۱ ۱۱۱۱ ۱۱۱۱']]],
    [`${CARD} 12/27`, [['card', CARD]]],
    ['41111111111111111234', []],
    [`${IBAN} ANNA`, [['iban', IBAN]]],
    [
      `${IBAN} ${IBAN}`,
      [
        ['iban', IBAN],
        ['iban', IBAN],
      ],
    ],
    [IBAN.toLowerCase(), []],
    ['US89 3704 0044 0532 0130 00', []],
    ['123-45-6789', [['ssn', '123-45-6789']]],
    ['000-12-3456, 666-12-3456, 912-34-5678, 123-00-4567', []],
    ['130 692 544', [['sin', '130 692 544']]],
    ['130 692 545', []],
    ['046 454 286', []],
    ['write to ann.b+c@mail.example.com.', [['email', 'ann.b+c@mail.example.com']]],
    ['+1 416 555 0199', [['phone', '+1 416 555 0199']]],
    ['555-0199', []],
    ['diabetes, Diabetes', []],
    [
      'diabetes, insulin',
      [
        ['health', 'diabetes'],
        ['health', 'insulin'],
      ],
    ],
    ['MRN', [['health', 'MRN']]],
    ['E11.9', [['health', 'E11.9']]],
  ])('reads %j', (text, findings) => {
    expect(found(text)).toEqual(findings);
  });

  it('shows no more than four characters of what it found', () => {
    expect(scanText(CARD)[0]?.preview).toBe('41************11');
    expect(scanText('a@b.co')[0]?.preview).toBe('******');
  });
});

it('scans and redacts keys and values, but takes no identifier for a secret', () => {
  const value = {
    runId: RANDOM,
    id: CARD,
    'ann@example.com': 1,
    user: { phones: ['none', '416-555-0199'] },
  };
  expect(scanValue(value).map(({ kind, path }) => [kind, path])).toEqual([
    ['card', 'id'],
    ['email', 'ann@example.com'],
    ['phone', 'user.phones[1]'],
  ]);
  expect(redactValue(value, ['card', 'email'])).toEqual({
    ...{ runId: RANDOM, id: '[REDACTED:card]', '[REDACTED:email]': 1 },
    user: value.user,
  });
  expect(redactText(`${CARD} ${IBAN}`)).toBe('[REDACTED:card] [REDACTED:iban]');
});

it('stops at its limits', () => {
  expect(scanValue([...Array(500).fill(''), CARD])).toEqual([]);
  expect(scanValue(`${' '.repeat(200_000)}${CARD}`)).toEqual([]);
  expect(scanValue(Array(300).fill(CARD))).toHaveLength(200);
  expect(scanValue([[[[[[[[CARD]]]]]]]])).toHaveLength(1);
  expect(scanValue([[[[[[[[[CARD]]]]]]]]])).toEqual([]);
});

describe('dlpVerdict', () => {
  it('takes the strictest action and names what asks for it', () => {
    const verdict = dlpVerdict([IBAN, 'password=k7Qz-mW3x-Pr9t', CARD, CARD]);
    expect(verdict).toMatchObject({
      action: 'block',
      classification: 'restricted',
      redactKinds: [],
      reason: 'The content includes a secret or API key and a payment card number.',
    });
    expect(verdict.findings.map(({ kind, count }) => [kind, count])).toEqual([
      ['secret', 1],
      ['card', 2],
      ['iban', 1],
    ]);
  });

  it("follows an organization's settings", () => {
    const email = { to: 'ann@example.com' };
    expect(dlpVerdict(email)).toMatchObject({ action: 'allow', classification: 'internal', reason: '' });
    expect(dlpVerdict(email, DlpSettings.parse({ actions: { email: 'redact' } }))).toMatchObject({
      action: 'redact',
      redactKinds: ['email'],
      reason: 'The content includes email addresses.',
    });
    expect(dlpVerdict(CARD, DlpSettings.parse({ enabled: false }))).toMatchObject({
      action: 'allow',
      findings: [],
    });
  });

  it('refuses settings that it does not know', () => {
    for (const settings of [
      { on: true },
      { actions: { passport: 'block' } },
      { actions: { card: 'hide' } },
    ]) {
      expect(DlpSettings.safeParse(settings).success).toBe(false);
    }
  });
});

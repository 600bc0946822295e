/*
 * Tests how a report is built, stripped of secrets, cut to its limits and turned into text, a mail
 * link and a disclosure. A fixed time and fixed device facts let whole outputs be compared word
 * for word, and a test overrides only the facts it is about. Secrets are tried in a thousand
 * seeded mixtures, so that a failure can be repeated from its seed.
 */
import { seededRandom } from '@ruvo/protocol/values/seeded-random';
import { expect, test } from 'vitest';
import {
  buildContentReport,
  buildReport,
  mailtoUrl,
  type ReportEnv,
  reportDisclosure,
  reportText,
  SCREENSHOT_MAX_B64,
  toPayload,
} from './report';

const AT = new Date('2026-05-20T12:00:00.000Z');

const env: ReportEnv = {
  appVersion: '1.0.0',
  build: '7',
  platform: 'android',
  osVersion: '16',
  device: 'Acme Nine',
  locale: 'en-GB',
  online: true,
  screen: '/session/0123456789abcdef',
  signedIn: true,
  instanceStatus: 'running',
};

test('a report names no chat, hides secrets and fits its limits', () => {
  // The repeated part alone has 300 * 10 = 3000 characters, well over the 2000 that a note may
  // have. The line break comes out as a space.
  const note = `It stopped.\nMy key is sk-abcdefghijklmnop. ${'And more. '.repeat(300)}`;
  // 30 * 4 = 120 characters, to go over the 80 that a device name may have.
  const report = buildReport('rep-1', note, undefined, { ...env, device: 'x y '.repeat(30) }, AT);

  expect(report.note).toMatch(/^It stopped\. My key is \[hidden\]/);
  expect(report.note.length).toBeLessThanOrEqual(2000);
  expect(report.env.device.length).toBeLessThanOrEqual(80);
  expect(report.env.screen).toBe('/session/:id');
  // The id goes to sendFeedback as an argument of its own, beside the payload.
  expect(toPayload(report)).not.toHaveProperty('id');
});

test('whatever the secrets in a note look like, they are hidden and the rest stays', () => {
  // Harmless words with quotes, numbers, a date, a curly apostrophe or an address in them. None of
  // it may be hidden.
  const said = [
    'The list jumps.',
    'It says "try again", twice',
    'since 12 May',
    'order 4711',
    'Ana’s phone, too!',
    'https://ruvo.ai/session',
  ];
  for (let seed = 1; seed <= 1000; seed++) {
    const random = seededRandom(seed);
    const some = (characters: string, count: number) =>
      Array.from({ length: count }, () => characters[Math.floor(random() * characters.length)]).join('');
    const [letters, digits] = ['abcdefghijkmnpqrstuvwxyzABCDEFGHJKLMNPQRSTUVWXYZ23456789', '0123456789'];
    // Drawn once for the whole card number, so its groups are parted by spaces or by hyphens, not
    // by a mixture.
    const gap = some(' -', 1);
    // Each pair is a lead-in and a secret. The lead-in has to stay, and only the secret becomes
    // [hidden].
    const secrets = [
      ['', `ghp_${some(letters, 36)}`],
      ['', `sk-${some(letters, 24)}`],
      ['Bearer ', some(letters, 30)],
      ['my password is ', `${some(letters, 6)}${some(digits, 2)}${some('!#$%&*?', 2)}`],
      ['password: ', some(letters, 9)],
      ['card ', [4, 4, 4, 4].map((count) => some(digits, count)).join(gap)],
    ] as const;
    // Sentences and secrets take turns, 12 pieces in all, each as it is written and as it should
    // be sent.
    const pieces = secrets.flatMap(([before, secret], index) => [
      [said[index], said[index]],
      [before + secret, `${before}[hidden]`],
    ]);
    // Turns the row of pieces, so that a secret may also stand first or last. With 3, the order is
    // 3 to 11 and then 0 to 2.
    const first = Math.floor(random() * pieces.length);
    // Written with line breaks and expected with spaces, since building a note turns the one into
    // the other.
    const [written = '', sent] = [0, 1].map((side) =>
      [...pieces.slice(first), ...pieces.slice(0, first)].map((piece) => piece[side]).join(side ? ' ' : '\n'),
    );
    // The seed stands on both sides so that a failed comparison shows it.
    expect([seed, buildReport('rep-1', written, undefined, env, AT).note]).toEqual([seed, sent]);
  }
});

test('a picture that is too large stays behind, and the report goes', () => {
  const picture = (size: number) => ({ mime: 'image/jpeg', base64: 'x'.repeat(size) }) as const;
  const built = (size: number) => buildReport('rep-1', '', picture(size), env, AT);
  // A picture of exactly the limit still goes along; one character more and the report is built
  // without it.
  expect(built(SCREENSHOT_MAX_B64)).toHaveProperty('screenshot');
  expect(built(SCREENSHOT_MAX_B64 + 1)).not.toHaveProperty('screenshot');
});

test('as text it holds all that is known', () => {
  expect(reportText(buildContentReport('rep-1', 'a-9', undefined, env, AT))).toBe(`(no description)

— Details —
Answer: a-9
App: Ruvo AI 1.0.0 (7)
Device: Acme Nine · Android 16
Language: en-GB
Online: yes
Screen: /session/:id
Ruvo: running
Sent: 2026-05-20T12:00:00.000Z
Report: rep-1`);
  // Without a build the brackets go, and without a locale the language line does, so Online
  // follows right after Device.
  const bare = { ...env, build: null, locale: undefined, instanceStatus: null, platform: 'web' };
  const text = reportText(buildReport('rep-1', 'Hi', undefined, bare, AT));
  expect(text).toContain('App: Ruvo AI 1.0.0\nDevice: Acme Nine · Web 16\nOnline: yes');
});

test('a mail holds as much as a link can', () => {
  // The emoji takes two code units and the space one, so the note has 2700, more than a mail body
  // may hold.
  const report = buildReport('rep-1', '🙂 '.repeat(900), undefined, env, AT);
  const url = new URL(mailtoUrl(report, 'help@example.com'));
  const body = url.searchParams.get('body') ?? '';
  expect(url.pathname).toBe('help@example.com');
  expect(url.searchParams.get('subject')).toBe('Problem report: Ruvo AI 1.0.0');
  // The length counts the closing ellipsis too, and is that of the decoded text, not of the longer
  // encoded link.
  expect(body).toHaveLength(1500);
  expect(body.endsWith('…')).toBe(true);
});

test('the person reads what will be sent', () => {
  // The second argument decides what is said about the connection: the text reads offline although
  // env.online is true.
  expect(reportDisclosure({ ...env, screen: '/settings' }, false, false)).toBe(
    'Sent with: Ruvo AI 1.0.0 (7) · Acme Nine · Android 16 · offline · screen /settings. No screenshot. We do not send your password, chats or files.',
  );
});

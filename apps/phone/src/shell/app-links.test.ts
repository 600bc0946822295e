/*
 * Feeds links to redirectSystemPath, which runs its own checks first, then the link readers, then
 * the list of areas passed through. The sign-in and Stripe modules are replaced, so that each
 * claims exactly one link and nothing of the platform is needed.
 */
import { expect, test, vi } from 'vitest';
import { redirectSystemPath } from './app-links';

/**
 * The mocks are hoisted above the imports, but they read these constants only when called, by
 * which time they are set.
 */
const waitedFor = 'morvane://auth/callback?exchange=a';
vi.mock('#/platform/sign-in-browser', () => ({ isAnswered: (link: string) => link === waitedFor }));
const fromBank = 'ostrel://stripe-redirect?payment_intent=a';
vi.mock('#/platform/stripe', () => ({ takeStripeReturn: (link: string) => link === fromBank }));

/**
 * One character over the 128 that an id may have. As a chat's id it is refused and leads to the
 * start; under w/ the area still passes through, so the path stays whole.
 */
const LONG = 'x'.repeat(129);
/**
 * Marks a link that must come back exactly as given, which is not the same as null: null keeps the
 * app where it is.
 */
const UNCHANGED = 'unchanged';

test.each([
  // Chats
  ['https://ruvo.example.com/app?s=Chat_1', '/session/Chat_1'],
  ['https://ruvo.example.com/app/?x=1&s=a.b', UNCHANGED],
  ['https://ruvo.example.com/app', '/'],
  ['RUVO://Chat?session=Chat_1#top', '/session/Chat_1'],
  ['ostrel:open/anything?session=a-1', '/session/a-1'],
  ['/new', '/'],
  ['ruvo://open?session=a.b', '/'],
  [`ruvo://open?session=${LONG}`, '/'],
  ['ruvo://newer?session=a', '/'],
  // Questions
  ['ruvo://chat?q=What+now%3F&session=a', '/?ask=What%20now%3F'],
  ['ruvo://chat?q=%20%00', '/'],
  ['ruvo://chat?q=a%F3%A0%81%A2%F3%A0%81%A3', '/?ask=a'],
  ['Morvane:///ASK/?text=1%2B1&q=no#x', '/?ask=1%2B1'],
  ['ostrel://ask?q=yes', '/?ask=yes'],
  ['ostrel://ask?text=&q=yes', '/'],
  ['ostrel://ask/more?q=yes', '/'],
  ['ruvo://ask?q=yes', '/'],
  [`ruvo://chat?q=${'x'.repeat(5000)}`, `/?ask=${'x'.repeat(4000)}`],
  [`ruvo://chat?q=${'x'.repeat(3999)}🙂`, `/?ask=${'x'.repeat(3999)}`],
  // Workspaces
  [' ruvo:Workspace/Team_1/?x ', '/w/Team_1'],
  ['/w/a', '/w/a'],
  [`ruvo://w/${LONG}`, `/w/${LONG}`],
  // The organization
  ['https://ruvo.example.com/app/work/join?token=welcome-1', '/work/join?token=welcome-1'],
  ['Ostrel://work/ask?q=Why%3F', '/work/ask?q=Why%3F'],
  ['morvane://work/approvals/a-1/?x', '/work/approvals/a-1'],
  ['ruvo://work/approvals/a-1', '/work/approvals/a-1'],
  // Computers
  ['Ostrel://pair?code=abcd2345', '/computers/pair?code=ABCD-2345'],
  ['morvane:///pair/?code=abcd-2345#x', '/computers/pair?code=ABCD-2345'],
  ['https://ruvo.ai/app/pair?code=abcd-2345', '/computers/pair?code=ABCD-2345'],
  ['https://evil.example/pair?code=abcd-2345', UNCHANGED],
  ['https://ruvo.ai/app/devices?pair=abcd-2345', UNCHANGED],
  ['ostrel://pair?code=1', '/'],
  ['ostrel://pairs?code=abcd-2345', '/'],
  // What the router reads
  [' ruvo:///Settings/Account?X=1 ', '/settings/Account?X=1'],
  ['ruvo://session/new?prompt=50%2550%20%26%20more', '/session/new?prompt=50%2550%20%26%20more'],
  ['morvane://auth/callback?error=no', '/auth/callback?error=no'],
  [waitedFor, null],
  [fromBank, null],
  ['ruvo://nowhere', '/'],
  ['https://ruvo.example.com/c/token', UNCHANGED],
])('%s leads to %s', (link, path) => {
  expect(redirectSystemPath({ path: link })).toBe(path === UNCHANGED ? link : path);
});

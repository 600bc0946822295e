/*
 * Tests how a typed site leads to sign-in choices, a bare host name and suggestions, and which
 * addresses count as sign-in pages.
 */
import { expect, test } from 'vitest';
import { isOAuthUrl } from './oauth-hosts';
import { isSocialProvider, siteHostFromInput, siteSuggestions, socialProvidersFor } from './social-sign-in';

// Whole labels are dropped from the left until a known domain is found: "us02web.zoom.us" reaches
// "zoom.us", but "notuber.com" never becomes "uber.com".
test.each([
  [undefined, []],
  ['  ', []],
  ['localhost', ['google', 'apple']],
  ['example.com', ['google', 'apple']],
  ['https://www.Airbnb.com/login?x=1', ['google', 'apple', 'facebook']],
  ['us02web.zoom.us', ['google', 'apple', 'facebook', 'microsoft']],
  ['notuber.com', ['google', 'apple']],
])('%s offers %j', (site, providers) => expect(socialProvidersFor(site)).toEqual(providers));

test.each([
  [' HTTPS://www.Example.co.uk/sign in', ''],
  [' HTTPS://www.Example.co.uk/signin ', 'example.co.uk'],
  ['example', ''],
  ['203.0.113.7', ''],
  ['-a.com', ''],
  [`${'a'.repeat(60)}.com`, `${'a'.repeat(60)}.com`],
])('the site in %j is %j', (typed, host) => expect(siteHostFromInput(typed)).toBe(host));

test('sites that begin with what is typed come first', () => {
  expect(siteSuggestions('https://www.')).toHaveLength(6);
  // Two sites begin with "s"; the first that merely contains it fills the third place.
  expect(siteSuggestions('s', 3)).toEqual(['spotify.com', 'slack.com', 'instacart.com']);
  expect(isSocialProvider('Google')).toBe(false);
});

test.each([
  ['https://accounts.google.com/o/oauth2', true],
  ['https://eu.login.xero.com:8443/', true],
  ['http://accounts.google.com/', false],
  ['https://evilx.com/', false],
  ['accounts.google.com', false],
])('%s is a sign-in page: %s', (url, is) => expect(isOAuthUrl(url)).toBe(is));

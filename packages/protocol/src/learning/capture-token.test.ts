/*
 * Feeds scanned codes to captureTokenFrom: bare tokens, app links and web links, with one extra
 * origin known.
 */
import { expect, test } from 'vitest';
import { captureTokenFrom } from './capture-token';

const TOKEN = 'Abc_0123-456789xyzAB';

// TOKEN has 20 characters: enough inside a link, which asks for 16, but alone it needs 32, hence
// the doubled one.
test.each([
  [` ${TOKEN}${TOKEN} `, `${TOKEN}${TOKEN}`],
  [TOKEN, null],
  [`ostrel://c/${TOKEN}`, TOKEN],
  [`Morvane:///learn/capture/${TOKEN}`, TOKEN],
  [`ruvo://c/${TOKEN}`, null],
  [`HTTPS://RUVO.AI/c/${TOKEN}/?a=/#b`, TOKEN],
  [`https://ruvo.ai/C/${TOKEN}`, null],
  [`https://ruvo.ai/en/c/${TOKEN}`, null],
  [`https://evil.example/c/${TOKEN}`, null],
  [`https://me@ruvo.ai/c/${TOKEN}`, null],
  [`https://ruvo.ai:444/c/${TOKEN}`, null],
  [`http://my.server:8080/c/${TOKEN}`, TOKEN],
  [`ostrel://c/${TOKEN}%2Fa`, null],
  [`ostrel://c/${TOKEN}%E0`, null],
  ['', null],
])('the code %j holds the token %s', (code, token) => {
  expect(captureTokenFrom(code, ['', 'http://my.server:8080/api'])).toBe(token);
});

/*
 * Expects scripts and extensions to fall away, old codes such as "iw" to become new ones, and
 * English without a region to get "US".
 */
import { expect, test } from 'vitest';
import { recognizedTag } from './phone-language';

test.each([
  ['de_AT', 'de-AT'],
  ['de-AT', 'de-AT'],
  ['zh_TW_#Hant', 'zh-TW'],
  ['zh-Hant-TW', 'zh-TW'],
  ['es_419', 'es-419'],
  ['en_US_#u-fw-mon', 'en-US'],
  ['th_TH_TH_#u-nu-thai', 'th-TH'],
  ['en-u-ca-buddhist', 'en-US'],
  ['sv', 'sv'],
  ['in_ID', 'id-ID'],
  ['iw', 'he'],
  [undefined, 'en-US'],
])('a phone in "%s" listens to %s', (tag, recognized) => {
  expect(recognizedTag(tag)).toBe(recognized);
});

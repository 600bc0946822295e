import { expect, test } from 'vitest';
import { withKeyLines } from './key-lines';

const KEY = `-----BEGIN RSA PRIVATE KEY-----
Proc-Type: 4,ENCRYPTED

MIIE
+w==
-----END RSA PRIVATE KEY-----
`;

test.each([
  ['a key', KEY],
  ['a certificate and its key', `-----BEGIN CERTIFICATE-----\nMIID\n-----END CERTIFICATE-----\n${KEY}`],
])('%s has its lines again after a field of one line', (_, pasted) => {
  expect(withKeyLines(pasted.replaceAll('\n', ' '))).toBe(pasted);
});

test.each([
  'correct horse battery staple',
  '{"name": "My app", "key": "-----BEGIN KEY-----\\nMII\\n-----END KEY-----\\n", "to": "a b"}',
  '-----BEGIN KEY-----\nComment: made by me\nMII\n-----END KEY-----',
])('stays as it was typed: %s', (text) => {
  expect(withKeyLines(text)).toBe(text);
});

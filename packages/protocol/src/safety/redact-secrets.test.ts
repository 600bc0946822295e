import { describe, expect, it } from 'vitest';
import { redactSecrets, safeClip } from './redact-secrets';

const long = 'aB3'.repeat(10);
const webToken = `eyJ${long}.${long}.${long}`;

describe('redactSecrets', () => {
  it.each([
    [`authorization: Bearer ${long}`, 'authorization: [hidden] [hidden]'],
    [`bearer  ${long}, please`, 'Bearer [hidden], please'],
    [`see ${webToken}!`, 'see [hidden]!'],
    [`eyJ.x-${webToken}`, 'eyJ.x-[hidden]'],
    [`eyJ${long}.${long}.short`, `eyJ${long}.${long}.short`],
    ['ghp_0123456789ab and AKIA0123456789AB', '[hidden] and [hidden]'],
    ['Is shpat_0123456789abcdef refused?', 'Is [hidden] refused?'],
    ['skateboarding-tournaments', 'skateboarding-tournaments'],
    ['password = "my pass" next', 'password = [hidden] next'],
    ['--password hunter2 --force', '--password [hidden] --force'],
    ['--token "two words" --force', '--token [hidden] --force'],
    ['/?token=abc&page=2 ok', '/?token=[hidden] ok'],
    ['/?access_token=abc&page=2 ok', '/?access_token=[hidden]&page=2 ok'],
    ['0123456789abcdef'.repeat(2), '[hidden]'],
    ['0123456789abcdef'.repeat(2).slice(1), '0123456789abcdef'.repeat(2).slice(1)],
    [`home/${'folder/'.repeat(6)}`, '[hidden]'],
    ['card 4242 4242-4242 4242.', 'card [hidden].'],
    ['کارت ۶۰۳۷ ۹۹۷۱ ۱۲۳۴ ۵۶۷۸', 'کارت [hidden]'],
    ['order 1234 5678 9012', 'order 1234 5678 9012'],
    ['{"password":"a\\"b","user":"bob"}', '{"password":[hidden],"user":"bob"}'],
    [`curl -d "{\\"token\\": \\"x y\\", \\"page\\": 1}"`, `curl -d "{\\"token\\": [hidden], \\"page\\": 1}"`],
    ['DB_PASSWORD=x ./run', 'DB_PASSWORD=[hidden] ./run'],
    ['PGPASSWORD=x psql', 'PGPASSWORD=[hidden] psql'],
    ['{"clientSecret":"x","page":1}', '{"clientSecret":[hidden],"page":1}'],
    ['{"accessToken":"x","expiresIn":1}', '{"accessToken":[hidden],"expiresIn":1}'],
    ['git clone https://ann:x@host:1/a@b', 'git clone https://ann:[hidden]@host:1/a@b'],
    ['PASSWORD_FILE=/run/key', 'PASSWORD_FILE=/run/key'],
    ['-H "Authorization: Basic dXNlcg==" -v', '-H "Authorization: [hidden]" -v'],
    ['AUTHORIZATION=abc --password hunter2', 'AUTHORIZATION=[hidden] [hidden]'],
    ['Cookie: a=1; b="2"; c=3 sent', 'Cookie: [hidden] sent'],
    ['cookie=abc; rm -rf build', 'cookie=[hidden] rm -rf build'],
  ])('%s → %s', (text, redacted) => {
    expect(redactSecrets(text)).toBe(redacted);
  });

  // A pattern that backtracks needs minutes here.
  it.each([
    '-eyJaaaaaaaa',
    'eyJaaaaaaaa.',
    'a-',
    '"',
    'token:"',
    "secret='\\",
    'cookie: a=1;',
    '://a:b',
    '1-1 ',
  ])('reads a megabyte of %j at once', (piece) => {
    const begun = performance.now();
    redactSecrets(piece.repeat(2 ** 20 / piece.length));
    expect(performance.now() - begun).toBeLessThan(3000);
  });
});

it.each([
  [' one\n two\t ', 20, 'one two'],
  ['12345', 5, '12345'],
  ['123456', 5, '1234…'],
  ['123 456', 5, '123…'],
  ['123😀45', 5, '123…'],
  ['password=secret text', 17, 'password=[hidden…'],
])('clips %j to %i characters', (text, max, clipped) => {
  expect(safeClip(text, max)).toBe(clipped);
});

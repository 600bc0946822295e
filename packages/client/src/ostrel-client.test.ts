/*
 * Runs the client against a scripted server and a clock moved by hand, so that expiry and
 * reconnection take no real time. Each test signs in through `signedIn`, calls the client, and
 * then compares what it returned with the requests recorded in `lines`. The cases cover file
 * queries, remembered media addresses, the two watched streams and the token for outside
 * downloads.
 */
import { EMPTY_BROWSER_VIEW } from '@ruvo/protocol/computers/remote-browser';
import { expect, test } from 'vitest';
import { OstrelClient } from './ostrel-client';
import { ManualClock } from './testing/manual-clock';
import { type Call, reply, scriptedFetch } from './testing/scripted-fetch';
import { authResponse, EDGE, signedInStore, testOptions } from './testing/test-client';

const FILES = `${EDGE}/u/ostrel-cloud/files`;

async function signedIn(answer: (call: Call) => Response) {
  const clock = new ManualClock();
  const { http, lines } = scriptedFetch(answer);
  // The sign-in is stored as good for one more day of the manual clock, and it must be in the
  // store before `restore` reads it.
  const store = await signedInStore(clock.now() + 86_400_000);
  const client = new OstrelClient(testOptions({ clock, store, fetch: http }));
  await client.restore();
  return { client, clock, lines };
}

// In the first case nothing is left to ask: the text is blank once trimmed, `beforeId` counts only
// together with `before`, and a limit of 0 means none. In the second the text is trimmed before it
// is cut, so the leading space does not use up one of the 200 characters.
test.each([
  [{ q: '  ', beforeId: 'f1', limit: 0, kinds: [] }, ''],
  [{ q: ` ${'a'.repeat(300)}` }, `?q=${'a'.repeat(200)}`],
  [
    { limit: 20, before: '2030', beforeId: 'f1', kinds: ['image', 'pdf'], direction: 'in', sessionId: 's 1' },
    '?session=s+1&direction=in&kind=image%2Cpdf&before=2030&beforeId=f1&limit=20',
  ],
])('files are asked for by %j', async (query, asked) => {
  const { client, lines } = await signedIn(() => reply([]));
  expect(await client.listFilesPage(query)).toEqual({ files: [], more: false });
  expect(lines()).toEqual([`GET ${FILES}${asked}`]);
});

test('only a clear yes means that more files follow', async () => {
  // The second answer has the string 'true', which is not `true`, and no list, which is read as an
  // empty one.
  const answers = [{ files: [{ id: 'f1' }], more: true }, { more: 'true' }];
  const { client } = await signedIn(() => reply(answers.shift()));
  expect(await client.listFilesPage()).toEqual({ files: [{ id: 'f1' }], more: true });
  expect(await client.listFilesPage()).toEqual({ files: [], more: false });
});

test('a media address is used until ten minutes before its end, and by one account only', async () => {
  let count = 0;
  const { client, clock, lines } = await signedIn(() =>
    reply({ url: `/m/${++count}`, expiresAt: new Date(clock.now() + 3_600_000).toISOString() }),
  );
  const url = () => client.mediaUrl('/home/a.png');
  expect([await url(), await url()]).toEqual([`${EDGE}/m/1`, `${EDGE}/m/1`]);
  // The address ends after 60 minutes and is dropped 10 minutes earlier, at 50, so minute 51 needs
  // a new one.
  await clock.advance(51 * 60_000);
  expect(await url()).toBe(`${EDGE}/m/2`);
  // The second address would still be good by the clock; only the new sign-in makes the client ask
  // a third time.
  await client.save(authResponse('second', 86_400));
  expect(await url()).toBe(`${EDGE}/m/3`);
  expect(lines()).toHaveLength(3);
});

test('the remote browser is watched event by event; one that cannot be read is skipped', async () => {
  const frame = { tab: 't2', id: 1, w: 1, h: 1, at: 1, data: 'AAAA' };
  // The second event is broken JSON, the third is JSON but no frame, and the last has a name
  // without a handler.
  const events = [
    `view\ndata: ${JSON.stringify(EMPTY_BROWSER_VIEW)}`,
    'frame\ndata: {',
    'frame\ndata: {"tab":1}',
    `frame\ndata: ${JSON.stringify(frame)}`,
    'other\ndata: {}',
  ];
  const { client, lines } = await signedIn(
    () => new Response(events.map((event) => `event: ${event}\n\n`).join('')),
  );
  const seen: unknown[] = [];
  await client.browserStream({
    tabs: ['t 1', 't2'],
    // A handler that throws must not end the stream: the frame sent later still has to arrive.
    onView: (view) => {
      seen.push(view);
      throw new Error('not your problem');
    },
    onFrame: (picture) => seen.push(picture),
  });
  expect(seen).toEqual([EMPTY_BROWSER_VIEW, frame]);
  // Ids are encoded one by one, so the comma between them stays a separator.
  expect(lines()).toEqual([`GET ${EDGE}/u/ostrel-cloud/browser/stream?tabs=t%201,t2`]);
});

test('the screens of computers are watched again when the connection breaks', async () => {
  await import('./streams/watch-screens');
  const { client, clock, lines } = await signedIn(() => reply({}, 503));
  const watching = new AbortController();
  const watched = client.streamScreens({ signal: watching.signal });
  await clock.advance(2000);
  // The abort comes before the wait, and `watched` has to resolve after it, not reject.
  watching.abort();
  await watched;
  expect(lines().length).toBeGreaterThan(1);
});

test('downloads outside the client carry the token while there is one', async () => {
  const { client } = await signedIn(() => reply({}));
  expect(await client.authHeaders()).toEqual({ authorization: 'Bearer access-old' });
  await client.clear();
  expect(await client.authHeaders()).toEqual({});
});

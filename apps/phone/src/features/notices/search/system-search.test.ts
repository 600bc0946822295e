/*
 * Tests which chats are handed to the phone's own search, and what comes back when one is opened
 * there. A mock in place of the native module keeps the titles it was given, counts the calls and
 * can be made to fail. The first tests look at the built items alone; the later ones go through
 * syncSpotlight, wipeSpotlight and onSpotlightOpen.
 */
import '#/state/testing/mock-phone';
import type { SessionRow } from '@ruvo/client/chats/session-rows';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import { expect, test, vi } from 'vitest';
import type { SearchItem } from '#/platform/spotlight';
import { beginAccount, endAccount } from '#/state/account/account-signal';
import { liveOn } from '#/state/testing/phone';
import { buildItems, parsePrefs, sessionIdOf } from './search-items';
import { onSpotlightOpen, spotlightPrefs, syncSpotlight, wipeSpotlight } from './system-search';

/**
 * Hoisted because vi.mock is moved above the imports, and what its factory returns uses this
 * object.
 */
const phone = vi.hoisted(() => ({
  found: [] as string[],
  calls: 0,
  fails: false,
  opened: 'chat:first' as string | null,
  hear: (_: { id: string }) => {},
}));

vi.mock('#/platform/spotlight', () => ({
  SpotlightNative: {
    isSupported: () => true,
    async replaceAll(items: SearchItem[]) {
      // Counted before the failure, so a rejected call is a call too.
      phone.calls++;
      if (phone.fails) throw new Error('The index is busy.');
      phone.found = items.map(({ title }) => title);
    },
    async removeAll() {
      phone.calls++;
      phone.found = [];
    },
    consumeOpenedId: () => phone.opened,
    addListener(_: string, hear: typeof phone.hear) {
      // Keeps the listener, so that a test can act as the phone and report an opened item.
      phone.hear = hear;
      return { remove() {} };
    },
  },
}));

const network = new UnluckyNetwork(1, false, () => new Response());
liveOn(network);

const chat = (id: string, more: Partial<SessionRow> = {}): SessionRow => ({ id, title: id, ...more });
const all = { enabled: true, includePreviews: true };

test.each<[given: Partial<SessionRow>, item: Partial<SearchItem>]>([
  [{ title: '# ~*_`' }, { title: 'Untitled chat' }],
  [{ title: '> **A**  [b]' }, { title: 'A b' }],
  [{ last_active: 99_999_999_999 }, { modifiedMs: 99_999_999_999_000 }],
  [{ last_active: '100000000000' }, { modifiedMs: 100_000_000_000 }],
  [{ started_at: '2030-01-01T00:00:00Z' }, { modifiedMs: Date.UTC(2030, 0) }],
  [{ last_active: '', started_at: 5 }, { modifiedMs: undefined }],
  [{ preview: 'x'.repeat(141) }, { description: `${'x'.repeat(139)}…` }],
  [{ preview: 'x'.repeat(140) }, { description: 'x'.repeat(140) }],
])('%o is found as %o', (given, item) => {
  const [built] = buildItems([chat('a', given)], all);
  // Laying the expected fields over the built item must change nothing, so a row names just the
  // fields it is about. toEqual treats an undefined modifiedMs like a missing one.
  expect({ ...built, ...item }).toEqual(built);
});

test('the latest chats are found, and previews only where they are wanted', () => {
  // The chat with the empty id is left out and doesn't count, so the fiftieth item is chat 49. Its
  // preview is missing because the prefs didn't ask for one.
  const chats = [chat(''), ...Array.from({ length: 80 }, (_, index) => chat(`${index}`, { preview: 'a' }))];
  const found = buildItems(chats, parsePrefs({ enabled: true }));
  expect([found.length, found.at(-1)]).toEqual([50, { id: 'chat:49', title: '49' }]);
  expect(buildItems(chats, parsePrefs({ includePreviews: true }))).toEqual([]);
  expect(['chat:', 'chat:a', 'a'].map(sessionIdOf)).toEqual([null, 'a', null]);
});

test('the phone hears only of what has changed, and nothing is left after a sign-out', async () => {
  beginAccount();
  const sync = (...chats: SessionRow[]) => syncSpotlight(chats, all);
  await sync(chat('a'));
  // run_id is no part of an item, so the signature stays the same and the phone isn't called a
  // second time.
  await sync(chat('a', { run_id: 'b' }));
  expect([phone.found, phone.calls]).toEqual([['a'], 1]);
  phone.fails = true;
  await sync(chat('b'));
  phone.fails = false;
  // The same chats as in the failed call. They must go out again, so a failure may not be
  // remembered as done.
  await sync(chat('b'));
  expect(phone.found).toEqual(['b']);

  // Both are still under way when the account ends, and neither may put its chat back after the
  // wipe.
  const late = [sync(chat('c')), sync(chat('d'))];
  endAccount();
  await Promise.all([...late, wipeSpotlight(), network.clock.advance(500)]);
  expect(phone.found).toEqual([]);
  expect(spotlightPrefs.get().enabled).toBe(false);
});

test('a chat that was found opens', () => {
  const opened: string[] = [];
  onSpotlightOpen((id) => void opened.push(id));
  phone.hear({ id: 'chat:' });
  phone.hear({ id: 'chat:second' });
  // "first" comes from consumeOpenedId, for an item opened before anyone listened. "chat:" holds
  // no session id and opens nothing.
  expect(opened).toEqual(['first', 'second']);
});

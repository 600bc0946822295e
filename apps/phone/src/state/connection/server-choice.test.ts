/*
 * Stores a server choice, loads `server-choice` anew and looks at which addresses are in force.
 * `chooseServer` is then run against the same storage to see what it writes and that it restarts
 * the app. The reload is mocked, so a test goes on after it.
 */
import '#/state/testing/mock-phone';
import { afterEach, expect, test, vi } from 'vitest';
import { keyValueStore } from '#/platform/key-value-store';
import { reloadApp } from '#/platform/reload';
import { SERVER_KEY } from '#/state/storage/device-keys';
import { chooseServer } from './choose-server';

vi.mock('#/platform/reload', () => ({ reloadApp: vi.fn(async () => {}) }));

const server = {
  origin: 'https://ruvo.example.com',
  apiUrl: 'https://ruvo.example.com/api',
  edgeUrl: 'https://ruvo.example.com/edge',
  webUrl: 'https://ruvo.example.com',
};

/** Starts the app with this choice stored. */
async function start(choice: unknown) {
  // Text is stored as it is, so that a lone brace reaches the parser broken; anything else is
  // stored as JSON.
  await keyValueStore.set(SERVER_KEY, typeof choice === 'string' ? choice : JSON.stringify(choice));
  // The choice is read once, while the module loads. Without a reset, the import would give the
  // module of an earlier test with its old addresses.
  vi.resetModules();
  const started = await import('./server-choice');
  await started.serverReady;
  return started;
}

afterEach(() => keyValueStore.remove(SERVER_KEY));

test('a stored server replaces the one of the build, though the storage fails at first', async () => {
  // Only one read fails, and `applyStoredChoice` reads a second time before it gives up.
  vi.spyOn(keyValueStore, 'get').mockRejectedValueOnce(new Error('busy'));
  const started = await start({ server, edition: 'self-hosted' });
  expect([started.API_URL, started.EDGE_URL]).toEqual([server.apiUrl, server.edgeUrl]);
  expect([started.currentServer(), started.isSelfHosted()]).toEqual([server, true]);
});

test.each([
  ['no JSON', '{'],
  ['an unsound address', { server: { ...server, apiUrl: 'https://127.0.0.1/api' }, edition: 'self-hosted' }],
  [
    'an unencrypted server in a build for encrypted ones',
    {
      server: {
        origin: 'http://10.0.0.2',
        apiUrl: 'http://10.0.0.2',
        edgeUrl: 'ws://10.0.0.2',
        webUrl: 'http://10.0.0.2',
      },
      edition: 'self-hosted',
    },
  ],
])('%s leaves the built-in service', async (_case, choice) => {
  const { API_URL, currentServer, isSelfHosted } = await start(choice);
  expect([API_URL, currentServer(), isSelfHosted()]).toEqual(['https://api.test', null, false]);
});

test('a new choice is stored before the app starts anew, with all its tabs', async () => {
  await start(null);
  vi.mocked(reloadApp).mockClear();
  // The last three fields come from discovery and must not be stored, as the next expectation
  // shows.
  await chooseServer({ ...server, edition: 'cloud', needsSetup: false, otherHosts: [], insecure: false });
  expect(JSON.parse((await keyValueStore.get(SERVER_KEY)) ?? '')).toEqual({ server, edition: 'cloud' });
  expect(reloadApp).toHaveBeenCalledExactlyOnceWith('server changed');
  // The first reload is `chooseServer`'s own. Further ones come from the channel listeners that
  // loaded `server-choice` modules have opened, and their message arrives later.
  await vi.waitFor(() => expect(vi.mocked(reloadApp).mock.calls.length).toBeGreaterThan(1));
  await chooseServer(null);
  expect(await keyValueStore.get(SERVER_KEY)).toBeNull();
});

import { OstrelClient } from '@ruvo/client/ostrel-client';
import { deviceKeyFromSeed } from '@ruvo/client/sign-in/device-key';
import { memoryStore } from '@ruvo/client/sign-in/memory-store';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { SEEDED } from '../seed';
import { startLocalService } from '../start';

let service: Awaited<ReturnType<typeof startLocalService>>;
let client: OstrelClient;

beforeAll(async () => {
  service = await startLocalService({ port: 0, quiet: true });
  const key = deviceKeyFromSeed(new Uint8Array(32));
  client = new OstrelClient({
    apiUrl: service.url,
    edgeUrl: service.url,
    store: memoryStore(),
    deviceKey: async () => key,
    device: { name: 'Test phone', platform: 'android' },
    peerHost: {},
  });
  await client.login(SEEDED.email, SEEDED.password);
});
afterAll(() => service.close());

it('gives out nothing that is in the vault', async () => {
  const start = await client.startConnection('trello');
  if (start.kind !== 'secret') throw new Error(`Trello wants "${start.kind}".`);
  const kept = await client.fulfilCredential(start.requestId, { api_key: 'tell-nobody', token: 'nor-this' });
  const answers = [
    kept,
    await client.connections(),
    await client.credentialRequests('fulfilled'),
    await client.me(),
  ];
  expect(JSON.stringify(answers)).toContain('"id":"trello"');
  expect(JSON.stringify(answers)).not.toMatch(/tell-nobody|nor-this/);
});

it('leaves a service as it was when somebody gives up, or begins anew', async () => {
  const state = async () => (await client.connections()).find(({ id }) => id === 'slack')?.state;
  const first = await client.startConnection('slack');
  const second = await client.startConnection('slack');
  if (first.kind !== 'oauth' || second.kind !== 'oauth') throw new Error('Slack has a page of its own.');
  expect(await client.pollConnection('slack', first.flowId ?? '')).toMatchObject({ state: 'not_connected' });
  expect(await state()).toBe('connecting');
  await client.cancelConnection('slack', second.flowId ?? '');
  expect(await state()).toBe('not_connected');
});

/*
 * Checks the path from the server's list to a card, from the card to its label and action, and
 * from a link to the service it should connect. Cards are made by the real merge with the real
 * catalogue, so a change in the catalogue can fail these tests too.
 */
import type { Connection } from '@ruvo/protocol/connections/connection';
import { expect, test } from 'vitest';
import { cardView } from './card-view';
import { connectPathFor } from './connect-path';
import { attentionCount, type ConnectionCard, mergeConnections } from './connection-cards';

const listed = (id: string, more?: Partial<Connection>): Connection => ({
  id,
  name: id,
  state: 'connected',
  configured: true,
  ...more,
});
/**
 * The merge returns the whole catalogue even for one connection, so the card is picked out by its
 * id.
 */
const card = (connection: Connection) =>
  mergeConnections([connection]).find(({ id }) => id === connection.id) as ConnectionCard;

test('before anything is loaded, every service of the catalogue stands there', () => {
  const cards = mergeConnections(null);
  expect(cards).toHaveLength(92);
  expect(cards[0]).toMatchObject({ id: 'google', state: 'not_connected', configured: false, account: null });
  // Without a server entry `configured` is false, which reads as "Coming soon" whatever the kind.
  expect(new Set(cards.map((one) => cardView(one).label))).toEqual(new Set(['Coming soon']));
});

test('the server has the last word, where it has one', () => {
  // Empty lists and a false `limited` are dropped from the card, while empty `unlocks` give way to
  // the catalogue's three.
  expect(card(listed('google', { unlocks: [], access: [], browsers: [], limited: false }))).toEqual({
    id: 'google',
    name: 'google',
    icon: 'google',
    kind: 'oauth',
    state: 'connected',
    account: null,
    unlocks: ['Gmail', 'Calendar', 'Drive'],
    configured: true,
  });
  // The flag survives just for the kind "shop_install", which Shopify has and Google hasn't.
  expect(card(listed('google', { needsReconnect: true })).needsReconnect).toBeUndefined();
  expect(card(listed('shopify', { needsReconnect: true })).needsReconnect).toBe(true);
  // The unknown service is listed first and still ends last, after the catalogue.
  expect(mergeConnections([listed('new_one'), listed('github')]).at(-1)).toMatchObject({
    id: 'new_one',
    unlocks: [],
  });
});

const browsers = [{ online: false }, { online: false }];
test.each<[Connection, string, string]>([
  [listed('google', { configured: false }), 'Connected', 'disconnect'],
  [listed('google', { account: 'robin' }), 'Connected as robin', 'disconnect'],
  [listed('google', { account: 'robin', limited: true }), 'robin · some access off', 'disconnect'],
  [listed('google', { limited: true }), 'Connected · some access off', 'disconnect'],
  [listed('shopify', { needsReconnect: true }), 'Needs new permissions', 'grant'],
  [listed('chrome', { browsers }), 'Offline', 'reconnect'],
  [listed('chrome', { browsers: [...browsers, { online: true }] }), 'Connected', 'disconnect'],
  [listed('slack', { state: 'connecting' }), 'Connecting…', 'connect'],
  [listed('slack', { state: 'needs_attention' }), 'Needs attention', 'reconnect'],
  [listed('slack', { state: 'not_connected' }), 'Not connected', 'connect'],
  [listed('payment_methods', { state: 'not_connected' }), 'On this device', 'connect'],
])('%j reads "%s"', (connection, label, action) =>
  expect(cardView(card(connection))).toMatchObject({ label, action, disabled: false }),
);

test('what waits for its owner is counted', () => {
  const waiting = [listed('chrome', { browsers }), listed('slack', { state: 'needs_attention' })];
  // Chrome counts although its state is "connected", because both its browsers are away. Slack
  // counts by its state, and Google doesn't, which makes 2.
  expect(attentionCount([...waiting, listed('google')].map(card))).toBe(2);
});

// The id is lowercased and may have 40 characters at most, so 41 fail. A hyphen, plain http, a
// scheme without slashes, or a `connect` behind the "#" leads nowhere.
test.each([
  ['ostrel:///connections?connect=GitHub', 'github'],
  ['/app/connections/?x=1&connect=slack#top', 'slack'],
  ['https://ruvo.ai/app/connections?connect=x', 'x'],
  ['/connections?connect=a-b', null],
  [`/connections?connect=${'a'.repeat(41)}`, null],
  ['http://ruvo.ai/connections?connect=x', null],
  ['morvane:connections?connect=x', null],
  ['/connections?x=1#&connect=x', null],
])('%s leads to %s', (link, id) =>
  expect(connectPathFor(link)).toBe(id && `/(tabs)/connections?focus=${id}`),
);

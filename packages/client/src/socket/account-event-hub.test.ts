/*
 * Exercises the hub that passes account events and socket signals to subscribers. The event checks
 * are loaded once for the module, while every test gets a new hub, so listeners and the count of
 * open sockets never carry over.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { AccountEvents, loadEventChecks } from './account-event-hub';

let events: AccountEvents;
beforeAll(loadEventChecks);
beforeEach(() => void (events = new AccountEvents()));

test('what nobody listens to needs no checks', async () => {
  // The new copy of the module has no checks loaded. Dispatch would throw if it looked for them
  // before counting listeners.
  vi.resetModules();
  const fresh = await import('./account-event-hub');
  expect(new fresh.AccountEvents().dispatch('session.deleted', { sessionId: 's1' })).toBe(false);
});

test('hands on only what is valid and wanted', () => {
  const heard = vi.fn();
  expect(events.dispatch('session.deleted', { sessionId: 's1' })).toBe(false);
  const off = events.on('session.deleted', heard);
  // The unknown field doesn't make the event invalid, but the listener gets the body without it.
  expect(events.dispatch('session.deleted', { sessionId: 's1', extra: 1 })).toBe(true);
  expect(events.dispatch('session.deleted', { sessionId: 1 })).toBe(false);
  expect(events.dispatch('workspace.updated', {})).toBe(false);
  // Every plain object inherits this name, so a careless lookup could take it for a set of
  // listeners.
  expect(events.dispatch('constructor', {})).toBe(false);
  expect(heard.mock.calls).toEqual([[{ sessionId: 's1' }]]);
  off();
  off();
  expect(events.listenerCount()).toBe(0);
});

test('a listener may fail, leave or join without disturbing the round', () => {
  const heard: string[] = [];
  const offFirst = events.onSocket('instance', () => {
    heard.push('first');
    offFirst();
    // Added in the middle of a round, this one is first called in the next round.
    events.onSocket('instance', () => heard.push('joined'));
    throw new Error('not your problem');
  });
  events.onSocket('instance', () => heard.push('second'));
  events.instanceUpdated('running');
  expect(heard).toEqual(['first', 'second']);
  events.instanceUpdated('asleep');
  expect(heard).toEqual(['first', 'second', 'second', 'joined']);
});

test('knows whether a socket is open, and the instance until the last one ended for good', () => {
  const opened = vi.fn();
  events.onSocket('open', opened);
  events.resync();
  expect(opened).not.toHaveBeenCalled();

  events.socketOpened(false, 0);
  events.socketOpened(true, 900);
  events.instanceUpdated('running');
  events.resync();
  expect(opened.mock.calls.map(([news]) => news)).toEqual([
    { reconnect: false, downMs: 0 },
    { reconnect: true, downMs: 900 },
    { reconnect: true, downMs: 0 },
  ]);

  events.socketClosed(false);
  // A final end that isn't counted leaves one of the two sockets open, so the status has to
  // survive.
  events.socketClosed(true, false);
  expect([events.connected, events.instanceStatus]).toEqual([true, 'running']);
  events.socketClosed(false);
  expect([events.connected, events.instanceStatus]).toEqual([false, 'running']);
  events.socketClosed(true, false);
  expect(events.instanceStatus).toBeNull();
});

/*
 * Checks that `parseAccountEvent` returns the cleaned body for good input and null for bad input,
 * and that the list of kinds and the table of bodies agree. The cases start from two valid samples
 * and change one member at a time, so a refusal points to that member.
 */
import { describe, expect, it } from 'vitest';
import { ACCOUNT_EVENT_BODIES, ACCOUNT_EVENT_KINDS, parseAccountEvent } from './account-events';

/**
 * The blanks around the name are deliberate: they show that parsing trims it.
 */
const activity = {
  sessionId: 's1',
  runId: null,
  runState: 'running',
  lastSeq: 4,
  title: 'Trip',
  origin: { kind: 'node', deviceId: null, name: ' Studio ', os: 'macos' },
  lastActive: 1_700_000_000,
  devices: [],
};
const ask = { request_id: 'r', kind: 'question', swarm_run_id: 'w', member_id: 'm' };

describe('parseAccountEvent', () => {
  it('drops undeclared members and trims names', () => {
    expect(parseAccountEvent('session.activity', { ...activity, extra: 1 })).toEqual({
      ...activity,
      origin: { ...activity.origin, name: 'Studio' },
    });
  });

  // The ask is a loose object, so `options` survives, whereas `extra` above is dropped.
  it('passes on what a helper’s ask holds besides the declared members', () => {
    const body = { sessionId: 's1', ask: { ...ask, options: ['a', 'b'] } };
    expect(parseAccountEvent('swarm.ask', body)).toEqual(body);
  });

  it.each([
    ['session.activity', { ...activity, origin: { ...activity.origin, deviceId: crypto.randomUUID() } }],
    // Canonical in form, although its version and variant are no longer given out.
    [
      'session.activity',
      { ...activity, origin: { ...activity.origin, deviceId: '01234567-89ab-0def-0123-456789abcdef' } },
    ],
    ['swarm.ask.done', { sessionId: 's', requestId: 'r', outcome: 'expired', choice: null }],
    ['node_approval', { pending: 1000 }],
    ['reminder_done', { sessionId: 's', summary: '' }],
  ] as const)('accepts %s %o', (kind, body) => {
    // The body comes back unchanged but for the trimmed name, which only the bodies with an
    // `origin` have.
    expect(parseAccountEvent(kind, body)).toEqual({
      ...body,
      ...('origin' in body && { origin: { ...body.origin, name: 'Studio' } }),
    });
  });

  // The name of blanks fails because it is trimmed before its length is checked; 1001 is just past
  // the limit that 1000 meets above.
  it.each([
    ['session.activity', { ...activity, origin: { ...activity.origin, name: '   ' } }],
    ['session.activity', { ...activity, origin: { ...activity.origin, deviceId: 'node-1' } }],
    ['swarm.ask', { sessionId: 's', ask: { ...ask, member_id: undefined } }],
    ['node_approval', { pending: 1001 }],
    ['node_approval', { pending: 2.5 }],
    ['reminder_done', { sessionId: '', summary: 'x' }],
    ['session.deleted', null],
  ] as const)('refuses %s %o', (kind, body) => {
    expect(parseAccountEvent(kind, body)).toBeNull();
  });
});

it('announces each kind once and every kind with a body', () => {
  // A new kind has to raise this number; a kind listed twice leaves the set smaller than the list.
  expect(new Set(ACCOUNT_EVENT_KINDS).size).toBe(35);
  expect(ACCOUNT_EVENT_KINDS).toEqual(expect.arrayContaining(Object.keys(ACCOUNT_EVENT_BODIES)));
});

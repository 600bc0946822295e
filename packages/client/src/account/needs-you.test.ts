import { expect, test } from 'vitest';
import { needsYou, userSessions } from './needs-you';

test('everything that waits for the user is listed once', () => {
  const { items, count, chats } = needsYou({
    sessions: [
      { id: 'a', run_state: 'waiting_for_approval' },
      { id: 'b', run_state: 'running' },
    ],
    asks: new Map([
      ['a', new Set(['q1'])],
      ['c', new Set(['q2'])],
      ['d', new Set<string>()],
    ]),
    needsYouRuns: [{ runId: 'r1', sessionId: 'a' }, { runId: 'r2', sessionId: 'x' }, {}],
    payments: [{ id: 'p' }],
    nodeApprovals: [{ id: 'n' }],
    phoneApprovals: [{ callId: 'call' }],
    credentialRequests: [{ id: 'k1' }, { id: 'k2', status: 'pending' }, { id: 'k3', status: 'fulfilled' }],
    connections: [{ id: 'x', state: 'connected' }, { state: 'needs_attention' }],
  });
  // Chat a both waits and has an ask, yet appears once, and its run r1 is left out. The run
  // without fields gets 3, the number of items before it, and the broken connection gets 9 in the
  // same way.
  expect(items.map(({ kind, id }) => `${kind} ${id}`)).toEqual([
    'chat a',
    'chat c',
    'run r2',
    'run 3',
    'payment p',
    'node_approval n',
    'phone_approval call',
    'credential k1',
    'credential k2',
    'connection 9',
  ]);
  expect(count).toBe(items.length);
  expect([...chats]).toEqual(['a', 'c']);
  expect(needsYou({ asks: ['e'] }).count).toBe(1);
});

test('chats of helpers and of the background stay out of sight', () => {
  const seen = [{ id: 'a', title: 'A' }];
  // toBe, not toEqual: with nothing to hide, the very same array must come back.
  expect(userSessions(seen)).toBe(seen);
  const hidden = [
    { id: 'b', title: 'Subagent: look' },
    { id: 'c', title: null, background: true },
  ];
  expect(userSessions([...seen, ...hidden])).toEqual(seen);
});

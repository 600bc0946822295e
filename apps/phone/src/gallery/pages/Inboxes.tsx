/*
 * Shows the real inbox screen, once full and once empty, on answers made up here. Before the inbox
 * is drawn, methods of the shared client are replaced, an account is begun and the store is
 * filled. The inbox takes no props, so what it shows has to come through that shared client and
 * store.
 */
import type { CredentialRequest, NodeApproval } from '@ruvo/client/account/account-types';
import { type BrowserTab, EMPTY_BROWSER_VIEW } from '@ruvo/protocol/computers/remote-browser';
import type { Connection } from '@ruvo/protocol/connections/connection';
import { useState } from 'react';
import { Inbox } from '#/features/inbox/Inbox';
import { CARDS, samplePayment } from '#/gallery/sample-payments';
import { beginAccount } from '#/state/account/account-signal';
import { setState } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';

const LONG = 'Donaudampfschifffahrtsgesellschaftskapitänsmützenabzeichenverordnung';
const HOUR_MS = 3_600_000;

/**
 * The expiry is reckoned when the module loads, 24 hours ahead.
 */
const action = (id: string, nodeName: string, summary: string): NodeApproval => ({
  id,
  nodeId: id,
  nodeName,
  summary,
  nonce: 'n'.repeat(16),
  expiresAt: Date.now() + 24 * HOUR_MS,
});

/**
 * The changes are spread last and win over the defaults. Even an explicit undefined counts: the
 * second request below loses its reason that way.
 */
const secret = (id: string, changes: Partial<CredentialRequest>): CredentialRequest => ({
  id,
  status: 'pending',
  service: 'uber.com',
  kind: 'site_login',
  reason: 'To book the ride to the airport',
  fields: [
    { name: 'username', label: 'Username or email', secret: false },
    { name: 'password', label: 'Password', secret: true },
  ],
  createdAt: new Date(Date.now() - 3 * HOUR_MS).toISOString(),
  ...changes,
});

/**
 * The second action has a long computer name and a summary that repeats its title nine times, to
 * try how long texts fit.
 */
const ACTIONS = [
  action('a', 'Studio', 'Open Notes and read the list “Boat”'),
  action(
    'b',
    'The old computer in the attic that runs the backups',
    `Move ${'“Summer in Lisbon”, '.repeat(9)}`,
  ),
];

const REQUESTS = [
  secret('a', {}),
  secret('b', { service: `${LONG.toLowerCase()}.example.com`, fields: [], reason: undefined }),
];

const CONNECTIONS: Connection[] = [
  { id: 'google', name: 'Google', state: 'needs_attention', unlocks: ['Email', 'Calendar'] },
];

const PAGES: BrowserTab[] = [
  {
    id: 'library',
    title: 'Sign in · Harbour Library',
    url: 'https://library.example/sign-in',
    active: true,
    loading: false,
    busy: false,
    openedBy: 'agent',
    handoff: { message: 'Sign in with your library account. I don’t see what you type.', at: Date.now() },
    lastActivityAt: Date.now(),
  },
];

const INVITES = [
  { classId: 'a', name: 'Biology, year 10', teacher: 'Maria Berg', subject: 'Biology', role: 'student' },
  { classId: 'b', name: LONG, role: 'ta' },
];

/**
 * Taken and bound before the method is replaced. Looked up later, it would be the replacement,
 * which would then call itself without end.
 */
const request = ostrel.request.bind(ostrel);

/** The lists come as they do from a server, so the screen can be used like any other. */
function pretendServer(isFull: boolean) {
  // Makes a method that resolves to the list for the full inbox and to an empty list for the
  // other.
  const answer = (list: unknown[]) => async () => (isFull ? list : []);
  // Both pages replace the same methods on the one shared client, so the page opened last decides
  // the answers.
  Object.assign(ostrel, {
    nodeApprovals: answer(ACTIONS),
    payments: answer([samplePayment('waiting', { sessionId: 'chat' })]),
    // The cards are there in both cases, even when no payment waits.
    paymentMethods: async () => CARDS,
    credentialRequests: answer(REQUESTS),
    connections: answer(CONNECTIONS),
    sessions: async () => [],
    needsYou: async () => ({ chats: isFull ? ['old'] : [] }),
    browserView: async () => ({ ...EMPTY_BROWSER_VIEW, tabs: isFull ? PAGES : [] }),
    // The second argument is the path. One that ends in "/invites" is answered here, and any other
    // goes on to the bound original.
    request: (...call: Parameters<typeof request>) =>
      call[1].endsWith('/invites') ? answer(INVITES)() : request(...call),
  });
  beginAccount();
  setState({ connections: isFull ? CONNECTIONS : [], sessionsLoaded: true });
}

export function FullInbox() {
  // A state initializer runs during the first drawing, before the inbox below is drawn. In an
  // effect it would come too late, since effects of a child run before those of its parent.
  useState(() => pretendServer(true));
  return <Inbox />;
}

export function EmptyInbox() {
  useState(() => pretendServer(false));
  return <Inbox />;
}

// The signed-in account as every screen reads it.

import type {
  CredentialRequest,
  DeviceRow,
  Instance,
  NodeApproval,
  User,
} from '@ruvo/client/account/account-types';
import { userSessions } from '@ruvo/client/account/needs-you';
import type { SessionRow } from '@ruvo/client/chats/session-rows';
import type { Computer } from '@ruvo/client/computers/computer';
import type { Settings } from '@ruvo/protocol/account/settings';
import type { BrowserTab } from '@ruvo/protocol/computers/remote-browser';
import type { Connection } from '@ruvo/protocol/connections/connection';
import type { Payment, PaymentMethod } from '@ruvo/protocol/payments/payment';
import type { PaymentsConfig } from '@ruvo/protocol/payments/payments-config';
import { createStore } from 'zustand/vanilla';
import { useSelected } from '#/state/useSelected';
import type { PhoneApproval } from './phone-approvals';

/** The realtime socket: "off" while nobody is signed in, "closed" between two tries. */
export type LiveState = 'off' | 'connecting' | 'open' | 'closed';

export interface CodingEngineState {
  engine?: string;
  connected?: { claude_code?: boolean; codex?: boolean };
  /** The user has to pick a default. */
  needsChoice?: boolean;
}

/** What is null hasn't been loaded yet. */
export interface StoreState {
  /** The start is over, signed in or not. */
  booted: boolean;
  signedIn: boolean;
  /** Why the sign-in screen shows, when the user didn't ask for it. */
  notice: 'signed_out' | 'words_lost' | 'deleted' | null;
  /** The account shows as it was at the last run of the app, until it has been loaded. */
  fromCache: boolean;
  /** Why loading a field failed when it was last tried, in a sentence for people. */
  failures: Partial<Record<keyof StoreState, string>>;
  live: LiveState;

  user: User | null;
  instance: Instance | null;
  settings: Settings | null;
  /** Newest activity first, without the chats that people don't see. */
  sessions: SessionRow[];
  /** The list has come from the server: an account without chats has none. */
  sessionsLoaded: boolean;
  /** So many of the newest chats it took to fill the list, with those that people don't see. */
  sessionsReach: number;
  credentialRequests: CredentialRequest[];
  payments: Payment[];
  paymentMethods: PaymentMethod[] | null;
  paymentsConfig: PaymentsConfig | null;
  connections: Connection[] | null;
  /** By connection: when the server last said that it changed. */
  connectionChangedAt: ReadonlyMap<string, number>;
  engine: CodingEngineState | null;
  computers: Computer[] | null;
  /** All that ever signed in, the removed ones included. */
  devices: DeviceRow[] | null;

  /** Tool calls of the assistant on this phone that wait for the user, oldest first. */
  phoneApprovals: PhoneApproval[];
  /** Actions of paired computers that wait for the user, soonest expiry first. */
  nodeApprovals: NodeApproval[];
  /** The ids of those that the user put off. */
  nodeApprovalsLater: string[];
  /** By chat: the ids of its helper team's open questions. */
  asks: ReadonlyMap<string, ReadonlySet<string>>;
  /** The ids of the chats that waited for the user when the server was last asked, old ones included. */
  needsYou: string[] | null;
  /** The pages of the assistant's browser that it has handed to the user. */
  handedPages: BrowserTab[];

  // News that open chats act on. Each is a new object, or a new number, every time.
  /** The chats that other devices deleted, or that aren't this account's, and what to say of each. */
  deletedElsewhere: ReadonlyMap<string, string>;
  /** Grows whenever events may have been missed. */
  resync: number;
  /** Grows with every change to what is learned, and to classes. */
  learningNews: number;
  steered: { sessionId: string; runId: string; text: string; n: number } | null;
  /** Without a chat, it may have changed in all of them. */
  approvalModeChanged: { sessionId: string | null; n: number } | null;
}

const SIGNED_OUT: StoreState = {
  booted: false,
  signedIn: false,
  notice: null,
  fromCache: false,
  failures: {},
  live: 'off',
  user: null,
  instance: null,
  settings: null,
  sessions: [],
  sessionsLoaded: false,
  sessionsReach: 0,
  credentialRequests: [],
  payments: [],
  paymentMethods: null,
  paymentsConfig: null,
  connections: null,
  connectionChangedAt: new Map(),
  engine: null,
  computers: null,
  devices: null,
  phoneApprovals: [],
  nodeApprovals: [],
  nodeApprovalsLater: [],
  asks: new Map(),
  needsYou: null,
  handedPages: [],
  deletedElsewhere: new Map(),
  resync: 0,
  learningNews: 0,
  steered: null,
  approvalModeChanged: null,
};

export type StorePatch = Partial<StoreState>;

const store = createStore<StoreState>(() => SIGNED_OUT);

export const getState = store.getState;
export const subscribe = store.subscribe;

export const useStore = <T>(select: (state: StoreState) => T): T => useSelected(store, select);

/** Values that are the same as before are no change, and no screen hears of them. */
function merge(changes: StorePatch) {
  const state = getState();
  const isNews = Object.entries(changes).some(
    ([key, value]) => !Object.is(value, state[key as keyof StoreState]),
  );
  // A whole new state: letting the store merge the changes takes fifteen times as long.
  if (isNews) store.setState({ ...state, ...changes }, true);
}

/** Whatever the caller passes, chats that people don't see stay out of `sessions`. */
export function setState(patch: StorePatch | ((state: StoreState) => StorePatch)) {
  const changes = typeof patch === 'function' ? patch(getState()) : patch;
  merge(changes.sessions ? { ...changes, sessions: userSessions(changes.sessions) } : changes);
}

/** Sets a chat list in which one row changed. Only that row is checked: there may be a thousand. */
export const setSessions = (sessions: SessionRow[], changed: SessionRow) =>
  merge({ sessions: userSessions([changed]).length > 0 ? sessions : userSessions(sessions) });

/** Back to signed out, with nothing left of the account. */
export const resetState = (notice: StoreState['notice']) =>
  store.setState({ ...SIGNED_OUT, booted: true, notice }, true);

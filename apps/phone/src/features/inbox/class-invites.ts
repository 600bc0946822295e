// The classes to which teachers have invited the user.

import { isRefusal } from '@ruvo/client/calls/errors';
import { path, post } from '@ruvo/client/calls/request-options';
import { isPlainRecord, isText, listOf } from '@ruvo/protocol/values/json-record';
import { createStore } from 'zustand/vanilla';
import { notice } from '#/design/overlays/dialog';
import { accountSignal } from '#/state/account/account-signal';
import { newestWins } from '#/state/account/newest-wins';
import { answered } from '#/state/connection/answered';
import { friendly, writtenMessage } from '#/state/connection/friendly';
import { isNetworkError } from '#/state/connection/online';
import { ostrel } from '#/state/connection/ostrel';

export interface ClassInvite {
  classId: string;
  name: string;
  teacher?: string | null;
  subject?: string | null;
  /** "ta" for a teaching assistant. */
  role?: string;
}

type Answer = 'accept' | 'decline';

interface ClassInvites {
  /** Null until they have been loaded. */
  invites: readonly ClassInvite[] | null;
  /** Why they couldn't be loaded when that was last tried. */
  failure?: string;
  /** The one that is being answered. All others wait for that. */
  answering?: { classId: string; answer: Answer };
}

const isInvite = (entry: unknown): entry is ClassInvite => isPlainRecord(entry) && isText(entry.classId);

/** A server without classes has no such list. */
const askForInvites = () =>
  ostrel.request('api', '/v1/edu/invites').catch((error) => {
    if (isRefusal(error, 404)) return [];
    throw error;
  });

/** Those of one screen. */
export function createClassInvites() {
  const store = createStore<ClassInvites>(() => ({ invites: null }));

  const load = newestWins(async (signal) => {
    const { invites: before } = store.getState();
    try {
      const listed = listOf(await answered(askForInvites)).filter(isInvite);
      if (signal.aborted) return;
      // An answer that was asked for earlier still lists what the user has answered meanwhile.
      const { invites: now } = store.getState();
      const isAnswered = (invite: ClassInvite) => has(before, invite) && !has(now, invite);
      store.setState({ invites: listed.filter((invite) => !isAnswered(invite)), failure: undefined });
    } catch (error) {
      if (!signal.aborted) store.setState({ failure: friendly(error) });
    }
  });

  /** Tells whether the server has taken it. */
  async function answer(invite: ClassInvite, decision: Answer): Promise<boolean> {
    const { classId } = invite;
    if (store.getState().answering) return false;
    const account = accountSignal();
    store.setState({ answering: { classId, answer: decision } });
    const call = path`/v1/edu/classes/${classId}/invite/${decision}`;
    try {
      await answered(() => ostrel.request('api', call, post()));
      store.setState(({ invites }) => ({
        invites: invites?.filter((invite) => invite.classId !== classId),
      }));
      return !account.aborted;
    } catch (error) {
      // The server's reply may have been lost, or another device has answered.
      await load();
      const isDone = isNetworkError(error) && !has(store.getState().invites, invite);
      if (!isDone && !account.aborted) void notice('Something went wrong.', reasonOf(error));
      return isDone && !account.aborted;
    } finally {
      store.setState({ answering: undefined });
    }
  }

  return { store, load, answer };
}

const has = (invites: readonly ClassInvite[] | null, { classId }: ClassInvite) =>
  invites?.some((invite) => invite.classId === classId) ?? false;

/** Undefined when nobody knows more than that something did. */
const reasonOf = (error: unknown) =>
  isNetworkError(error) ? "Can't reach Ruvo AI. Check your connection." : writtenMessage(error);

/*
 * Links a messaging account by starting the link on the server and then asking for its status
 * until it is connected or has failed. The store holds the last known status, and a lost answer
 * just marks it as older. The loop, the password and the cancelling share that store, and the
 * host's signal ends them all.
 */
import type { LinkStatus } from '@ruvo/protocol/connections/connect-replies';
import { createStore } from 'zustand/vanilla';
import { failureText } from '#/state/connection/friendly';
import { ostrel } from '#/state/connection/ostrel';
import { refreshConnections } from '#/state/lifecycle/account-loads';
import { sleep } from './ask-again';
import type { FlowHost } from './flow-host';

const ASK_MS = 2000;
const ASK_AFTER_FAILURE_MS = 3000;

/** In these the account isn't linked yet, and the link can be given up. */
const BEFORE_LINK: readonly LinkStatus['status'][] = ['waking', 'starting', 'qr', 'password'];

interface LinkState {
  status: LinkStatus;
  /** The last question got no answer. What shows is older. */
  isReconnecting: boolean;
}

const WAKING: LinkState = { status: { status: 'waking' }, isReconnecting: false };

/** The person's own messaging account is linked to their instance, as one more of its devices. */
export function accountLinkFlow(host: FlowHost) {
  const { signal } = host;
  // Both services speak the same three calls, so the loop needn't know which one it serves.
  const calls = host.card.id === 'telegram_account' ? TELEGRAM : WHATSAPP;
  const state = createStore<LinkState>(() => WAKING);
  let attempt = {};

  async function begin() {
    // A fresh object marks this run. `retry` replaces it, and the older loop stops at its next
    // check instead of writing over the new one.
    const own = {};
    attempt = own;
    const isOver = () => signal.aborted || attempt !== own;
    state.setState(WAKING);
    // A failed start becomes an error status and ends the loop, while a failed question later is
    // null and is asked again.
    let status: LinkStatus | null = await calls
      .start()
      .catch((error): LinkStatus => ({ status: 'error', error: failureText(error) }));
    while (!isOver()) {
      // The store merges, so without an answer the old status stays in place.
      state.setState(status ? { status, isReconnecting: false } : { isReconnecting: true });
      if (status?.status === 'connected') void refreshConnections();
      if (status?.status === 'connected' || status?.status === 'error') return;
      await sleep(status ? ASK_MS : ASK_AFTER_FAILURE_MS);
      // Checked again after the sleep, so that a closed flow sends no further question.
      if (!isOver()) status = await calls.status().catch(() => null);
    }
  }

  void begin();

  return {
    kind: 'instance_link' as const,
    host,
    state,
    retry() {
      void begin();
    },
    /** Answers whether the password has arrived. */
    async sendPassword(password: string): Promise<boolean> {
      const status = await ostrel.telegramLinkPassword(password).catch(() => null);
      if (!signal.aborted)
        state.setState(status ? { status, isReconnecting: false } : { isReconnecting: true });
      return status !== null;
    },
    cancel() {
      // Once the status is "linking" or later, cancelling just closes the card and leaves the link
      // alone.
      if (BEFORE_LINK.includes(state.getState().status.status)) void calls.unlink().catch(() => {});
      host.close();
    },
  };
}

const WHATSAPP = {
  start: () => ostrel.whatsappLinkStart(),
  status: () => ostrel.whatsappLinkStatus(),
  unlink: () => ostrel.whatsappUnlink(),
};

const TELEGRAM = {
  start: () => ostrel.telegramLinkStart(),
  status: () => ostrel.telegramLinkStatus(),
  unlink: () => ostrel.telegramUnlink(),
};

export type AccountLinkFlow = ReturnType<typeof accountLinkFlow>;

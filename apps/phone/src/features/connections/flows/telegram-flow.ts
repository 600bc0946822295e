import type { StartOf } from '@ruvo/protocol/connections/connect-replies';
import { createStore } from 'zustand/vanilla';
import { openLink } from '#/features/connections/open-link';
import { clock } from '#/platform/clock';
import { ostrel } from '#/state/connection/ostrel';
import { refreshConnections } from '#/state/lifecycle/account-loads';
import { askAgain } from './ask-again';
import type { FlowHost } from './flow-host';

const ASK_MS = 2000;
/** By now the bot would be there, unless somebody changed its name. */
const CLAIM_MS = 20_000;

interface TelegramState {
  phase: 'wait' | 'done' | 'expired';
  /** The bot's name in Telegram. */
  account: string | null;
  /** Leads to the person's own bot, once its token was accepted. */
  startLink: string | null;
  /** Whether to offer a way on for a bot that got another name. */
  mayClaim: boolean;
}

/** Makes a Telegram bot for the assistant, or takes one that the person has. */
export function telegramFlow(start: StartOf<'telegram_bot'>, host: FlowHost) {
  const { card, signal } = host;
  const { flowId, link } = start;
  const state = createStore<TelegramState>(() => ({
    phase: 'wait',
    account: null,
    startLink: null,
    mayClaim: false,
  }));

  function waitForTelegram() {
    clock.after(CLAIM_MS, () => state.setState({ mayClaim: true }));
    void askAgain(ASK_MS, signal, async () => {
      const answer = await ostrel.pollConnection(card.id, flowId);
      const isDone = answer.state === 'connected';
      if (signal.aborted || !(isDone || answer.state === 'not_connected')) return false;
      state.setState(isDone ? { phase: 'done', account: answer.account ?? null } : { phase: 'expired' });
      if (isDone) void refreshConnections();
      return true;
    });
  }

  if (start.mode === 'managed') {
    openLink(link);
    waitForTelegram();
  }

  return {
    kind: start.kind,
    host,
    start,
    state,
    /** Fails when Telegram doesn't know the token. */
    async sendToken(token: string) {
      const { startLink } = await ostrel.telegramOwnToken(flowId, token);
      if (signal.aborted) return;
      state.setState({ startLink });
      openLink(startLink);
      waitForTelegram();
    },
    cancel() {
      void ostrel.cancelConnection(card.id, flowId).catch(() => {});
      host.close();
    },
  };
}

export type TelegramFlow = ReturnType<typeof telegramFlow>;

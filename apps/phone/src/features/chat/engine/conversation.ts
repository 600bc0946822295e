// Asks the server for a chat's conversation. The answer may come late: what it changes depends on what has happened since.

import { isNotFound, transient } from '@ruvo/client/calls/errors';
import type { SessionState } from '@ruvo/client/chats/chat-streams';
import type { SessionHistory } from '@ruvo/client/chats/sessions-domain';
import { hasDelegation } from '@ruvo/client/helper-teams/assign-runs';
import { isAhead } from '@ruvo/client/transcript/read-history';
import { friendly } from '#/state/connection/friendly';
import type { ChatCore, Step } from './chat-core';
import { type ChatState, outdated, RETRY_MS } from './chat-state';
import { toldChanges } from './file-changes';
import { keepTurns } from './kept-turns';
import { noteRead } from './steer';
import { isTakenBack, reloaded } from './stored-messages';

/** The messages wait no longer for what else there is to tell of them. */
const ALONE_MS = 2000;

type Failure = { error: unknown };

interface Conversation {
  /** Shows the messages if they come without the rest, which tells how runs have ended. */
  alone(run: SessionState | null): Promise<Step | null>;
  /** `run`: what the server said of the chat's runs. `isEarly`: something that it will tell may be missing. */
  whole(run: SessionState | null, isEarly?: boolean): Promise<{ learn: Step; failed?: true }>;
}

/** A second load beside the one that is arriving would slow down both: it comes after it. */
const LATER: Conversation = {
  alone: async () => null,
  whole: async () => ({ learn: (state) => outdated(state) }),
};

export function askConversation(core: ChatCore, sessionId: string): Conversation {
  const { client, clock, delivery } = core.host;
  if (core.arriving && clock.now() < core.arriving.until) return LATER;
  core.note((state) => ({ ...state, looks: state.looks + 1, checkAt: null }));
  const { looks: look, turns } = core.state;
  const { isSettled } = core;
  const askedAt = clock.elapsed();
  const onPiece = () => {
    core.arriving = { look, until: clock.now() + RETRY_MS };
  };
  const answer = client
    .history(sessionId, { changes: true, approvals: true, aloneMs: ALONE_MS, signal: core.left, onPiece })
    .catch((error: unknown): Failure => ({ error }))
    .finally(() => {
      if (core.arriving?.look === look) core.arriving = null;
    });

  const isOutdated = (state: ChatState) => state.edition > look;
  const read = (state: ChatState, history: SessionHistory, run: SessionState | null, settled = false) => ({
    ...toldChanges(reloaded(state, history, run, settled), history.changes, askedAt),
    edition: look,
  });

  return {
    async alone(run) {
      const history = await answer;
      const isCutOff = core.state.turns.some(({ status }) => status === 'stopped' || status === 'error');
      if (!('whole' in history) || isCutOff || isOutdated(core.state)) return null;
      return isTakenBack(core.state, history) ? null : (state) => read(state, history, run);
    },
    async whole(run, isEarly = false) {
      const first = await answer;
      const { turns: since } = core.state;
      const history = ('whole' in first && (await first.whole)) || first;
      const later = clock.now() + RETRY_MS;
      if ('error' in history) {
        // Another device may have deleted it while this phone slept.
        if (isNotFound(history.error) && core.state.turns.length > 0) void delivery.checkChat(sessionId);
        return { learn: (state) => notLoaded(state, history.error, later), failed: true };
      }
      noteRead(core, history.messages);
      const learn = (state: ChatState) => {
        if (isOutdated(state)) return outdated(state);
        // These messages have waited for the rest while others came.
        const isOld = history !== first && state.turns !== since && !state.loading;
        if (isOld || isTakenBack(state, history)) return outdated(state, later);
        const settled = isSettled && state.turns === turns;
        const next = read(state, history, run, settled);
        const isComplete = !history.lacksRuns && (settled || !isAhead(next.turns, history.messages));
        return isComplete && !isEarly ? next : outdated(next, later);
      };
      return { learn };
    },
  };
}

/** Loads the conversation in which a reply is heard already. */
export async function loadBeside(core: ChatCore) {
  const { sessionId } = core.state;
  if (!sessionId) return;
  const conversation = askConversation(core, sessionId);
  const alone = await conversation.alone(null);
  if (alone && !core.closed) {
    core.change(alone);
    core.proceed();
  }
  const { learn } = await conversation.whole(null);
  if (core.closed) return;
  core.change(learn);
  conversationTold(core, sessionId);
}

export function conversationTold(core: ChatCore, sessionId: string) {
  const { loadError, turns } = core.state;
  if (loadError === null) core.host.teams.open(sessionId, turns.some(hasDelegation));
  keepTurns(core);
  core.proceed();
}

/** Tries again by itself when that may help. */
const notLoaded = (state: ChatState, error: unknown, later: number): ChatState => ({
  ...outdated(state, transient(error) ? later : Number.POSITIVE_INFINITY),
  loading: false,
  loadError: friendly(error),
});

import type { SessionRow } from '@ruvo/client/chats/session-rows';
import type { Cancel, Clock } from '@ruvo/client/clock';
import type { OstrelClient } from '@ruvo/client/ostrel-client';
import type { Turn } from '@ruvo/client/transcript/turns';
import type { StoreApi } from 'zustand/vanilla';
import type { answerRun } from '#/features/approvals/answer-asked';
import type {
  swarmClose,
  swarmOpen,
  swarmRefresh,
  swarmTap,
} from '#/features/helper-teams/state/swarm-store';
import type { StoreState } from '#/state/account/account-store';
import type { AccountDelivery } from '#/state/lifecycle/account-delivery';
import type { adoptDraft } from '#/state/outbox/drafts';
import type { Outbox } from '#/state/outbox/outbox';
import type { setPrefill } from '#/state/outbox/prefill';

/** All that a chat engine touches of the world. It belongs to one account. */
export interface ChatHost {
  client: Pick<
    OstrelClient,
    | 'approvalState'
    | 'attach'
    | 'branchSession'
    | 'deviceId'
    | 'history'
    | 'messages'
    | 'messagesPage'
    | 'resumeSession'
    | 'rewindSession'
    | 'sessionChanges'
    | 'sessionModel'
    | 'sessionState'
    | 'steerRun'
    | 'stopRun'
  >;
  delivery: AccountDelivery;
  outbox: Outbox;
  /** The last turns of a chat, for when the server can't be asked. */
  cache: { get(sessionId: string): Promise<unknown>; set(sessionId: string, turns: Turn[]): Promise<void> };
  /** What the chat's helper teams do is kept apart from its turns. */
  teams: {
    open: typeof swarmOpen;
    tap: typeof swarmTap;
    refresh: typeof swarmRefresh;
    close: typeof swarmClose;
  };
  account: Pick<StoreApi<StoreState>, 'getState' | 'subscribe'>;
  onOnlineChange(listener: () => void): () => void;
  upsertSession(row: SessionRow): void;
  answerRun: typeof answerRun;
  setPrefill: typeof setPrefill;
  adoptDraft: typeof adoptDraft;
  /** Whether something is written in that draft. */
  hasText(draft: string): boolean;
  /** The last screen that showed a chat is gone. */
  onLeft(): void;
  beginBusy(): () => void;
  inForeground(): boolean;
  clock: Clock;
  /** Runs before the next display frame is drawn. */
  frame(run: () => void): Cancel;
}

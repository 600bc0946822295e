// One chat as the service keeps it: its stored messages, its events, and the run that is going on in it.

import { randomUUID } from 'node:crypto';
import { CLOUD_ORIGIN } from '@ruvo/client/constants';
import { spokenWords } from '@ruvo/client/transcript/spoken-words';
import type { MessageRow, RunOutcome } from '@ruvo/client/transcript/turns';
import type { SessionOrigin, SessionRunState } from '@ruvo/protocol/account/account-events';
import { cutText } from '@ruvo/protocol/values/cut-text';
import { oneLine } from '@ruvo/protocol/values/one-line';
import { EventLog } from './event-log';
import { ownState } from './own-state';
import type { Run } from './run';
import type { Account } from './world';

export interface StoredMessage extends MessageRow {
  id: number;
  role: 'user' | 'assistant' | 'tool';
  content: string;
  /** Epoch seconds. */
  timestamp: number;
  /** The device that sent it. */
  ruvo_origin?: { deviceId: string };
}

export const chatsOf = ownState((_account: Account) => new Map<string, Chat>());

let lastMessageId = 0;

export class Chat {
  readonly id = randomUUID();
  readonly messages: StoredMessage[] = [];
  /** The runs that didn't end well. */
  outcomes: RunOutcome[] = [];
  readonly events = new EventLog();
  /** The idempotency keys of the messages that were taken. */
  readonly keys = new Set<string>();
  run: Run | null = null;
  /** The newest run, also after its end. */
  runId: string | null = null;
  runState: SessionRunState = 'idle';
  /** Why the last run was cut off without an end; it can be resumed. */
  interrupted: string | null = null;
  origin: SessionOrigin = CLOUD_ORIGIN;
  /** The assistant holds it with itself: people don't see it. */
  background = false;
  pinned = false;
  archived = false;
  /** Epoch milliseconds. */
  lastActive: number;

  constructor(
    readonly account: Account,
    public title: string | null,
    readonly startedAt = Date.now(),
  ) {
    this.lastActive = startedAt;
    chatsOf(account).set(this.id, this);
  }

  store(message: Omit<StoredMessage, 'id' | 'session_id'>): StoredMessage {
    const stored = { ...message, id: ++lastMessageId, session_id: this.id };
    this.messages.push(stored);
    this.title ??= freeTitle(this.account, message.content);
    return stored;
  }
}

const TITLE_LENGTH = 60;

/** What a message calls its chat. No two chats share a title. */
function freeTitle(account: Account, message: string): string {
  const title = cutText(oneLine(spokenWords(message).words), TITLE_LENGTH) || 'Files';
  const taken = new Set([...chatsOf(account).values()].map((chat) => chat.title));
  let free = title;
  for (let number = 2; taken.has(free); number++) free = `${title} ${number}`;
  return free;
}

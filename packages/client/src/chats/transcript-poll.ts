// While a reply drives the remote browser, the chat's latest rows are polled: when, and how many.

import type { MessageRow } from '../transcript/turns';
import { isBrowserTool } from './browser-tools';
import type { ChatEvent } from './chat-events';
import type { MessagesPage } from './sessions-domain';

export const TRANSCRIPT_POLL_MS = 2500;
/** How many of the latest rows a poll asks for: mostly a few are new. At last all. */
export const TRANSCRIPT_POLL_LIMITS = [4, 20, 100, undefined];

interface PollState {
  browsing: boolean;
  inFlight: boolean;
  aborted: boolean;
  /** "active" in the foreground. */
  appState: string;
}

export const transcriptPollDue = ({ browsing, inFlight, aborted, appState }: PollState) =>
  browsing && !inFlight && !aborted && appState === 'active';

const isSaid = ({ role, display_kind }: MessageRow) => role === 'user' && display_kind !== 'hidden';

/**
 * The rows of the run that goes on, those that are `known` and the latest. Null when some may be missing between them: more
 * must be asked for.
 */
export function joinPoll(known: MessageRow[], { rows, more }: MessagesPage): MessageRow[] | null {
  const first = rows[0]?.id;
  const place = first == null ? -1 : known.findIndex(({ id }) => id === first);
  if (place !== -1) return [...known.slice(0, place), ...rows];
  return more && !rows.some(isSaid) ? null : rows;
}

export const browsingAfter = (browsing: boolean, { type, name }: ChatEvent): boolean =>
  type === 'tool.started' ? name !== undefined && isBrowserTool(name) : browsing;

/** A platform without pages counts as being in the foreground. */
export const documentAppState = (page?: Pick<Document, 'hidden' | 'visibilityState'> | null) =>
  page && (page.hidden || page.visibilityState === 'hidden') ? 'background' : 'active';

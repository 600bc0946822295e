// While a reply drives the remote browser, the chat's latest rows are polled: when, and how many.

import { isBrowserTool } from './browser-tools';
import type { ChatEvent } from './chat-events';

export const TRANSCRIPT_POLL_MS = 2500;
/** The rows that the first poll of a reply asks for. */
export const TRANSCRIPT_POLL_LIMIT = 200;

interface PollState {
  browsing: boolean;
  inFlight: boolean;
  aborted: boolean;
  /** "active" in the foreground. */
  appState: string;
}

export const transcriptPollDue = ({ browsing, inFlight, aborted, appState }: PollState) =>
  browsing && !inFlight && !aborted && appState === 'active';

/** The limit of the next poll. It is dropped once a page didn't reach back to the user's message. */
export const nextPollLimit = (
  limit: number | undefined,
  page: { rows: { role?: string }[]; more: boolean },
): number | undefined => (page.more && !page.rows.some(({ role }) => role === 'user') ? undefined : limit);

export const browsingAfter = (browsing: boolean, { type, name }: ChatEvent): boolean =>
  type === 'tool.started' ? name !== undefined && isBrowserTool(name) : browsing;

/** A platform without pages counts as being in the foreground. */
export const documentAppState = (page?: Pick<Document, 'hidden' | 'visibilityState'> | null) =>
  page && (page.hidden || page.visibilityState === 'hidden') ? 'background' : 'active';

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

/** No limit any more once a page was cut short before the user's message. */
export const nextPollLimit = (
  limit: number | undefined,
  page: { rows: { role?: string }[]; more: boolean },
): number | undefined => (page.more && !page.rows.some(({ role }) => role === 'user') ? undefined : limit);

export const browsingAfter = (browsing: boolean, { type, name }: ChatEvent): boolean =>
  type === 'tool.started' ? name !== undefined && isBrowserTool(name) : browsing;

/** A host without pages counts as one that is seen. */
export const documentAppState = (page?: Pick<Document, 'hidden' | 'visibilityState'> | null) =>
  page && (page.hidden || page.visibilityState === 'hidden') ? 'background' : 'active';

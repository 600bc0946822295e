// While the assistant drives its remote browser, the results of its steps are stored long before the run tells them.

import type { ChatEvent } from '@ruvo/client/chats/chat-events';
import {
  browsingAfter,
  nextPollLimit,
  TRANSCRIPT_POLL_LIMIT,
  TRANSCRIPT_POLL_MS,
  transcriptPollDue,
} from '@ruvo/client/chats/transcript-poll';
import { every } from '@ruvo/client/clock';
import { mergeTranscript } from '@ruvo/client/transcript/merge-transcript';
import type { ChatCore, Job } from './chat-core';
import { changedLive } from './chat-state';

/** Reads them along until the job ends. Hand every event of the run to what it returns. */
export function watchBrowser(core: ChatCore, job: Job, sessionId: string, sentText: string) {
  const { client, clock, inForeground } = core.host;
  let browsing = false;
  /** The browser's last result is stored after its last step. */
  let onceMore = false;
  let inFlight = false;
  let limit: number | undefined = TRANSCRIPT_POLL_LIMIT;

  async function poll() {
    const state = { browsing: browsing || onceMore, inFlight, aborted: job.aborted };
    if (!transcriptPollDue({ ...state, appState: inForeground() ? 'active' : 'background' })) return;
    onceMore = false;
    inFlight = true;
    const page = await client.messagesPage(sessionId, { limit }).catch(() => null);
    inFlight = false;
    if (!page || job.aborted) return;
    limit = nextPollLimit(limit, page);
    core.stream((now) => changedLive(now, (live) => mergeTranscript(live, page.rows, sentText)));
  }

  job.addEventListener(
    'abort',
    every(clock, TRANSCRIPT_POLL_MS, () => void poll()),
  );
  return (event: ChatEvent) => {
    const before = browsing;
    browsing = browsingAfter(browsing, event);
    onceMore ||= before && !browsing;
  };
}

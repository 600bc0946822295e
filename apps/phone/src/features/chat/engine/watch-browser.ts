// While the assistant drives its remote browser, the results of its steps are stored long before the run tells them.

import type { ChatEvent } from '@ruvo/client/chats/chat-events';
import {
  browsingAfter,
  joinPoll,
  TRANSCRIPT_POLL_LIMITS,
  TRANSCRIPT_POLL_MS,
  transcriptPollDue,
} from '@ruvo/client/chats/transcript-poll';
import { every } from '@ruvo/client/clock';
import { mergeTranscript } from '@ruvo/client/transcript/merge-transcript';
import type { MessageRow } from '@ruvo/client/transcript/turns';
import type { ChatCore, Job } from './chat-core';
import { changedLive } from './chat-state';

/** Reads them along until the job ends. Hand every event of the run to what it returns. */
export function watchBrowser(core: ChatCore, job: Job, sessionId: string, sentText: string) {
  const { client, clock, inForeground } = core.host;
  let browsing = false;
  /** The browser's last result is stored after its last step. */
  let onceMore = false;
  let inFlight = false;
  let known: MessageRow[] = [];

  async function learn() {
    for (const limit of TRANSCRIPT_POLL_LIMITS) {
      const page = await client.messagesPage(sessionId, { limit, signal: job });
      const joined = joinPoll(known, page) ?? (limit ? null : page.rows);
      if (!joined) continue;
      known = joined;
      return;
    }
  }

  async function poll() {
    const state = { browsing: browsing || onceMore, inFlight, aborted: job.aborted };
    if (!transcriptPollDue({ ...state, appState: inForeground() ? 'active' : 'background' })) return;
    onceMore = false;
    inFlight = true;
    await learn().catch(() => {});
    inFlight = false;
    if (job.aborted) return;
    core.stream((now) => changedLive(now, (live) => mergeTranscript(live, known, sentText)));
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

/*
 * Chooses the words for a failed turn and what can be done next, from the most specific cause to a
 * general message.
 */
import type { Turn, TurnNotice } from '@ruvo/client/transcript/turns';
import { verbatim, type Words } from '#/design/text/verbatim';
import { CONTEXT_COPY } from '#/features/thread/status/context-copy';
import { nt } from '#/i18n/notice-texts';

/** What can be done after an answer that failed. */
type WayOut = 'new chat' | 'continue' | 'retry';

interface TurnError {
  text: Words;
  wayOut?: WayOut;
}

/**
 * As a Record over TurnNotice, it won't compile until a new notice has its entry. An entry without
 * wayOut leads to no button.
 */
const NOTICES: Record<TurnNotice, { key: Parameters<typeof nt>[0]; wayOut?: WayOut }> = {
  interrupted: { key: 'restarted', wayOut: 'continue' },
  partial: { key: 'partial', wayOut: 'retry' },
  automation: { key: 'automationStopped' },
  notRun: { key: 'wentWrong', wayOut: 'retry' },
};

/**
 * The order matters: a full context wins even over an error text, and a stopCause without an error
 * falls through to the notice.
 */
export function turnError({ errorCode, stopCause, notice, error }: Turn): TurnError {
  if (errorCode === 'context_full') return { text: CONTEXT_COPY.full, wayOut: 'new chat' };
  if (stopCause && error) return { text: error, wayOut: 'continue' };
  if (notice) return { text: verbatim(nt(NOTICES[notice].key)), wayOut: NOTICES[notice].wayOut };
  return { text: error ?? verbatim(nt('wentWrong')), wayOut: 'retry' };
}

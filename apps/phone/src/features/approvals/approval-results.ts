/*
 * Turns the state of an approval into the words, tone and mark that show what became of it.
 * approvalResult picks an entry of the table and puts the seconds in; approvalResultText keeps
 * just the words.
 */
import type { ApprovalState } from '@ruvo/client/transcript/turns';
import type { Tone } from '#/design/status/Pill';
import { trf } from '#/i18n/lookup';

interface Result {
  text: string;
  tone: Tone;
  mark?: 'check' | 'cross';
}

/** What became of an approval. */
export const APPROVAL_RESULTS = {
  approved: { text: 'Allowed once', tone: 'ok', mark: 'check' },
  session: { text: 'Allowed for this chat', tone: 'ok', mark: 'check' },
  always: { text: 'Always allowed', tone: 'ok', mark: 'check' },
  denied: { text: 'Denied', tone: 'dim', mark: 'cross' },
  expired: { text: 'Expired', tone: 'dim', mark: 'cross' },
  auto: { text: 'Allowed by Auto', tone: 'ok', mark: 'check' },
  answered: { text: 'Already answered', tone: 'dim' },
  timer: { text: 'Allowed automatically after {seconds} s', tone: 'dim', mark: 'check' },
} satisfies Record<string, Result>;

/** Null while it waits for its answer. */
export function approvalResult({ state, scope, timerAfter: seconds = 20 }: ApprovalState): Result | null {
  if (state === 'pending' || state === 'sending') return null;
  // The scope counts for 'approved' only: with the scope 'session' that reads 'Allowed for this
  // chat', while 'auto' with the same scope stays 'Allowed by Auto'.
  const result = APPROVAL_RESULTS[state === 'approved' && scope === 'session' ? scope : state];
  return { ...result, text: trf(result.text, { seconds }) };
}

export const approvalResultText = (approval: ApprovalState) => approvalResult(approval)?.text ?? null;

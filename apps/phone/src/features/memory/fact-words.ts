// What is said beside a fact.

import { dayKey } from '@ruvo/client/time/days';
import type { ArchivedFact, MemoryFact, Sensitivity } from '@ruvo/protocol/memory/memory-records';
import { tr, trf, trn } from '#/i18n/lookup';

export const PRIVATE_HINT = 'Only used when you ask about it. Never shown in shared chats.';

export const PRIVACY: { level: Sensitivity; label: string; hint?: string }[] = [
  { level: 'normal', label: 'Normal' },
  { level: 'personal', label: 'Personal' },
  { level: 'sensitive', label: 'Private', hint: PRIVATE_HINT },
];

export const factCount = (n: number) => trn(n, 'one:{n} fact|other:{n} facts');

/** The chat in which a fact was learned, if it was. */
export const chatOf = ({ source }: MemoryFact): string | null =>
  source && source !== 'user' && source !== 'import' ? source : null;

/**
 * No source gives no words. Any source other than "user" and "import" is taken for a chat.
 */
export function factOrigin(fact: MemoryFact): string {
  if (!fact.source) return '';
  if (chatOf(fact)) return tr('Learned in a chat');
  return fact.source === 'user' ? tr('Added by you') : tr('Imported');
}

export interface FactMarks {
  private: boolean;
  /**
   * The finished words, or null when the fact isn't of the short tier.
   */
  temporary: string | null;
  past: boolean;
}

export function factMarks(
  { sensitivity, tier, until, expired }: MemoryFact,
  today = dayKey(Date.now()),
): FactMarks {
  // Day keys compare as plain strings, since year, month and day stand in that order. With today
  // at 2026-01-06, a fact until 2026-01-05 is past, and one until 2026-01-06 still holds all that
  // day. Without an end, only the expired flag makes it past.
  const past = expired === true || (until ? until < today : false);
  const isTemporary = tier === 'short';
  // Past is told only of short-tier facts: an expired one of another tier gets neither words nor
  // fading.
  return {
    private: sensitivity === 'sensitive',
    temporary: isTemporary ? keptUntil(until, past) : null,
    past: past && isTemporary,
  };
}

function keptUntil(until: string | undefined, past: boolean): string {
  if (!until) return tr('Temporary');
  return trf(past ? 'Temporary · was for {date}' : 'Temporary · until {date}', { date: until });
}

/** Why a fact left memory by itself. */
export function archiveReason({ why, replaced_by: text }: ArchivedFact): string {
  // Where a reason can name the text that took over, an empty one falls back to the general words.
  // An unknown reason gives an empty string.
  switch (why) {
    case 'expired':
      return tr('No longer current');
    case 'replaced':
      return text ? trf('Replaced by: {text}', { text }) : tr('Replaced by a newer fact');
    case 'merged':
      return text ? trf('Merged into: {text}', { text }) : tr('Merged with a duplicate');
    case 'project':
      return tr('From a finished project');
    case 'review':
      return text ? trf('Corrected in a memory review: {text}', { text }) : tr('Removed in a memory review');
    default:
      return '';
  }
}

/**
 * An empty id counts as none, so facts without ids need different texts to have different keys.
 */
export const archiveKey = ({ id, text }: ArchivedFact) => id || text;

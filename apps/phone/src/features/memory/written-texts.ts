// Where texts about topics and their facts wait until they are saved.

import type { MemoryNode } from '@ruvo/protocol/memory/memory-records';
import { hasFact } from '#/features/memory/has-fact';
import { lastPart } from '#/features/memory/paths';
import { renameWritten, useWrittenKeys, writtenFrom } from '#/state/records/useWritten';

const [SUMMARY, FACT] = ['summary of ', 'fact in '] as const;

export const summaryKey = (path: string) => SUMMARY + path;
export const newFactKey = (path: string) => FACT + path;
/** The fact is known by its text as it is stored. */
export const factKey = (path: string, stored: string) => `${newFactKey(path)}: ${stored}`;

/** The topic has moved, and all below it. */
export const moveTexts = (from: string, to: string) =>
  renameWritten((key) => {
    const start = [SUMMARY, FACT].find((one) => key.startsWith(one + from)) ?? '';
    const rest = key.slice(start.length + from.length);
    return start && /^(\/|: |$)/.test(rest) ? start + to + rest : key;
  });

/**
 * What was written about a topic that is in none of these places any more goes to where there is one of its name, or one that
 * says what its writer began with.
 */
export function bringTexts(topic: MemoryNode, places: readonly string[]) {
  const { path, summary } = topic;
  renameWritten((key) => {
    const [, about = '', from = '', fact = ''] = /^(summary of |fact in )(.+?)(?:: (.*))?$/s.exec(key) ?? [];
    const isLost = from !== '' && !places.includes(from);
    const isSaid = about === SUMMARY ? summary && writtenFrom(key) === summary : hasFact(topic, fact);
    const isAlike = lastPart(from) === lastPart(path) || isSaid;
    return isLost && isAlike ? about + path + key.slice(about.length + from.length) : key;
  });
}

/** Whether somebody has begun to write something here. */
export function useIsWritten(path: string): boolean {
  const keys = [...useWrittenKeys(summaryKey(path)), ...useWrittenKeys(newFactKey(path))];
  return keys.some(
    (key) => [summaryKey(path), newFactKey(path)].includes(key) || key.startsWith(factKey(path, '')),
  );
}

/** The facts that somebody was changing here, and that are gone since. */
export function useLostFacts(path: string, topic: MemoryNode): string[] {
  const start = factKey(path, '');
  return useWrittenKeys(start)
    .map((key) => key.slice(start.length))
    .filter((stored) => !hasFact(topic, stored));
}

// Where texts about topics and their facts wait until they are saved.

import type { MemoryNode } from '@ruvo/protocol/memory/memory-records';
import { hasFact } from '#/features/memory/has-fact';
import { renameWritten, useWrittenKeys } from '#/state/records/useWritten';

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

/** The facts that somebody was changing here, and that are gone since. */
export function useLostFacts(path: string, topic: MemoryNode): string[] {
  const start = factKey(path, '');
  return useWrittenKeys(start)
    .map((key) => key.slice(start.length))
    .filter((stored) => !hasFact(topic, stored));
}

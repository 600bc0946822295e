// How an answer from the company's knowledge is shown: its marks lead to its sources.

import type { Citation } from '@ruvo/protocol/organization/work-records';

type AnswerPart = { text: string } | { cites: number };

/** Cuts a paragraph at the marks whose sources are known, such as "[2]". */
export function answerParts(paragraph: string, cited: readonly number[]): AnswerPart[] {
  const parts: AnswerPart[] = [];
  let from = 0;
  for (const { 0: mark, 1: number, index } of paragraph.matchAll(/\[(\d{1,2})\]/g)) {
    if (!cited.includes(Number(number))) continue;
    if (index > from) parts.push({ text: paragraph.slice(from, index) });
    parts.push({ cites: Number(number) });
    from = index + mark.length;
  }
  if (from < paragraph.length) parts.push({ text: paragraph.slice(from) });
  return parts;
}

/** One for each document. */
export function sourceChips(citations: readonly Citation[]): Citation[] {
  const byNumber = [...citations].sort((a, b) => a.n - b.n);
  return byNumber.filter(
    ({ documentId }, at) => byNumber.findIndex((other) => other.documentId === documentId) === at,
  );
}

export function confidenceLabel(confidence: number): string {
  if (confidence >= 0.75) return 'Confident';
  return confidence >= 0.45 ? 'Fairly sure' : 'Not sure';
}

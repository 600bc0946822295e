import type { Block } from './blocks';

type List = Extract<Block, { type: 'list' }>;

/** The numbers of a list as they were written. Who writes the same one each time leaves the counting to others. */
export function listNumbers({ start, items }: List): number[] {
  if (start === undefined) return [];
  const isCounted = items.every(({ number }) => number === start);
  return items.map(({ number }, index) => (isCounted ? undefined : number) ?? start + index);
}

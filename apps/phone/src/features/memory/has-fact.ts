import type { MemoryNode } from '@ruvo/protocol/memory/memory-records';

/** A fact is known by its exact text. */
export const hasFact = ({ facts = [] }: MemoryNode, text: string) => facts.some((fact) => fact.text === text);

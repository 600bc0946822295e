import type { SkillNode } from '@ruvo/protocol/memory/skill-records';
import { filterTree } from '#/features/memory/tree';

/** The skills that were learned with the user, and the groups that lead to them. */
export const learnedOnly = (tree: readonly SkillNode[]) =>
  filterTree(tree, ({ kind, learned }) => kind === 'leaf' && learned === true);

import type { SkillLeaf, SkillNode } from '@ruvo/protocol/memory/skill-records';
import { lastPart } from '#/features/memory/paths';
import { findNode } from '#/features/memory/tree';
import {
  moveWritten,
  readWritten,
  renameWritten,
  useWritten,
  useWrittenKeys,
  writtenFrom,
} from '#/state/records/useWritten';
import { keptByKey } from '#/state/storage/kept-by-key';

/** Where earlier versions of the app kept what somebody hadn't saved yet, by the skill's path. */
const earlier = keptByKey<string>('ostrel.skills.v1');
const forgetEarlier = (path: string) => void earlier.change(path, () => undefined);

const SKILL = 'skill ';
const keyOf = (path: string) => SKILL + path;

/** The instructions of a skill as somebody writes them. */
export const useInstructions = (path: string, body: string) =>
  useWritten(keyOf(path), body, { value: earlier.use(path), forget: () => forgetEarlier(path) });

/** They go with their skill. */
export function moveInstructions(from: string, to: string) {
  moveWritten(keyOf(from), keyOf(to));
  const text = earlier.at(from);
  if (text !== undefined) void earlier.change(to, () => text);
  forgetEarlier(from);
}

export const useIsWritten = (path: string) => useWrittenKeys(keyOf(path)).includes(keyOf(path));

/**
 * What was written for a skill that another device has moved here since is known by the text with which its writer began, or by
 * its name: that text may have changed as well.
 */
export async function bringInstructions({ path, body }: SkillLeaf, tree: readonly SkillNode[]) {
  await readWritten();
  renameWritten((key) => {
    const from = key.slice(SKILL.length);
    const isLost = key.startsWith(SKILL) && !findNode(tree, from);
    const isAlike = lastPart(from) === lastPart(path) || (body !== '' && writtenFrom(key) === body);
    return isLost && isAlike ? keyOf(path) : key;
  });
}

import { moveWritten, useWritten } from '#/state/records/useWritten';
import { keptByKey } from '#/state/storage/kept-by-key';

/** Where earlier versions of the app kept what somebody hadn't saved yet, by the skill's path. */
const earlier = keptByKey<string>('ostrel.skills.v1');
const forgetEarlier = (path: string) => void earlier.change(path, () => undefined);

const keyOf = (path: string) => `skill ${path}`;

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

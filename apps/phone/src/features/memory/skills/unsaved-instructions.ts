import { keptByKey } from '#/state/storage/kept-by-key';

/** Instructions that somebody has changed and not saved yet, by the skill's path. They outlive the screen and the app. */
export const unsavedInstructions = keptByKey<string>('ostrel.skills.v1');

/** Null once nothing waits to be saved. */
export const keepInstructions = (path: string, text: string | null) =>
  void unsavedInstructions.change(path, () => text ?? undefined);

/** They go with their skill. */
export function moveInstructions(from: string, to: string) {
  keepInstructions(to, unsavedInstructions.at(from) ?? null);
  keepInstructions(from, null);
}

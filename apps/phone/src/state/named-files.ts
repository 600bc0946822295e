// Which file an answer means by its path on the assistant's machine. A later answer may have put another one there.

import { keptByKey, pathKey } from './storage/kept-by-key';

/** The ids of the files, by answer and path. */
const named = keptByKey<string>('ostrel.named.v1', 500);

export const readNamed = named.ready;
export const namedFile = (path: string, answer: string) => named.at(answer + path);
export const keepNamed = (path: string, answer: string, id: string) =>
  void named.change(answer + path, () => id);
export const forgetNamed = () => named.forgetAll(pathKey());

/** The answers of a turn that is known by another id, too: after a restart, perhaps by that one alone. */
export function nameAlso(turn: string, other: string) {
  const [start, otherStart] = [turn, other].map((id) => pathKey(id).slice(0, -1)) as [string, string];
  for (const key of named.keys()) {
    const id = key.startsWith(start) ? named.at(key) : undefined;
    const copy = otherStart + key.slice(start.length);
    if (id !== undefined && named.at(copy) === undefined) void named.change(copy, () => id);
  }
}

// Homework that hasn't been handed in outlives the app: its photos as files, the rest beside the drafts.

import { isText, listOf, recordOf } from '@ruvo/protocol/values/json-record';
import { deletePhoto, findPhoto, keepPhoto } from '#/platform/kept-photos';
import { trustDocuments } from '#/state/storage/trust-stores';
import type { CaptureShot } from './shots';

export interface Pages {
  shots: readonly CaptureShot[];
  /** The questions that each page answers. Null while pages are taken. */
  matches: readonly (readonly string[])[] | null;
  /** The stored files with which they were last handed in. Whether those arrived may not be known yet. */
  sent?: readonly string[];
}

/** By assignment. */
const kept = trustDocuments.document('ostrel.drafts.homework.v1', { parse: recordOf });

export async function keptPages(assignmentId: string): Promise<Pages> {
  await kept.ready();
  const { shots, matches, sent } = recordOf(kept.view.getState()[assignmentId]);
  const known = listOf(shots).filter((shot): shot is CaptureShot => isText(recordOf(shot).key));
  const found = await Promise.all(
    known.map(async (shot) => {
      const uri = await findPhoto(shot.key);
      return uri ? [{ ...shot, uri }] : [];
    }),
  );
  const isWhole = found.every((shot) => shot.length > 0) && Array.isArray(matches);
  return {
    shots: found.flat(),
    matches: isWhole && found.length > 0 ? matches : null,
    sent: listOf(sent).filter(isText),
  };
}

/** Returns the pages with the addresses that their photos have from now on. */
export function keepPages(assignmentId: string, before: Pages, { shots, matches, sent }: Pages): Pages {
  for (const { key } of before.shots) if (!shots.some((shot) => shot.key === key)) void deletePhoto(key);
  const known = new Set(before.shots);
  const now = shots.map((shot) => (known.has(shot) ? shot : { ...shot, uri: keepPhoto(shot.key, shot.uri) }));
  void kept.change(({ [assignmentId]: _, ...others }) => {
    if (now.length === 0) return others;
    // An address holds only until the app ends, and may itself be a whole photo.
    return { ...others, [assignmentId]: { shots: now.map(({ uri: _, ...shot }) => shot), matches, sent } };
  });
  return { shots: now, matches, sent };
}

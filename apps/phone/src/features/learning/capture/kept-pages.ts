// Homework that hasn't been handed in outlives the app: its photos as files, the rest beside the drafts.

import type { CaptureSession } from '@ruvo/protocol/learning/study-answers';
import { isText, listOf, recordOf } from '@ruvo/protocol/values/json-record';
import { deletePhoto, findPhoto, keepPhoto } from '#/platform/kept-photos';
import { trustDocuments } from '#/state/storage/trust-stores';
import type { CaptureShot } from './shots';

export interface Pages {
  shots: readonly CaptureShot[];
  /** The questions that each page answers. Null while pages are taken. */
  matches: readonly (readonly string[])[] | null;
  /** Where its photos go. A second try goes on there. */
  session?: CaptureSession;
  /** What was handed in last. Whether it arrived may not be known yet. */
  attempt?: Attempt;
}

export interface Attempt {
  pages: { blob: string; questionIds: readonly string[] }[];
  /** The ids of what was there before, if they were known. */
  earlier?: string[];
}

/** By assignment. */
const kept = trustDocuments.document('ostrel.drafts.homework.v1', { parse: recordOf });

export async function keptPages(assignmentId: string): Promise<Pages> {
  await kept.ready();
  const { shots, matches, session, attempt } = recordOf(kept.view.getState()[assignmentId]);
  const known = listOf(shots).filter((shot): shot is CaptureShot => isText(recordOf(shot).key));
  const found = await Promise.all(
    known.map(async (shot): Promise<CaptureShot> => {
      const uri = await findPhoto(shot.key);
      return { ...shot, uri: uri ?? '', status: uri ? 'local' : 'missing' };
    }),
  );
  const isWhole = found.length > 0 && found.every(({ status }) => status === 'local');
  return {
    shots: found,
    matches: isWhole && Array.isArray(matches) ? matches : null,
    session: isText(recordOf(session).token) ? (session as CaptureSession) : undefined,
    attempt: Array.isArray(recordOf(attempt).pages) ? (attempt as Attempt) : undefined,
  };
}

/** Returns the pages with the addresses that their photos have from now on. */
export function keepPages(assignmentId: string, before: Pages, { shots, ...others }: Pages): Pages {
  for (const { key } of before.shots) if (!shots.some((shot) => shot.key === key)) void deletePhoto(key);
  const known = new Set(before.shots.map(({ key }) => key));
  const now = shots.map((shot) =>
    known.has(shot.key) ? shot : { ...shot, uri: keepPhoto(shot.key, shot.uri) },
  );
  void kept.change(({ [assignmentId]: _, ...all }) => {
    if (now.length === 0) return all;
    // An address holds only until the app ends, and may itself be a whole photo.
    return { ...all, [assignmentId]: { shots: now.map(({ uri: _, ...shot }) => shot), ...others } };
  });
  return { shots: now, ...others };
}

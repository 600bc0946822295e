// Photographed pages, in order. Every change gives a new list.

import { CAPTURE_MAX_ITEMS } from '@ruvo/protocol/learning/school-records';

export interface CapturePhoto {
  uri: string;
  w: number;
  h: number;
  /** What the camera or the picker says that it is: an address in a browser has no ending. */
  mime: string;
}

export interface CaptureShot extends CapturePhoto {
  /** A page that is taken again gets another one. */
  key: string;
  /** A missing page's photo didn't outlive the app. */
  status: 'local' | 'uploading' | 'sent' | 'error' | 'missing';
  /** Under which the server has it, in the session with this id. */
  itemId?: string;
  captureId?: string;
  error?: string;
}

let made = 0;

export function shotKey(now = Date.now()): string {
  made += 1;
  return `shot_${now.toString(36)}_${made.toString(36)}`;
}

const shotOf = (photo: CapturePhoto): CaptureShot => ({ ...photo, key: shotKey(), status: 'local' });

/** The same list when it is full. */
export const addShot = (shots: readonly CaptureShot[], photo: CapturePhoto, max = CAPTURE_MAX_ITEMS) =>
  shots.length >= max ? shots : [...shots, shotOf(photo)];

export function retakeShot(shots: readonly CaptureShot[], key: string, photo: CapturePhoto) {
  const replaced = shots.find((shot) => shot.key === key) ?? null;
  return { list: shots.map((shot) => (shot === replaced ? shotOf(photo) : shot)), replaced };
}

export const removeShot = (shots: readonly CaptureShot[], key: string) =>
  shots.filter((shot) => shot.key !== key);

export const patchShot = (shots: readonly CaptureShot[], key: string, changes: Partial<CaptureShot>) =>
  shots.map((shot) => (shot.key === key ? { ...shot, ...changes } : shot));

export const pendingShots = (shots: readonly CaptureShot[]) =>
  shots.filter(({ status }) => status === 'local' || status === 'error');

export const allSent = (shots: readonly CaptureShot[]) =>
  shots.length > 0 && shots.every(({ status }) => status === 'sent');

// Which page answers which questions: a list of question ids for each page.

type PageMatches = readonly (readonly string[])[];

/** Questions spread over the pages in their order. */
export function defaultAssignment(pages: number, questionIds: readonly string[]): string[][] {
  const matches = Array.from({ length: pages }, (): string[] => []);
  for (const [index, id] of questionIds.entries()) {
    matches[Math.min(pages - 1, Math.floor((index * pages) / questionIds.length))]?.push(id);
  }
  return matches;
}

/** The teacher may have changed the questions since: what is left of the matches, or a new guess when nothing is. */
export function followQuestions(matches: PageMatches, questionIds: readonly string[]): PageMatches {
  if (matches.flat().every((id) => questionIds.includes(id))) return matches;
  const left = matches.map((page) => page.filter((id) => questionIds.includes(id)));
  return left.some((page) => page.length > 0) ? left : defaultAssignment(matches.length, questionIds);
}

export const unassigned = (matches: PageMatches, questionIds: readonly string[]): string[] =>
  questionIds.filter((id) => !matches.some((page) => page.includes(id)));

export const toggleQuestion = (matches: PageMatches, page: number, id: string): PageMatches =>
  matches.map((ids, index) => {
    if (index !== page) return ids;
    return ids.includes(id) ? ids.filter((other) => other !== id) : [...ids, id];
  });

// Photographed pages outlive their screen: homework until it is handed in, and those for a laptop for as long as it waits.

import { edu } from '#/features/learning/edu';
import { keptMap } from '#/features/learning/kept';
import type { PickedFile } from '#/platform/picked-file';
import { accountSignal } from '#/state/account/account-signal';
import { bringPhotos } from './chosen-photos';
import { type Homework, hasArrived, homework } from './homework';
import { keepPages, keptPages, type Pages } from './kept-pages';
import { type LaptopCapture, laptopCapture } from './laptop-capture';
import { insistOnPhoto, sendPhoto } from './send-photo';

const laptops = keptMap<LaptopCapture>();
const homeworks = keptMap<Promise<Homework>>();

function keptIn<Kept>(all: Map<string, Kept>, key: string, make: () => Kept): Kept {
  const known = all.get(key);
  if (known) return known;
  const made = make();
  all.set(key, made);
  return made;
}

const given = () => ({ account: accountSignal(), calls: edu });

export const laptopCaptureOf = (token: string) =>
  keptIn(laptops, token, () => laptopCapture(token, { ...given(), sendPhoto }));

const NONE: Pages = { shots: [], matches: null };

const isThere = async (assignmentId: string, { attempt }: Pages) =>
  attempt !== undefined &&
  edu.submissions(assignmentId).then(
    (submissions) => hasArrived(attempt, submissions),
    () => false,
  );

export const homeworkOf = (assignmentId: string) =>
  keptIn(homeworks, assignmentId, async () => {
    const own = { ...given(), sendPhoto: insistOnPhoto };
    const before = await keptPages(assignmentId);
    // The app may have ended before the answer came.
    const pages = (await isThere(assignmentId, before)) ? keepPages(assignmentId, before, NONE) : before;
    return homework(assignmentId, { ...own, pages, keep: (...all) => keepPages(assignmentId, ...all) });
  });

export const bringHomework = async (assignmentId: string, files: readonly PickedFile[]) =>
  bringPhotos(files, (await homeworkOf(assignmentId)).add);

export const bringToLaptop = (token: string, files: readonly PickedFile[]) =>
  bringPhotos(files, laptopCaptureOf(token).add);

/** Its screen is left. Who comes back may send more, for as long as the laptop takes any. */
export function leaveLaptopCapture(token: string) {
  const work = laptops.get(token);
  if (work?.state.getState().ended) laptops.delete(token);
  work?.leave();
}

/** It was handed in, or nobody wants its pages any more. */
export async function dropHomework(assignmentId: string) {
  const work = homeworks.get(assignmentId);
  homeworks.delete(assignmentId);
  const { shots = [] } = (await work)?.state.getState() ?? {};
  keepPages(assignmentId, { ...NONE, shots }, NONE);
}

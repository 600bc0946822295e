// Photographed pages outlive their screen: homework until it is handed in, and those for a laptop for as long as it waits.

import { edu } from '#/features/learning/edu';
import { keptMap } from '#/features/learning/kept';
import { accountSignal } from '#/state/account/account-signal';
import { type Homework, homework } from './homework';
import { keepPages, keptPages } from './kept-pages';
import { type LaptopCapture, laptopCapture } from './laptop-capture';
import { sendPhoto } from './send-photo';

const laptops = keptMap<LaptopCapture>();
const homeworks = keptMap<Promise<Homework>>();

function keptIn<Kept>(all: Map<string, Kept>, key: string, make: () => Kept): Kept {
  const known = all.get(key);
  if (known) return known;
  const made = make();
  all.set(key, made);
  return made;
}

const given = () => ({ account: accountSignal(), calls: edu, sendPhoto });

export const laptopCaptureOf = (token: string) => keptIn(laptops, token, () => laptopCapture(token, given()));

export const homeworkOf = (assignmentId: string) =>
  keptIn(homeworks, assignmentId, async () => {
    const own = given();
    const pages = await keptPages(assignmentId);
    return homework(assignmentId, { ...own, pages, keep: (...all) => keepPages(assignmentId, ...all) });
  });

export const dropLaptopCapture = (token: string) => void laptops.delete(token);

/** It was handed in, or nobody wants its pages any more. */
export async function dropHomework(assignmentId: string) {
  const work = homeworks.get(assignmentId);
  homeworks.delete(assignmentId);
  const { shots = [] } = (await work)?.state.getState() ?? {};
  keepPages(assignmentId, { shots, matches: null }, { shots: [], matches: null });
}

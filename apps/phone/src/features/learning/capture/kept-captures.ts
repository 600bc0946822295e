// Photographed pages outlive their screen: homework until it is handed in, and those for a laptop for as long as it waits.

import { edu } from '#/features/learning/edu';
import { keptMap } from '#/features/learning/kept';
import { readWhole } from '#/platform/local-file';
import { errorText } from '#/state/connection/error-text';
import { type Homework, homework } from './homework';
import { type LaptopCapture, laptopCapture } from './laptop-capture';
import type { CapturePhoto } from './shots';

const given = {
  calls: edu,
  read: ({ uri }: CapturePhoto) => readWhole(uri),
  errorText,
};

const laptops = keptMap<LaptopCapture>();
const homeworks = keptMap<Homework>();

function keptIn<Kept>(all: Map<string, Kept>, key: string, make: () => Kept): Kept {
  const known = all.get(key);
  if (known) return known;
  const made = make();
  all.set(key, made);
  return made;
}

export const laptopCaptureOf = (token: string): LaptopCapture =>
  keptIn(laptops, token, () => laptopCapture(token, given));

export const homeworkOf = (assignmentId: string): Homework =>
  keptIn(homeworks, assignmentId, () => homework(assignmentId, given));

export const dropLaptopCapture = (token: string) => void laptops.delete(token);
export const dropHomework = (assignmentId: string) => void homeworks.delete(assignmentId);

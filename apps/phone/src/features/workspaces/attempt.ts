import type { Words } from '#/design/text/verbatim';
import { doOrTell } from '#/features/files/cache/do-or-tell';

/** False when it failed: the user has been told why, under that title. */
export const attempt = (title: Words, work: () => Promise<unknown>): Promise<boolean> =>
  doOrTell(work, title, 'Something went wrong');

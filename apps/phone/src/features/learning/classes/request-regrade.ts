/*
 * Sends a regrade request through makeSure, with look as the check whether the class's list
 * already holds it. That check has three outcomes: true when found, undefined when absent, and
 * cannotTell when the list can't be read or is refused. Other errors are passed on.
 */
import { isRefused } from '@ruvo/client/calls/errors';
import type { RegradeRequest } from '@ruvo/client/learning/grading-api';
import { anyListIn } from '@ruvo/client/learning/read-as';
import { edu } from '#/features/learning/edu';
import { makeSure } from '#/features/shared/make-sure';
import { cannotTell } from '#/state/connection/sure';
import { isSame } from '#/state/records/same';

/** Asks a teacher to look at a grade again, and only once. */
export async function requestRegrade(classId: string, request: RegradeRequest): Promise<void> {
  // The call takes the id apart from the rest, but look compares the whole request, id included.
  const { submissionId, ...asked } = request;
  async function look() {
    try {
      const requests = anyListIn(await edu.regradeRequests(classId));
      return requests ? requests.some((known) => isSame(request, known)) || undefined : cannotTell();
    } catch (error) {
      // Perhaps only teachers may see them.
      return isRefused(error) ? cannotTell() : Promise.reject(error);
    }
  }
  await makeSure<unknown>(() => edu.requestRegrade(submissionId, asked), look);
}

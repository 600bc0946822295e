import { ostrel } from '#/state/connection/ostrel';
import { cannotTell, sure, type Tell } from '#/state/connection/sure';

/**
 * Answers a request for a secret: a yes goes out once, as another device may have answered meanwhile. Only the list of those that
 * got theirs tells whether it was this answer. `isGiven` says whether it must be there, if that matters.
 */
export function answerRequest(
  id: string,
  send: () => Promise<unknown>,
  { isGiven, tell }: { isGiven?: boolean; tell?: Tell },
) {
  const isIn = async (list?: string) =>
    (await ostrel.credentialRequests(list)).some((request) => request.id === id);
  async function look() {
    if (await isIn()) return undefined;
    return isGiven === undefined || (await isIn('fulfilled')) === isGiven ? true : cannotTell();
  }
  return sure(send, look, { again: isGiven === false, tell });
}

import { ostrel } from '#/state/connection/ostrel';
import { cannotTell, sure } from '#/state/connection/sure';

/**
 * Answers a request for a secret, once: another device may have answered it meanwhile. Only the list with the `status` that
 * this answer gives it proves that it was this one.
 */
export function answerRequest(id: string, send: () => Promise<unknown>, status?: 'fulfilled') {
  const isIn = async (list?: string) =>
    (await ostrel.credentialRequests(list)).some((request) => request.id === id);
  async function look() {
    if (await isIn()) return undefined;
    return !status || (await isIn(status)) ? true : cannotTell();
  }
  return sure(send, look);
}

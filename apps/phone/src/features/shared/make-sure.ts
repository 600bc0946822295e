import { toast } from '#/design/overlays/toast';
import { type SureOptions, sure, untilKnown } from '#/state/connection/sure';

/** As `sure`, for whoever waits until it is done: while nobody can tell, they hear that. */
export const makeSure = <T>(
  send: () => Promise<T>,
  look: () => Promise<T | undefined>,
  options?: SureOptions,
): Promise<T> => untilKnown(sure(send, look, options), (message) => toast(message, 'alert-circle'));

/** For what can be done twice without harm, and shows nowhere. */
export const insist = <T>(send: () => Promise<T>, account?: AbortSignal): Promise<T> =>
  makeSure(send, async () => undefined, { again: true, account });

import { isRecord } from '@ruvo/protocol/values/json-record';

/** Why something couldn't be done on a computer: "no_computer", "offline", "op_failed" or the computer's own code. */
export class BridgeError extends Error {
  override readonly name = 'BridgeError';

  constructor(
    readonly code: string,
    message: string,
  ) {
    super(message);
  }
}

/** The result, unless it says that the operation failed. */
export function opResult(result: unknown): unknown {
  if (isRecord(result) && typeof result.error === 'string') throw new BridgeError('op_failed', result.error);
  return result;
}

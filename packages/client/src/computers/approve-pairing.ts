import { OstrelApiError } from '../calls/errors';
import { type PairFacts, type PairInfo, pairFacts } from './pair-facts';

export const CODE_DIDNT_WORK = "That code didn't work. Check it and try again.";

/** Whether the server doesn't know the code, rather than being out of reach. */
export const isPairCodeRejected = (error: unknown) =>
  error instanceof OstrelApiError &&
  (error.status === 404 ||
    error.code === 'not_found' ||
    (error.status === 400 && (error.code === 'invalid' || error.code === 'invalid_request')));

interface PairingClient {
  pairInfo(code: string): Promise<PairInfo>;
  approveNode(code: string): Promise<{ name: string; deviceId: string }>;
  denyPairing?(code: string): Promise<unknown>;
}

interface Options {
  /** The person has said yes already. */
  confirmed?: boolean;
  ask?: (facts: PairFacts, info: PairInfo) => Promise<boolean>;
}

export type PairOutcome = { status: 'approved'; name: string; deviceId: string } | { status: 'declined' };

/** Lets the device that shows this code join the account, if its owner agrees. */
export async function approvePairing(
  client: PairingClient,
  code: string,
  { confirmed, ask }: Options = {},
): Promise<PairOutcome> {
  const info = await client.pairInfo(code);
  if (!confirmed && ask && !(await ask(pairFacts(info), info))) {
    await client.denyPairing?.(code).catch(() => {});
    return { status: 'declined' };
  }
  const { name, deviceId } = await client.approveNode(code);
  return { status: 'approved', name, deviceId };
}

import { approvePairing, type PairOutcome } from '@ruvo/client/computers/approve-pairing';
import type { PairFacts, PairInfo } from '@ruvo/client/computers/pair-facts';
import { pairFacts } from './pair-words';

/** Nobody has made sure that it was the phone's owner. The message says why. */
export class PairVerifyError extends Error {}

interface Options {
  /** Asks for the owner's finger or face, for a device of that name. */
  verify: (name: string) => Promise<{ ok: true } | { ok: false; message: string }>;
  /** Left out where the person has said yes already. */
  ask?: (facts: PairFacts, info: PairInfo) => Promise<boolean>;
  /** Used without `ask`. */
  name?: string;
}

/** Lets the device that shows this code into the account, once its owner has confirmed that with the phone. */
export async function approveOnPhone(
  client: Parameters<typeof approvePairing>[0],
  code: string,
  { verify, ask, name = '' }: Options,
): Promise<PairOutcome> {
  const confirm = async (shown: string) => {
    const answer = await verify(shown);
    if (!answer.ok) throw new PairVerifyError(answer.message);
  };
  if (!ask) {
    await confirm(name);
    return approvePairing(client, code, { confirmed: true });
  }
  return approvePairing(client, code, {
    async ask(_, info) {
      const facts = pairFacts(info);
      if (!(await ask(facts, info))) return false;
      await confirm(facts.name);
      return true;
    },
  });
}

import type { DeviceRow } from '@ruvo/client/account/account-types';
import { approvePairing, type PairOutcome } from '@ruvo/client/computers/approve-pairing';
import type { PairFacts, PairInfo } from '@ruvo/client/computers/pair-facts';
import { cannotTell, sure, type Tell } from '#/state/connection/sure';
import { pairFacts } from './pair-words';

/** Nobody has made sure that it was the phone's owner. The message says why. */
export class PairVerifyError extends Error {}

type Client = Parameters<typeof approvePairing>[0] & {
  devices(): Promise<DeviceRow[]>;
};

interface Options {
  /** Asks for the owner's finger or face, for a device of that name. */
  verify: (name: string) => Promise<{ ok: true } | { ok: false; message: string }>;
  /** Left out where the person has said yes already. */
  ask?: (facts: PairFacts, info: PairInfo) => Promise<boolean>;
  /** Used without `ask`. */
  name?: string;
  /** Hears when nobody knows yet whether it was let in. */
  tell?: Tell;
}

/**
 * Lets a device in once. Should no answer come, a new one among the account's devices is it. One of that name that was there
 * before tells nothing: a computer that pairs again stays the same device.
 */
const lettingInOnce = (client: Client, tell: Tell): Parameters<typeof approvePairing>[0] => {
  let name = '';
  return {
    denyPairing: async (code) => client.denyPairing?.(code),
    async pairInfo(code) {
      const info = await client.pairInfo(code);
      name = info.name;
      return info;
    },
    async approveNode(code) {
      const ofThatName = async () =>
        (await client.devices()).filter((device) => device.name === name && !device.revokedAt);
      const before = new Set((await ofThatName()).map(({ id }) => id));
      async function look() {
        const found = (await ofThatName()).find(({ id }) => !before.has(id));
        if (!found && before.size > 0) return cannotTell();
        return found && { name, deviceId: found.id };
      }
      return sure(() => client.approveNode(code), look, { tell });
    },
  };
};

/** Lets the device that shows this code into the account, once its owner has confirmed that with the phone. */
export async function approveOnPhone(
  client: Client,
  code: string,
  { verify, ask, name = '', tell = () => {} }: Options,
): Promise<PairOutcome> {
  const once = lettingInOnce(client, tell);
  const confirm = async (shown: string) => {
    const answer = await verify(shown);
    if (!answer.ok) throw new PairVerifyError(answer.message);
  };
  if (!ask) {
    await confirm(name);
    return approvePairing(once, code, { confirmed: true });
  }
  return approvePairing(once, code, {
    async ask(_, info) {
      const facts = pairFacts(info);
      if (!(await ask(facts, info))) return false;
      await confirm(facts.name);
      return true;
    },
  });
}

// Phones and computers of one account. The phone signs with the client's library, the service checks with Node's.

import type { NodeApproval } from '@ruvo/client/account/account-types';
import { signNodeApproval } from '@ruvo/client/computers/node-approvals';
import type { OstrelClient } from '@ruvo/client/ostrel-client';
import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { type Control, controlOf } from './control-client';
import { PAIR_CODES } from './pairing';
import { SEEDED } from './seed';
import { startLocalService } from './start';
import { signingPhone } from './testing/signing-phone';

/**
 * The service is started once for all tests; the phone and the request are made anew before each.
 */
let service: Awaited<ReturnType<typeof startLocalService>>;
let control: Control;
let phone: Awaited<ReturnType<typeof newPhone>>;
let asked: NodeApproval;

/**
 * Logs in to the seeded account unless told to enter in another way. It reads the service's
 * address when called, so it works only after beforeAll.
 */
const newPhone = (enter = (client: OstrelClient) => client.login(SEEDED.email, SEEDED.password)) =>
  signingPhone(service.url, enter);

/**
 * Signs with this phone's key. The approval and the time can be swapped to make proofs that are
 * well formed but don't fit.
 */
const prove = ({ client, signing }: typeof phone, approval = asked, now = Date.now()) =>
  signNodeApproval(approval, client.deviceId ?? '', async (text) => signing.sign(text), now);

beforeAll(async () => {
  // Port 0 lets the system pick a free port.
  service = await startLocalService({ port: 0, quiet: true });
  control = controlOf(service.url);
});
afterAll(() => service.close());
beforeEach(async () => {
  // Comes first, so that the login and the request belong to the state that the test then runs on.
  await control.reset();
  phone = await newPhone();
  asked = await control.computerAsks({ computer: 'Studio', summary: 'Open Notes' });
});

it('lets a computer work once its owner has signed for it, once', async () => {
  // At normal speed the computer works for 8000 ms, longer than vi.waitFor keeps trying by
  // default.
  await control.speed(100);
  const { client } = phone;
  const proof = await prove(phone);
  // Both are sent before either is answered, with the same proof, to show that one request can't
  // be allowed twice.
  const answers = [
    client.answerNodeApproval(asked.id, true, proof),
    client.answerNodeApproval(asked.id, true, proof),
  ];
  // Which of the two arrives first is open, hence the sorting, which puts false before true. The
  // client turns the service's 409 into false.
  expect((await Promise.all(answers)).sort()).toEqual([false, true]);
  // The screen has a holder only while the computer works, and loses it when the pause is over.
  const works = async () => Boolean((await client.computers())[0]?.screen?.holder);
  await vi.waitFor(async () => expect(await works()).toBe(false));
  expect(await client.nodeApprovals()).toEqual([]);
});

it('refuses a proof for anything but this request of this computer', async () => {
  await control.computer('Laptop', { os: 'windows' });
  const other = await control.computerAsks({ computer: 'Laptop', summary: 'Delete a folder' });
  const stranger = await newPhone((client) => client.signup('kim@example.com', 'long enough', 'Kim'));
  await control.instance('running');
  const [own, foreign] = [await prove(phone), await prove(stranger)];
  // Each breaks another part of the check. Replacing the nonce passes the plain comparison, but
  // the signature still covers the other request. Naming the own phone as signer gets past the
  // device lookup, but its key doesn't fit the stranger's signature.
  const proofs = {
    'of another request': await prove(phone, { ...asked, id: other.id }),
    'of another computer': await prove(phone, { ...asked, nodeId: other.nodeId }),
    'of another nonce': await prove(phone, { ...asked, nonce: other.nonce }),
    'with the nonce replaced': { ...(await prove(phone, other)), nonce: asked.nonce },
    'from another account': foreign,
    'by the key of another account': { ...foreign, signer: own.signer },
    'from long ago': await prove(phone, asked, Date.now() - 122_000),
  };
  // The old proof is 122 seconds old, just past the 120 that the service tolerates.
  for (const [name, proof] of Object.entries(proofs)) {
    const answer = phone.client.answerNodeApproval(asked.id, true, proof);
    await expect(answer, name).rejects.toMatchObject({ status: 403, code: 'signature_rejected' });
  }
  // The proof is checked before anything is settled, so after all these refusals both requests are
  // still open, in the order they were asked.
  expect(await phone.client.nodeApprovals()).toEqual([asked, other]);
  // Requests are kept by account, so this id isn't found in the stranger's.
  expect(await stranger.client.answerNodeApproval(asked.id, false)).toBe(false);
});

it('takes no answer that comes too late', async () => {
  // Two ways to be late: this one expires after a millisecond, the other is answered at the
  // computer first. The proofs are good, so it's the closed request that decides.
  const late = await control.computerAsks({ computer: 'Studio', summary: 'Open Mail', forMs: 1 });
  await control.answerAtComputer(asked.id, false);
  expect(await phone.client.answerNodeApproval(late.id, true, await prove(phone, late))).toBe(false);
  expect(await phone.client.answerNodeApproval(asked.id, true, await prove(phone))).toBe(false);
  expect(await phone.client.nodeApprovals()).toEqual([]);
});

it('takes a computer into the account by its code, once, and lets it go', async () => {
  const { client } = phone;
  const { name, deviceId } = await client.approveNode(PAIR_CODES.good);
  expect(await client.pairInfo(PAIR_CODES.used)).toMatchObject({ name: 'Library' });
  // The good code was used up above and now fails like the one used before; a code nobody gave out
  // is not found.
  for (const [code, status] of [
    [PAIR_CODES.good, 409],
    [PAIR_CODES.used, 409],
    ['ZZZZ-2222', 404],
  ] as const) {
    await expect(client.approveNode(code)).rejects.toMatchObject({ status });
  }
  expect((await client.computers()).map((computer) => computer.name)).toEqual(['Studio', name]);
  await client.revokeDevice(deviceId);
  // The revoked computer drops out of the list, which leaves Studio.
  expect(await client.computers()).toHaveLength(1);
});

it('stops a computer, and knows where the assistant runs', async () => {
  const { client } = phone;
  expect(await client.runnerPlacement()).toMatchObject({ primary: { name: 'Studio' }, reason: 'best' });
  await client.emergencyStopNode(asked.nodeId);
  expect((await client.computers())[0]?.computer_status).toMatchObject({ stopped: true, ready: false });
  // Stopping answers the computer's open requests with no, so the one from beforeEach is gone.
  expect(await client.nodeApprovals()).toEqual([]);
  // With its only computer offline the account falls back to the cloud, and a stop is refused
  // because it can't reach the computer.
  await control.computer('Studio', { online: false });
  expect(await client.runnerPlacement()).toMatchObject({ primary: { kind: 'cloud' }, reason: 'no_eligible' });
  await expect(client.emergencyStopNode(asked.nodeId)).rejects.toMatchObject({ status: 409 });
});

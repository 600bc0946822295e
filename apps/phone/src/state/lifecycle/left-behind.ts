// A sign-in may end although neither its user nor the server wanted that. Then what its user wrote stays on the phone, out of
// sight, until they sign in again. Whoever else signs in finds nothing of it.

import { API_URL } from '#/state/connection/server-choice';
import { trustDocuments } from '#/state/storage/trust-stores';

/** Who left something behind, if anybody did. */
const owner = trustDocuments.document<string | null>('ostrel.owner.v1', {
  parse: (stored) => (typeof stored === 'string' ? stored : null),
});

/** Another server may know somebody else by the same id. */
const nameOf = (userId: string) => `${userId} at ${API_URL}`;

/** Without an id, nobody will be taken for them. */
export const leaveBehind = (userId = '') => owner.change(() => nameOf(userId));

const ownerName = async () => (await owner.change((name) => name)).after;

export const isLeftBehind = async (): Promise<boolean> => (await ownerName()) !== null;

export const isLeftByOther = async (userId: string): Promise<boolean> =>
  ![null, nameOf(userId)].includes(await ownerName());

/** Whoever may have it is signed in. */
export const takeUp = () => owner.change(() => null);

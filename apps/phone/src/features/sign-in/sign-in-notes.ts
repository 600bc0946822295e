// What the phone notes down while somebody signs in. A page may be reloaded meanwhile, and a phone may end the app while
// they read their mail or stand on somebody else's page. The notes lie among the secrets, which a start without a sign-in
// leaves alone.

import { parseJson, recordOf } from '@ruvo/protocol/values/json-record';
import { clock } from '#/platform/clock';
import { API_URL } from '#/state/connection/server-choice';
import { secretStore } from '#/state/storage/local-stores';
import { EMPTY_FORM, forgetCode, type SignInForm } from './sign-in-form';

const FORM_KEY = 'ruvo.signInForm';
const START_KEY = 'ruvo.signInStartedAt';
/** About as long as a code is good. */
const LIMIT_MS = 15 * 60_000;

/** A time in the future is that of a clock which has been set right since. */
const isRecent = (time: unknown) => Math.abs(clock.now() - Number(time)) < LIMIT_MS;
const read = (key: string) => secretStore.get(key).catch(() => null);
const write = (key: string, text: string) => secretStore.set(key, text).catch(() => {});

/** Without passwords and codes, which are never written down. */
export const keepForm = ({ mode, email, name, codeSentTo, resent }: SignInForm) =>
  write(
    FORM_KEY,
    JSON.stringify({ mode, email, name, codeSentTo, resent, server: API_URL, at: clock.now() }),
  );

/** The form as it was left a short while ago. */
export async function keptForm(): Promise<SignInForm | null> {
  const { at, server, ...fields } = recordOf(parseJson((await read(FORM_KEY)) ?? ''));
  if (!isRecent(at)) return null;
  const form: SignInForm = { ...EMPTY_FORM, ...fields };
  // Another server knows nothing of the code.
  return server === API_URL ? form : forgetCode(form);
}

export const noteStart = () => write(START_KEY, String(clock.now()));

/**
 * Whether this phone sent someone to a sign-in page a short while ago. Only then it takes a code from a link: one that
 * comes from anywhere would sign its reader in to the account of whoever made it.
 */
export const startedHere = async (): Promise<boolean> => isRecent(await read(START_KEY));

/** For whoever is signed in now. */
export function forgetNotes() {
  for (const key of [FORM_KEY, START_KEY]) secretStore.delete(key).catch(() => {});
}

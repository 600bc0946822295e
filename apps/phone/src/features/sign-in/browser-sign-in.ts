// Signing in on somebody else's page, Google's or a company's: the browser comes back with a one-time code, which the
// app exchanges for a sign-in of its own.

import { verbatim, type Words } from '#/design/text/verbatim';
import { visitSignInPage } from '#/features/shared/visit-sign-in-page';
import { RETURNS_TO_APP } from '#/platform/sign-in-browser';
import { ostrel } from '#/state/connection/ostrel';
import { wordsOf } from './sign-in-error';
import { noteStart } from './sign-in-notes';

export type BrowserSignIn = { ok: true } | { ok: false; message: Words; cancelled?: true };

const failed = (message: Words): BrowserSignIn => ({ ok: false, message });

export async function signInWithSso(
  { sso, startUrl }: Awaited<ReturnType<typeof ostrel.ssoDiscover>>,
  email: string,
): Promise<BrowserSignIn> {
  if (!sso || !startUrl) return failed("Your company doesn't use single sign-on with Ruvo AI.");
  return signInAt(() => ostrel.ssoStartUrl('', email, startUrl, { app: RETURNS_TO_APP }), {
    notStarted: "Couldn't start your company's sign-in. Try again.",
    notFinished: "Your company's sign-in didn't finish. Try again.",
  });
}

export const signInWithGoogle = (): Promise<BrowserSignIn> =>
  signInAt(async () => (await ostrel.oauthStart('google', { app: RETURNS_TO_APP })).url, {
    notStarted: "Couldn't start Google sign-in. Try again.",
    notFinished: "Google sign-in didn't finish. Try again.",
  });

async function signInAt(
  findPage: () => Promise<string>,
  words: Record<'notStarted' | 'notFinished', string>,
): Promise<BrowserSignIn> {
  let page: string;
  try {
    page = await findPage();
  } catch (error) {
    return failed(wordsOf(error, words.notStarted));
  }
  // The server names the page: a browser would run a "javascript:" address with all the rights of the app.
  if (!/^https?:\/\//i.test(page)) return failed(words.notStarted);
  await noteStart();
  let returned: string | null;
  try {
    returned = await visitSignInPage(page);
  } catch {
    return failed("Couldn't open the sign-in page. Check that your browser may open new windows.");
  }
  if (returned === null) return { ok: false, message: 'Sign-in was cancelled.', cancelled: true };

  const { exchange, error } = parseAuthReturn(returned);
  if (error) return failed(verbatim(error));
  if (!exchange) return failed(words.notFinished);
  try {
    await completeSsoExchange(exchange);
    return { ok: true };
  } catch (failure) {
    return failed(wordsOf(failure, 'Sign-in link expired. Try again.'));
  }
}

export function parseAuthReturn(url: string): { exchange?: string; error?: string } {
  const [, query = ''] = /\?([^#]*)/.exec(url) ?? [];
  const { exchange, error } = Object.fromEntries(new URLSearchParams(query));
  return { exchange, error };
}

const exchanges = new Map<string, Promise<unknown>>();

/** The return link may reach the app by two ways at once. The server gets one request per code, again after a failure. */
export async function completeSsoExchange(code: string): Promise<void> {
  let exchange = exchanges.get(code);
  if (!exchange) {
    exchange = ostrel.oauthExchange(code);
    exchanges.set(code, exchange);
    exchange.catch(() => exchanges.delete(code));
  }
  await exchange;
}

// Signing in at an outside service, on its own page.

import type { ConnectPoll, StartOf } from '@ruvo/protocol/connections/connect-replies';
import type { Connection } from '@ruvo/protocol/connections/connection';
import { isSafePage } from '#/features/connections/open-link';
import { makeSure } from '#/features/shared/make-sure';
import { visitSignInPage } from '#/features/shared/visit-sign-in-page';
import { SEES_CLOSING } from '#/platform/sign-in-browser';
import { ostrel } from '#/state/connection/ostrel';
import { sleep } from './ask-again';
import { loadConnection } from './load-connection';
import { settleOAuth } from './settle-oauth';

type SignInStart = StartOf<'oauth'>;

/** Returns the connection if it was made. Somebody who only closed the page has changed their mind. */
export async function signInAtService(id: string, { url, flowId }: SignInStart): Promise<Connection | null> {
  const browser = await visit(url);
  const services = { read: loadConnection, cancel: cancelConnection, sleep };
  const { kind, connection } = await settleOAuth(services, {
    id,
    flowId: isLeft(browser) ? flowId : undefined,
    browser,
  });
  return kind === 'connected' ? connection : null;
}

/** Lets the person allow more to a service that is connected, and stays so. Null when nobody knows what came of it. */
export async function allowMoreAtService(
  id: string,
  { url, flowId }: SignInStart,
): Promise<ConnectPoll | null> {
  const browser = await visit(url);
  if (!flowId) return null;
  const poll = () => ostrel.pollConnection(id, flowId);
  const answer = await makeSure(poll, poll, { again: true }).catch(() => null);
  if (answer?.state === 'connecting' && isLeft(browser)) await cancelConnection(id, flowId).catch(() => {});
  return answer;
}

type Visit = 'success' | 'dismiss';

async function visit(url: string): Promise<Visit> {
  if (!isSafePage(url)) throw new Error("The service's sign-in page isn't safe to open.");
  return (await visitSignInPage(url, 'connections')) === null ? 'dismiss' : 'success';
}

/** Otherwise the page may still be open, and nothing is cancelled that can be finished there. */
const isLeft = (browser: Visit) => browser === 'success' || SEES_CLOSING;

const cancelConnection = (id: string, flowId: string) => ostrel.cancelConnection(id, flowId);

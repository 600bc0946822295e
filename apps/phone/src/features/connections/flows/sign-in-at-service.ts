// Signing in at an outside service, on its own page.

import type { ConnectPoll, StartOf } from '@ruvo/protocol/connections/connect-replies';
import type { Connection } from '@ruvo/protocol/connections/connection';
import { isSafePage } from '#/features/connections/open-link';
import { openSignInPage } from '#/platform/sign-in-browser';
import { getState } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { refreshConnections } from '#/state/lifecycle/account-loads';
import { sleep } from './ask-again';
import { settleOAuth } from './settle-oauth';

type SignInStart = StartOf<'oauth'>;

/** Returns the connection if it was made. Somebody who only closed the page has changed their mind. */
export async function signInAtService(id: string, { url, flowId }: SignInStart): Promise<Connection | null> {
  const browser = await visit(url);
  const services = { read: loadConnection, cancel: cancelConnection, sleep };
  const { kind, connection } = await settleOAuth(services, { id, flowId, browser });
  return kind === 'connected' ? connection : null;
}

/** Lets the person allow more to a service that is connected, and stays so. Null when nobody knows what came of it. */
export async function allowMoreAtService(
  id: string,
  { url, flowId }: SignInStart,
): Promise<ConnectPoll | null> {
  await visit(url);
  const answer = flowId ? await ostrel.pollConnection(id, flowId).catch(() => null) : null;
  if (flowId && answer?.state === 'connecting') await cancelConnection(id, flowId).catch(() => {});
  return answer;
}

async function visit(url: string): Promise<'success' | 'dismiss'> {
  if (!isSafePage(url)) throw new Error("The service's sign-in page isn't safe to open.");
  return (await openSignInPage(url, 'connections')) === null ? 'dismiss' : 'success';
}

const cancelConnection = (id: string, flowId: string) => ostrel.cancelConnection(id, flowId);

/** Only a list that was loaded just now can tell. */
async function loadConnection(id: string): Promise<Connection | null> {
  await refreshConnections();
  const { connections, failures } = getState();
  if (!connections || failures.connections) throw new Error(failures.connections);
  return connections.find((connection) => connection.id === id) ?? null;
}

// What the account is connected to, and the sign-ins that the assistant may use.

import type {
  ConnectorRequest,
  ConnectPoll,
  ConnectStart,
  LinkStatus,
} from '@ruvo/protocol/connections/connect-replies';
import type { Connection } from '@ruvo/protocol/connections/connection';
import { qs } from '../calls/query-string';
import { readRows, rowReader } from '../calls/read-rows';
import { del, path, post, withLimit } from '../calls/request-options';
import { OUTSIDE_LIMIT_MS, WAKING_LIMIT_MS } from '../calls/time-limit';
import type { ApiRequest } from '../client-options';
import { TELEGRAM_LINK_PATH, WHATSAPP_LINK_PATH } from '../constants';
import type { CredentialRequest } from './account-types';

const readConnection = rowReader<Connection>({ name: '', state: '' });
const readRequest = rowReader<CredentialRequest>({});

/**
 * Builds plain functions that close over the two request functions and use no `this`, so
 * `AccountDomain` can copy them onto itself with `Object.assign`. Its type comes from this return
 * value, so a method added here appears there without another declaration. Names must stay unique:
 * a factory listed later in that `Object.assign` would overwrite a method of the same name, and a
 * copied one hides a method of the class itself.
 */
export function connectionsApi(api: ApiRequest, edge: ApiRequest) {
  // For the calls that start or complete a connection or hand in a bot token; polling and
  // cancelling keep the ordinary limit of `api`.
  const outside = withLimit(api, OUTSIDE_LIMIT_MS);
  // Wraps `edge`, not `api`. The calls that change a WhatsApp or Telegram link go through it,
  // while the two status reads use `edge` directly.
  const waking = withLimit(edge, WAKING_LIMIT_MS);
  return {
    async connections(): Promise<Connection[]> {
      return readRows(await api('/v1/connections'), readConnection);
    },

    starters(options: { locale?: string; tz?: string } & Record<string, unknown> = {}): Promise<unknown> {
      // Drops every falsy value, not just missing ones: `{ locale: 'de', tz: '' }` asks for the
      // locale alone. A 0 or `false` can't be sent this way either.
      const given = Object.entries(options).filter(([, value]) => value);
      return api(`/v1/starters${qs(Object.fromEntries(given))}`);
    },

    startConnection(id: string, body: { access?: string } = {}): Promise<ConnectStart> {
      // With `include`, fetch sends cookies with a cross-origin request and keeps those that the
      // answer sets. It stands after the spread so that nothing from `post` can replace it.
      return outside(path`/v1/connections/${id}/start`, { ...post(body), credentials: 'include' });
    },

    telegramOwnToken(flowId: string, token: string): Promise<{ startLink: string }> {
      return outside('/v1/connections/telegram/token', post({ flowId, token }));
    },

    cancelConnection(id: string, flowId: string): Promise<unknown> {
      return api(path`/v1/connections/${id}/cancel`, post({ flowId }));
    },

    // Asks once, with no loop or delay, so the caller decides when to ask again and when to stop.
    // The `flowId` says which attempt is meant, as it does in `cancelConnection`.
    pollConnection(id: string, flowId: string): Promise<ConnectPoll> {
      return api(path`/v1/connections/${id}/poll`, post({ flowId }));
    },

    completeConnection(id: string, result: object): Promise<unknown> {
      return outside(path`/v1/connections/${id}/complete`, post(result));
    },

    disconnect(id: string): Promise<unknown> {
      return api(path`/v1/connections/${id}`, del());
    },

    requestConnector(request: ConnectorRequest & { reason: string }): Promise<unknown> {
      return api('/v1/connector-requests', post(request));
    },

    connectorRequests(): Promise<ConnectorRequest[]> {
      return api('/v1/connector-requests');
    },

    // Starting, reading and unlinking share one address and differ only in the HTTP method, so the
    // options passed here decide what happens to the link.
    whatsappLinkStart(): Promise<LinkStatus> {
      return waking(WHATSAPP_LINK_PATH, post());
    },

    whatsappLinkStatus(): Promise<LinkStatus> {
      return edge(WHATSAPP_LINK_PATH);
    },

    whatsappUnlink(): Promise<unknown> {
      return waking(WHATSAPP_LINK_PATH, del());
    },

    telegramLinkStart(): Promise<LinkStatus> {
      return waking(TELEGRAM_LINK_PATH, post());
    },

    telegramLinkStatus(): Promise<LinkStatus> {
      return edge(TELEGRAM_LINK_PATH);
    },

    // Answers with a `LinkStatus` like the start and status calls, so a caller can handle all
    // three results in the same way.
    telegramLinkPassword(password: string): Promise<LinkStatus> {
      return waking(`${TELEGRAM_LINK_PATH}/password`, post({ password }));
    },

    telegramUnlink(): Promise<unknown> {
      return waking(TELEGRAM_LINK_PATH, del());
    },

    // Credentials

    async credentialRequests(status = 'pending'): Promise<CredentialRequest[]> {
      // A waiting request may come without a status, as its type allows, so callers shouldn't
      // filter these rows again by comparing with "pending".
      return readRows(await api(`/v1/credential-requests?status=${status}`), readRequest);
    },

    // The entries travel under `values` rather than beside other fields, so a key can have any
    // name without clashing with the rest of the body.
    fulfilCredential(id: string, values: Record<string, string>): Promise<unknown> {
      return api(path`/v1/credential-requests/${id}/fulfil`, post({ values }));
    },

    socialCredential(id: string, provider: string, site?: string): Promise<unknown> {
      return api(path`/v1/credential-requests/${id}/social`, post({ provider, site }));
    },

    declineCredential(id: string): Promise<unknown> {
      return api(path`/v1/credential-requests/${id}/decline`, post());
    },

    siteLogins(): Promise<unknown> {
      return api('/v1/site-logins');
    },

    removeSiteLogin(id: string): Promise<unknown> {
      return api(path`/v1/site-logins/${id}`, del());
    },

    vault(): Promise<unknown> {
      return api('/v1/vault');
    },

    deleteVaultItem(id: string): Promise<unknown> {
      return api(path`/v1/vault/${id}`, del());
    },
  };
}

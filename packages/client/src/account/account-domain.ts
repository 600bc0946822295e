// The account's calls: its instance and settings, what it is connected to, what it pays and what it uses.

import type { NotifyPrefPatch, NotifyPrefs } from '@ruvo/protocol/account/notify-prefs';
import type { Settings } from '@ruvo/protocol/account/settings';
import { type UsageQuery, usageQueryString } from '@ruvo/protocol/account/usage';
import type {
  ConnectorRequest,
  ConnectPoll,
  ConnectStart,
  LinkStatus,
} from '@ruvo/protocol/connections/connect-replies';
import type { Connection } from '@ruvo/protocol/connections/connection';
import type { Payment, PaymentMethod } from '@ruvo/protocol/payments/payment';
import { isRefusal } from '../calls/errors';
import { qs } from '../calls/query-string';
import { del, listIn, patch, path, post } from '../calls/request-options';
import type { Computer } from '../computers/computer';
import type { PairInfo } from '../computers/pair-facts';
import { mergePairedComputers } from '../computers/paired-computers';
import type { RunnerPlacement } from '../computers/runner-placement';
import { KNOW, TELEGRAM_LINK_PATH, WHATSAPP_LINK_PATH } from '../constants';
import { SignInDomain } from '../sign-in/sign-in-domain';
import type {
  CardSetup,
  CredentialRequest,
  Instance,
  NodeApproval,
  NodeApprovalProof,
} from './account-types';
import { AdminApi } from './admin-api';

export class AccountDomain extends SignInDomain {
  readonly admin = new AdminApi(this.api);

  // Instance and settings

  instance(): Promise<Instance> {
    return this.api('/v1/instance');
  }

  wake(): Promise<Instance> {
    return this.api('/v1/instance/wake', post());
  }

  sleep(force = false): Promise<Instance> {
    return this.api('/v1/instance/sleep', post({ force }));
  }

  settings(): Promise<Settings> {
    return this.api('/v1/settings');
  }

  /** Gives the whole record after the change. */
  updateSettings(change: Partial<Settings>, signal?: AbortSignal): Promise<Settings> {
    return this.api('/v1/settings', { ...patch(change), signal });
  }

  notifyPrefs(): Promise<NotifyPrefs> {
    return this.api('/v1/settings/notify');
  }

  setNotifyPref(change: NotifyPrefPatch, signal?: AbortSignal): Promise<NotifyPrefs> {
    return this.api('/v1/settings/notify', { ...patch(change), signal });
  }

  codingEngine(): Promise<unknown> {
    return this.api('/v1/coding/engine');
  }

  // Connections to outside services

  connections(): Promise<Connection[]> {
    return this.api('/v1/connections');
  }

  starters(options: { locale?: string; tz?: string } & Record<string, unknown> = {}): Promise<unknown> {
    const given = Object.entries(options).filter(([, value]) => value);
    return this.api(`/v1/starters${qs(Object.fromEntries(given))}`);
  }

  startConnection(id: string, body: { access?: string } = {}): Promise<ConnectStart> {
    return this.api(path`/v1/connections/${id}/start`, { ...post(body), credentials: 'include' });
  }

  telegramOwnToken(flowId: string, token: string): Promise<{ startLink: string }> {
    return this.api('/v1/connections/telegram/token', post({ flowId, token }));
  }

  cancelConnection(id: string, flowId: string): Promise<unknown> {
    return this.api(path`/v1/connections/${id}/cancel`, post({ flowId }));
  }

  pollConnection(id: string, flowId: string): Promise<ConnectPoll> {
    return this.api(path`/v1/connections/${id}/poll`, post({ flowId }));
  }

  completeConnection(id: string, result: object): Promise<unknown> {
    return this.api(path`/v1/connections/${id}/complete`, post(result));
  }

  disconnect(id: string): Promise<unknown> {
    return this.api(path`/v1/connections/${id}`, del());
  }

  requestConnector(request: ConnectorRequest & { reason: string }): Promise<unknown> {
    return this.api('/v1/connector-requests', post(request));
  }

  connectorRequests(): Promise<ConnectorRequest[]> {
    return this.api('/v1/connector-requests');
  }

  whatsappLinkStart(): Promise<LinkStatus> {
    return this.edge(WHATSAPP_LINK_PATH, post());
  }

  whatsappLinkStatus(): Promise<LinkStatus> {
    return this.edge(WHATSAPP_LINK_PATH);
  }

  whatsappUnlink(): Promise<unknown> {
    return this.edge(WHATSAPP_LINK_PATH, del());
  }

  telegramLinkStart(): Promise<LinkStatus> {
    return this.edge(TELEGRAM_LINK_PATH, post());
  }

  telegramLinkStatus(): Promise<LinkStatus> {
    return this.edge(TELEGRAM_LINK_PATH);
  }

  telegramLinkPassword(password: string): Promise<LinkStatus> {
    return this.edge(`${TELEGRAM_LINK_PATH}/password`, post({ password }));
  }

  telegramUnlink(): Promise<unknown> {
    return this.edge(TELEGRAM_LINK_PATH, del());
  }

  // Credentials

  credentialRequests(status = 'pending'): Promise<CredentialRequest[]> {
    return this.api(`/v1/credential-requests?status=${status}`);
  }

  fulfilCredential(id: string, values: Record<string, string>): Promise<unknown> {
    return this.api(path`/v1/credential-requests/${id}/fulfil`, post({ values }));
  }

  socialCredential(id: string, provider: string, site?: string): Promise<unknown> {
    return this.api(path`/v1/credential-requests/${id}/social`, post({ provider, site }));
  }

  declineCredential(id: string): Promise<unknown> {
    return this.api(path`/v1/credential-requests/${id}/decline`, post());
  }

  siteLogins(): Promise<unknown> {
    return this.api('/v1/site-logins');
  }

  removeSiteLogin(id: string): Promise<unknown> {
    return this.api(path`/v1/site-logins/${id}`, del());
  }

  vault(): Promise<unknown> {
    return this.api('/v1/vault');
  }

  deleteVaultItem(id: string): Promise<unknown> {
    return this.api(path`/v1/vault/${id}`, del());
  }

  // Cards, payments and passkeys

  registerPaymentKey(publicKey: string): Promise<unknown> {
    return this.api('/v1/devices/payment-key', post({ publicKey }));
  }

  paymentMethods(): Promise<PaymentMethod[]> {
    return this.api('/v1/payment-methods');
  }

  setupPaymentMethod(surface: string, usage?: string): Promise<CardSetup> {
    return this.api('/v1/payment-methods/setup', post({ surface, usage }));
  }

  /** `fakeCard` is the card of a simulated processor. */
  syncPaymentMethod(setupIntentId: string, fakeCard?: unknown): Promise<PaymentMethod> {
    return this.api('/v1/payment-methods/sync', post({ setupIntentId, fakeCard }));
  }

  /** Gives all saved cards after the change. */
  setDefaultPaymentMethod(id: string): Promise<PaymentMethod[]> {
    return this.api(path`/v1/payment-methods/${id}/default`, post());
  }

  removePaymentMethod(id: string): Promise<unknown> {
    return this.api(path`/v1/payment-methods/${id}`, del());
  }

  payments({ status, limit }: { status?: string; limit?: number } = {}): Promise<Payment[]> {
    return this.api(`/v1/payments${qs({ status, limit: limit || undefined })}`);
  }

  mandates(): Promise<Payment[]> {
    return this.payments();
  }

  payment(id: string): Promise<Payment> {
    return this.api(path`/v1/payments/${id}`);
  }

  approvePayment(id: string, approval: object): Promise<Payment> {
    return this.api(path`/v1/payments/${id}/approve`, post(approval));
  }

  syncPayment(id: string, body: object = {}): Promise<Payment> {
    return this.api(path`/v1/payments/${id}/sync`, post(body));
  }

  declinePayment(id: string): Promise<Payment> {
    return this.api(path`/v1/payments/${id}/decline`, post());
  }

  cancelPayment(id: string): Promise<Payment> {
    return this.api(path`/v1/payments/${id}/cancel`, post());
  }

  refundPayment(id: string, body: object = {}): Promise<Payment> {
    return this.api(path`/v1/payments/${id}/refund`, post(body));
  }

  ledger(): Promise<unknown> {
    return this.api('/v1/ledger');
  }

  passkeys(): Promise<unknown> {
    return this.api('/v1/passkeys');
  }

  passkeyRegisterOptions(name: string): Promise<unknown> {
    return this.api('/v1/passkeys/register/options', post({ name }));
  }

  passkeyRegisterVerify(response: unknown): Promise<unknown> {
    return this.api('/v1/passkeys/register/verify', post({ response }));
  }

  passkeyAssertOptions(
    paymentId: string,
    route: string,
    paymentMethodId: string,
    ts: number,
    raise?: unknown,
  ): Promise<unknown> {
    return this.api('/v1/passkeys/assert/options', post({ paymentId, route, paymentMethodId, ts, raise }));
  }

  deletePasskey(id: string, proof?: unknown): Promise<unknown> {
    return this.api(path`/v1/passkeys/${id}`, del(proof ? { proof } : undefined));
  }

  // Usage

  usageSummary(filters: UsageQuery = {}): Promise<unknown> {
    return this.api(`/v1/usage${usageQueryString(filters)}`);
  }

  usageItems(filters: UsageQuery = {}): Promise<unknown> {
    return this.api(`/v1/usage/items${usageQueryString(filters)}`);
  }

  orgUsageSummary(filters: UsageQuery = {}): Promise<unknown> {
    return this.api(`/v1/orgs/current/usage${usageQueryString(filters)}`);
  }

  orgMemberUsage(member: string, filters: UsageQuery = {}): Promise<unknown> {
    return this.api(path`/v1/orgs/current/usage/members/${member}` + usageQueryString(filters));
  }

  orgUsageItems({ member, ...filters }: UsageQuery & { member?: string } = {}): Promise<unknown> {
    const query = usageQueryString(filters);
    const url = `/v1/orgs/current/usage/items${query}`;
    if (!member) return this.api(url);
    return this.api(url + (query ? '&' : '?') + path`member=${member}`);
  }

  /** Today's allowance. */
  planUsage(): Promise<unknown> {
    return this.api('/v1/usage/plan');
  }

  // Computers and their pairing

  approveNode(code: string): Promise<{ name: string; deviceId: string }> {
    return this.api('/v1/nodes/pair/approve', post({ code }));
  }

  pairInfo(code: string): Promise<PairInfo> {
    return this.api(path`/v1/nodes/pair/info?code=${code}`);
  }

  denyPairing(code: string): Promise<unknown> {
    return this.api('/v1/nodes/pair/deny', post({ code }));
  }

  cancelPairing(pairingId: string): Promise<unknown> {
    return this.api('/v1/nodes/pair/cancel', post({ pairingId }));
  }

  /** The computers that the instance knows as connected. */
  async nodes(): Promise<Computer[]> {
    return listIn(await this.edge(`${KNOW}/nodes`), 'nodes');
  }

  /** Those, and the paired ones that are away. */
  async computers(): Promise<Computer[]> {
    const [live, devices] = await Promise.all([this.nodes(), this.devices().catch(() => null)]);
    return mergePairedComputers(live, devices);
  }

  async nodeApprovals(): Promise<NodeApproval[]> {
    try {
      return listIn(await this.edge(`${KNOW}/node-approvals`), 'approvals');
    } catch (error) {
      if (isRefusal(error, 404, 405)) return [];
      throw error;
    }
  }

  /** False when the approval was settled before or is gone. */
  async answerNodeApproval(id: string, allow: boolean, proof?: NodeApprovalProof): Promise<boolean> {
    try {
      await this.edge(KNOW + path`/node-approvals/${id}`, post({ allow, ...(allow && proof) }));
      return true;
    } catch (error) {
      if (isRefusal(error, 404, 409)) return false;
      throw error;
    }
  }

  runnerPlacement(): Promise<RunnerPlacement> {
    return this.api('/v1/runner/placement');
  }

  setPreferredRunner(deviceId: string): Promise<unknown> {
    return this.api('/v1/runner/preferred', post({ deviceId }));
  }

  emergencyStopNode(id: string): Promise<unknown> {
    return this.edge(KNOW + path`/nodes/${id}/stop`, post());
  }

  // The rest

  /** The chats that wait for the user, and the number of things that do. */
  needsYou(): Promise<unknown> {
    return this.api('/v1/needs-you');
  }

  /** Sent again with the same id, a report arrives once. */
  sendFeedback(id: string, fields: object): Promise<unknown> {
    return this.api('/v1/feedback', { ...post({ id, ...fields }), headers: { 'idempotency-key': id } });
  }

  audit(): Promise<unknown> {
    return this.api('/v1/audit');
  }

  assistText(kind: string, text: string, signal?: AbortSignal): Promise<unknown> {
    return this.api('/v1/assist/text', { ...post({ kind, text }), signal });
  }
}

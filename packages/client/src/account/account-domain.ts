// The account: signing in and out in all their forms, the proofs of who the user is, its devices, instance and settings.

import type { NotifyPrefPatch, NotifyPrefs } from '@ruvo/protocol/account/notify-prefs';
import type { Settings } from '@ruvo/protocol/account/settings';
import type {
  SelfHostedSettings,
  SelfHostedSettingsPatch,
  SelfHostedUser,
} from '@ruvo/protocol/server/self-hosted';
import { recordOf } from '@ruvo/protocol/values/json-record';
import { abortError } from '../calls/abort-error';
import { ClientBase } from '../calls/client-base';
import { isRefusal } from '../calls/errors';
import { readRows, rowReader } from '../calls/read-rows';
import { del, patch, path, post, withLimit } from '../calls/request-options';
import { THINKING_LIMIT_MS, WAKING_LIMIT_MS } from '../calls/time-limit';
import type { AuthResponse, ClientOptions, RequestOptions } from '../client-options';
import { computersApi } from '../computers/computers-api';
import { paymentsApi } from '../payments/payments-api';
import type { CodeSent, DeviceRow, Instance, Me, PublicConfig, User } from './account-types';
import { AdminApi } from './admin-api';
import { connectionsApi } from './connections-api';
import { deviceTimeZone } from './device-time-zone';
import { usageApi } from './usage-api';

/** The person waits at a form for these calls and can do nothing else meanwhile. */
const SIGNED_OUT_LIMIT_MS = 30_000;
/** What is given up may end the account all the same, and nobody here would know. */
const ENDING_LIMIT_MS = 90_000;

const readDevice = rowReader<DeviceRow>({ name: '', platform: '' });

type Connections = ReturnType<typeof connectionsApi>;
type Payments = ReturnType<typeof paymentsApi>;
type Usage = ReturnType<typeof usageApi>;
type Computers = ReturnType<typeof computersApi>;

/** The calls that have files of their own. */
export interface AccountDomain extends Connections, Payments, Usage, Computers {}

// biome-ignore lint/suspicious/noUnsafeDeclarationMerging: the constructor assigns them all.
export class AccountDomain extends ClientBase {
  readonly admin = new AdminApi(this.api);
  private readonly waking = withLimit(this.api, WAKING_LIMIT_MS);

  constructor(opts: ClientOptions) {
    super(opts);
    const { api, edge } = this;
    Object.assign(
      this,
      connectionsApi(api, edge),
      paymentsApi(api),
      usageApi(api),
      computersApi(api, edge, () => this.devices()),
    );
  }

  // The server and its setup

  config(): Promise<PublicConfig> {
    return this.signedOut('/v1/config');
  }

  /** The first run of a self-hosted server: creates its owner. */
  setupInit(fields: object): Promise<AuthResponse> {
    return this.signIn('/v1/setup/init', fields);
  }

  selfHostedSettings(): Promise<SelfHostedSettings> {
    return this.api('/v1/self-hosted/settings');
  }

  updateSelfHostedSettings(change: SelfHostedSettingsPatch): Promise<unknown> {
    return this.api('/v1/self-hosted/settings', patch(change));
  }

  async selfHostedUsers(): Promise<SelfHostedUser[]> {
    return (await this.api<{ users: SelfHostedUser[] }>('/v1/self-hosted/users')).users;
  }

  // Signing in and out

  signup(email: string, password: string, name: string): Promise<AuthResponse> {
    return this.signIn('/v1/auth/signup', { email, password, name });
  }

  login(email: string, password: string): Promise<AuthResponse> {
    return this.signIn('/v1/auth/login', { email, password });
  }

  /** E-mails a code that signs in without a password. */
  magicStart(email: string): Promise<CodeSent> {
    return this.signedOut('/v1/auth/magic/start', { ...post({ email }), headers: this.devHeaders() });
  }

  magicVerify(email: string, code: string, name?: string): Promise<AuthResponse> {
    return this.signIn('/v1/auth/magic/verify', { email, code, name });
  }

  resetPassword(email: string, code: string, password: string): Promise<AuthResponse> {
    return this.signIn('/v1/auth/password/reset', { email, code, password });
  }

  passkeySignInOptions(): Promise<unknown> {
    return this.signedOut('/v1/auth/passkey/options', post());
  }

  passkeySignIn(response: unknown): Promise<AuthResponse> {
    return this.signIn('/v1/auth/passkey/verify', { response });
  }

  /** Whether the company behind an address has a sign-in of its own. */
  ssoDiscover(email: string): Promise<{ sso: boolean; startUrl?: string }> {
    return this.signedOut(path`/v1/sso/discover?email=${email}`);
  }

  /** The page at which a company's own sign-in starts. */
  async ssoStartUrl(
    slug: string,
    loginHint?: string | null,
    startUrl?: string | null,
    { app = false } = {},
  ): Promise<string> {
    const base = this.opts.directApiUrl || this.opts.apiUrl;
    const url = new URL(startUrl || base + path`/v1/sso/${slug}/start`);
    const { platform, name, publicKey } = await this.deviceInfo();
    for (const [key, value] of Object.entries({ platform, name, publicKey }))
      url.searchParams.set(key, value);
    if (app) url.searchParams.set('app', '1');
    if (loginHint && !url.searchParams.has('login_hint')) url.searchParams.set('login_hint', loginHint);
    return url.toString();
  }

  async oauthStart(provider: string, { app = false } = {}): Promise<{ url: string }> {
    const device = await this.deviceInfo();
    return this.signedOut(`/v1/auth/oauth/${provider}/start`, post({ device, ...(app && { app }) }));
  }

  oauthExchange(exchange: string): Promise<AuthResponse> {
    return this.signIn('/v1/auth/oauth/exchange', { exchange });
  }

  /** Signs out on this device whatever the server says. */
  async logout(): Promise<void> {
    const sameSignIn = this.markSignIn();
    await this.api('/v1/auth/logout', { method: 'POST', endsSignIn: true }).catch(() => {});
    if (sameSignIn()) await this.clear();
  }

  /** Signs out everywhere; a refusal leaves this device signed in too. */
  logoutAll(): Promise<void> {
    return this.endAccount('/v1/auth/logout-all', { method: 'POST' });
  }

  // Proofs of who the user is

  verifyEmailStart(): Promise<CodeSent & { verified?: boolean }> {
    return this.sendCode('/v1/auth/email/verify/start');
  }

  sendVerifyEmailCode(): Promise<CodeSent & { verified?: boolean }> {
    return this.verifyEmailStart();
  }

  async verifyEmail(code: string): Promise<User> {
    return (await this.keepUser(this.api<{ user: User }>('/v1/auth/email/verify', post({ code })))).user;
  }

  /** The proof is an e-mailed code, the current password, or none after a fresh sign-in. */
  async setPassword(password: string, proof: { code?: string; current?: string } = {}): Promise<User> {
    return (await this.keepUser(this.api<{ user: User }>('/v1/me/password', post({ password, ...proof }))))
      .user;
  }

  sendReauthCode(purpose: string): Promise<CodeSent> {
    return this.sendCode('/v1/me/reauth-code', { purpose });
  }

  confirmIdentity(proof: object): Promise<unknown> {
    return this.api('/v1/me/reauth/confirm', post(proof));
  }

  startGoogleReauth(): Promise<unknown> {
    return this.api('/v1/me/reauth/google/start', post());
  }

  /** Whether the user proved their identity a short while ago. */
  async reauthRecent(): Promise<boolean> {
    return recordOf(await this.api('/v1/me/reauth')).recent === true;
  }

  /** Sent with the calls that e-mail a code. */
  devHeaders(): Record<string, string> {
    const { devEchoKey } = this.opts;
    return devEchoKey ? { 'x-ostrel-dev-key': devEchoKey } : {};
  }

  // The account

  me(): Promise<Me> {
    return this.keepUser(this.api<Me>('/v1/me'));
  }

  deleteAccount(email: string, extra: object = {}): Promise<void> {
    return this.endAccount('/v1/me', del({ email: email.trim(), ...extra }));
  }

  sendDeleteCode(): Promise<CodeSent> {
    return this.sendCode('/v1/me/delete-code');
  }

  requestDataExport(): Promise<unknown> {
    return this.api('/v1/account/export', { ...post(), limitMs: THINKING_LIMIT_MS });
  }

  dataExport(): Promise<unknown> {
    return this.api('/v1/account/export');
  }

  /** The answer with the file, unread. */
  downloadDataExport(id: string): Promise<Response> {
    return this.raw('api', path`/v1/account/export/${id}/download`);
  }

  // Devices and push

  async devices({ includeRevoked = false } = {}): Promise<DeviceRow[]> {
    return readRows(await this.api(`/v1/devices${includeRevoked ? '?include=revoked' : ''}`), readDevice);
  }

  renameDevice(id: string, name: string): Promise<DeviceRow> {
    return this.api(path`/v1/devices/${id}`, patch({ name }));
  }

  revokeDevice(id: string): Promise<unknown> {
    return this.api(path`/v1/devices/${id}`, del());
  }

  /** Null where the server sends no browser notifications. */
  async vapidPublicKey(): Promise<string | null> {
    try {
      return (await this.signedOut<{ publicKey: string }>('/v1/push/vapid')).publicKey;
    } catch (error) {
      if (isRefusal(error, 404)) return null;
      throw error;
    }
  }

  async setPushToken(
    token: string,
    provider: string,
    { localEventReminders }: { localEventReminders?: boolean } = {},
  ): Promise<unknown> {
    if (!this.deviceId) throw new Error('Not signed in');
    const body = { token, provider, localEventReminders };
    return this.api(path`/v1/devices/${this.deviceId}/push-token`, post(body));
  }

  async clearPushToken(): Promise<void> {
    if (!this.deviceId) return;
    await this.api(path`/v1/devices/${this.deviceId}/push-token`, { ...del(), endsSignIn: true });
  }

  // Instance and settings

  instance(): Promise<Instance> {
    return this.api('/v1/instance');
  }

  wake(): Promise<Instance> {
    return this.waking('/v1/instance/wake', post());
  }

  sleep(force = false): Promise<Instance> {
    return this.waking('/v1/instance/sleep', post({ force }));
  }

  settings(): Promise<Settings> {
    return this.api('/v1/settings');
  }

  /** Gives the whole record after the change. */
  updateSettings(change: Partial<Settings>, signal?: AbortSignal): Promise<Settings> {
    return this.api('/v1/settings', { ...patch(change), signal });
  }

  /** Tells the server where the user is now; null when it knew. */
  async syncTimeZone(settings: Pick<Settings, 'timeZone'>): Promise<Settings | null> {
    const timeZone = deviceTimeZone();
    if (!timeZone || timeZone === settings.timeZone) return null;
    const changed = await this.updateSettings({ timeZone });
    this.refreshInstanceSettings().catch(() => {});
    return changed;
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
    return this.api('/v1/assist/text', { ...post({ kind, text }), signal, limitMs: THINKING_LIMIT_MS });
  }

  private async signIn(url: string, fields: object): Promise<AuthResponse> {
    await this.opts.ready?.();
    const sameSignIn = this.markSignIn();
    const device = await this.deviceInfo();
    const response = await this.signedOut<AuthResponse>(url, post({ ...fields, device }));
    await this.opts.beforeSignIn?.(response.user);
    if (!sameSignIn()) throw abortError('Another sign-in was faster.');
    await this.save(response);
    return response;
  }

  /** The call carries no token, and a 401 has nothing to renew. */
  private async signedOut<T>(url: string, options?: RequestOptions): Promise<T> {
    const limitMs = SIGNED_OUT_LIMIT_MS;
    return recordOf(await this.api(url, { limitMs, ...options, auth: false })) as T;
  }

  private async sendCode<T extends CodeSent>(url: string, fields: object = {}): Promise<T> {
    return recordOf(await this.api(url, { ...post(fields), headers: this.devHeaders() })) as T;
  }

  private async endAccount(url: string, options: RequestOptions): Promise<void> {
    const sameSignIn = this.markSignIn();
    await this.api(url, { ...options, limitMs: ENDING_LIMIT_MS, endsSignIn: true });
    if (sameSignIn()) await this.clear();
  }

  private async keepUser<T extends { user: User }>(call: Promise<T>): Promise<T> {
    const answer = await call;
    this.user = answer.user;
    return answer;
  }
}

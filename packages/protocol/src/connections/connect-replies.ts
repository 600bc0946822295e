// What the server answers while a service is being connected. It decides how that is done.

import type { CredentialField } from './catalog-entry';

export type ConnectStart =
  /** The service's own sign-in page. With `upgrade` it only adds to what is allowed. */
  | { kind: 'oauth'; url: string; flowId?: string; upgrade?: boolean }
  | {
      kind: 'telegram_bot';
      /** Whether Telegram makes the bot, or the person has one. */
      mode: 'managed' | 'own';
      flowId: string;
      link?: string;
      claimLink?: string;
      botFatherUrl?: string;
    }
  /** `expiresIn` is in seconds. */
  | { kind: 'device_code'; flowId: string; userCode: string; verificationUri: string; expiresIn: number }
  | { kind: 'paste_token'; flowId: string; authorizeUrl?: string }
  /** A credential request that waits for the values of a form. */
  | { kind: 'secret'; requestId: string; fields?: CredentialField[] }
  /** With "edge" the person's own instance does the linking. */
  | { kind: 'qr_link'; via?: string; message?: string }
  | { kind: 'extension'; browser: 'chrome' | 'safari'; installUrl: string; steps: string[] }
  | { kind: 'node_pair' }
  | { kind: 'shop_install' };

export type StartOf<Kind extends ConnectStart['kind']> = Extract<ConnectStart, { kind: Kind }>;

export interface ConnectPoll {
  state: 'connected' | 'connecting' | 'not_connected';
  account?: string | null;
  /** A code; "cancelled" when the person backed out. */
  error?: string;
}

/** How the person's messaging account is linked to their instance. */
export interface LinkStatus {
  status: 'waking' | 'starting' | 'qr' | 'password' | 'linking' | 'connected' | 'error';
  /** To be shown as a QR code. */
  qr?: string;
  /** Of the account's cloud password. */
  hint?: string;
  /** Why it failed, or what was wrong with the last password. */
  error?: string;
  account?: string | null;
}

/** A service that somebody would like to have. */
export interface ConnectorRequest {
  service: string;
}

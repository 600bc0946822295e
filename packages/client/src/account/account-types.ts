// The account service's records, as far as the app reads them. Each may hold more.

import type { InstanceStatus } from '@ruvo/protocol/account/instance';
import type { Settings } from '@ruvo/protocol/account/settings';
import type { CredentialField } from '@ruvo/protocol/connections/catalog-entry';
import type { PaymentsConfig } from '@ruvo/protocol/payments/payments-config';

export interface User {
  id: string;
  email: string;
  name?: string;
  /** Only false means that the address waits to be confirmed. */
  emailVerified?: boolean;
  hasPassword?: boolean;
}

/** The user's own cloud instance. */
export interface Instance {
  status: InstanceStatus;
  /** While it waits for a place. */
  queue?: { position?: number; etaSec?: number } | null;
  lastActiveAt?: string | number | null;
}

export interface Me {
  user: User;
  instance: Instance;
  settings: Settings;
}

/** What a server tells everybody. */
export interface PublicConfig {
  /** Such as "google": whether that sign-in is offered. */
  features?: Record<string, unknown>;
  payments?: PaymentsConfig | null;
  webUrl?: string;
}

/** The answer to a call that e-mails a code; a development server answers the code itself. */
export interface CodeSent {
  devCode?: string;
}

/** A device that is signed in to the account, or was. */
export interface DeviceRow {
  id: string;
  name: string;
  platform: string;
  os?: string | null;
  online?: boolean;
  current?: boolean;
  lastSeenAt?: string | null;
  revokedAt?: string | null;
  /** Belongs to the service itself, not to the user. */
  platformHeld?: boolean;
}

/** The assistant asks for a password or the like. */
export interface CredentialRequest {
  id: string;
  /** Absent or "pending" while it waits. */
  status?: string;
  /** A service by its name, or the site of a login. */
  service?: string;
  /** "site_login" for a login that only its site may get. */
  kind?: string;
  reason?: string;
  scope?: string;
  fields?: readonly CredentialField[];
  createdAt?: string;
  /** The site's address, where `service` only names it. */
  origin?: string;
}

/** What the payment processor needs to save a card. */
export interface CardSetup {
  customerId: string;
  /** Missing when the server can't issue one. */
  ephemeralKey?: string | null;
  clientSecret: string;
  setupIntentId: string;
}

/** An action of a paired computer that waits for the user. */
export interface NodeApproval {
  id: string;
  nodeId: string;
  nodeName: string;
  /** What the computer would do. */
  summary: string;
  /** Says more of it. */
  label?: string;
  /** The request's own, which a signature takes up. Software that can't check one sends none, or a short one. */
  nonce: string;
  /** Epoch milliseconds; unanswered by then, it is declined. */
  expiresAt: number;
}

/** What the phone signs to permit such an action. */
export interface NodeApprovalProof {
  ts: number;
  nonce: string;
  signer: string;
  sig: string;
}

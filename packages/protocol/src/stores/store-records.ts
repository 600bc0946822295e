// An online shop that the assistant helps to run, as the service tells of it. Times are ISO 8601 texts.

import { z } from 'zod';

/** Which changes ask the user first. */
export const ShopifyApprovalMode = z.enum(['all_mutations', 'storefront', 'full_auto']);
export type ShopifyApprovalMode = z.infer<typeof ShopifyApprovalMode>;

export const ShopifyRisk = z.enum(['normal', 'high']);
export type ShopifyRisk = z.infer<typeof ShopifyRisk>;

/** "ostrel" is the assistant itself. */
export const ShopifyClientKind = z.enum(['ostrel', 'claude_code', 'codex', 'user']);
export type ShopifyClientKind = z.infer<typeof ShopifyClientKind>;

export const AgentKind = z.enum(['claude_code', 'codex']);
export type AgentKind = z.infer<typeof AgentKind>;
export const AGENT_LABELS: Readonly<Record<AgentKind, string>> = {
  claude_code: 'Claude Code',
  codex: 'Codex',
};

export interface ShopifyStore {
  id: string;
  /** Its domain, as `normalizeShopDomain` writes it. */
  shop: string;
  name?: string | null;
  state: 'connected' | 'needs_attention' | 'disconnected';
  isDefault: boolean;
  /** "oauth" for the platform's own sign-in, anything else for a custom app's token. */
  installKind: string;
  plan?: string | null;
  currency?: string | null;
  /** Null while nobody knows. */
  scopes: string[] | null;
  missingScopes: string[];
  lastCheckAt?: string | null;
  lastCheckOk?: boolean | null;
  lastCheckError?: string | null;
  needsReconnect: boolean;
  approvalMode: ShopifyApprovalMode;
  /** With "full_auto": changes of high risk ask all the same. */
  confirmHighRisk: boolean;
}

export interface ShopifyClient {
  kind: ShopifyClientKind;
  label: string;
}

/** A change that waits for the user's OK. */
export interface ShopifyApproval {
  id: string;
  storeId: string;
  shop: string;
  /** Goes on from "Ruvo wants to". */
  title: string;
  reason?: string | null;
  details: string[];
  risk: ShopifyRisk;
  status: 'pending' | 'approved' | 'denied' | 'expired' | 'cancelled';
  expiresAt: string;
  decidedAt?: string | null;
  createdAt: string;
  client: ShopifyClient;
}

interface ChangeEntry {
  operation: 'create' | 'update' | 'delete' | 'other';
  type: string;
  label: string;
  restorable: boolean;
  note?: string | null;
}

/** A change in the store's history. */
export interface ShopifyChange {
  id: string;
  storeId: string;
  /** Larger ones are newer. */
  seq: number;
  title: string;
  status: 'completed' | 'restored' | 'pending' | 'rejected' | 'denied' | 'ambiguous';
  entries: ChangeEntry[];
  userErrors: { message: string }[];
  client: ShopifyClient;
  risk: ShopifyRisk;
  /** "approved" when the user was asked. */
  approval?: string | null;
  reason?: string | null;
  createdAt: string;
}

export interface ChangesPage {
  changes: ShopifyChange[];
  /** Asks for the next older page. */
  next: string | null;
}

interface RestoreStep {
  /** "conflict" for what has changed since. */
  action: string;
  operation: string;
  label: string;
  note?: string | null;
}

/** What a restore would do. */
export interface RestorePlan {
  dryRun: true;
  wouldRestore: number;
  conflicts: number;
  message?: string | null;
  changes?: { steps?: RestoreStep[] }[];
}

/** A coding tool of the user's own that works on a store. */
export interface CodingAgent {
  id: string;
  storeId: string;
  shop?: string;
  kind: AgentKind;
  label: string;
  tokenPrefix: string;
  connected: boolean;
  lastSeenAt?: string | null;
  lastToolName?: string | null;
  revokedAt?: string | null;
  createdAt: string;
}

export interface AgentCommands {
  url: string;
  env: string;
  claude_code: string;
  codex: string;
}

/** The only answer that ever carries the token. */
export interface AgentCreated {
  agent: CodingAgent;
  token: string;
  commands: AgentCommands;
}

export interface CodingTask {
  id: string;
  storeId: string;
  title: string;
  status: 'queued' | 'claimed' | 'done' | 'failed' | 'cancelled';
  /** The newest comes last. */
  progress: { text: string }[];
  claimedBy?: { label: string } | null;
  preferredKind?: AgentKind | null;
  error?: string | null;
  result?: string | null;
  createdAt: string;
}

export interface ShopifyConfig {
  /** Only false says that stores can't be connected through the platform's own pages. */
  oauthConfigured?: boolean;
}

export const ShopifyStorePatch = z.strictObject({
  approvalMode: ShopifyApprovalMode.optional(),
  confirmHighRisk: z.boolean().optional(),
  isDefault: z.literal(true).optional(),
});
export type ShopifyStorePatch = z.infer<typeof ShopifyStorePatch>;

export const CodingTaskCreate = z.strictObject({
  title: z.string().trim().min(3).max(200),
  brief: z.string().trim().min(10).max(12_000),
  preferredKind: AgentKind.optional(),
});

export const AgentCreate = z.strictObject({ kind: AgentKind, label: z.string().trim().min(1).max(60) });
export type AgentCreate = z.infer<typeof AgentCreate>;

// What the organization's service tells of a company, its AI teammates and its knowledge. Times are ISO 8601 texts, and money
// comes in the currency's minor units.

import type { OrgKind, Role } from './roles';
import type { AgentStage, TaskStatus } from './teammates';

export interface OrgMembership {
  org: { name: string; kind: OrgKind };
  membership: { role: Role };
  permissions: string[];
}

/** Each from 0 to 3. */
export interface WorkRisk {
  score: number;
  reversibility?: number;
  money?: number;
  reach?: number;
  sensitivity?: number;
  blast?: number;
}

/** What a teammate or the assistant asks a member to allow. */
export interface WorkApproval {
  id: string;
  tool: string;
  status: 'pending' | 'approved' | 'denied' | 'expired';
  risk: WorkRisk;
  /** The run has read something from outside the company. */
  tainted?: boolean;
  taintReasons?: string[];
  reason?: string;
  argsPreview?: Record<string, unknown>;
  expiresAt: string;
  createdAt: string;
  /** "agent" for a teammate. */
  requesterKind?: string;
  requesterName?: string;
  onBehalfOf?: string | null;
  onBehalfOfName?: string | null;
  amountMinor?: number | null;
  currency?: string | null;
  /** Approving needs a proof. */
  requiresPasskey?: boolean;
}

export interface OrgInvite {
  id: string;
  orgName: string;
  inviterName?: string;
  role: Role;
  expiresAt: string;
}

export interface WorkAgent {
  id: string;
  name: string;
  stage: AgentStage;
  summary?: string;
  job?: string;
  ownerId?: string;
  ownerName?: string;
  spaceIds: string[];
  /** Its spaces were taken away: it reads none. */
  spacesNone?: boolean;
  /** 0 for none. */
  budgetCentsMonth?: number;
  spentCentsMonth?: number;
}

export interface AgentTask {
  id: string;
  title: string;
  status: TaskStatus;
  /** What a teammate would do that only proposes. */
  proposal?: {
    summary?: string;
    tool?: string;
    action?: string;
    args?: Record<string, unknown>;
  } | null;
  /** Null while the proposal is undecided. */
  accepted?: boolean | null;
  createdAt: string;
  startedAt?: string | null;
  finishedAt?: string | null;
  costCents?: number;
}

export interface AgentScorecard {
  /** From 0 to 1. */
  acceptRate: number | null;
}

export interface AgentDelegation {
  id: string;
  agentId: string;
  grantorId: string;
  tools: string[];
  expiresAt: string;
  revokedAt: string | null;
}

export interface Space {
  id: string;
  name: string;
  kind: string;
  /** Empty for a space that the member sees without belonging to it. */
  role?: string | null;
}

/** A passage that was found. A document may have several. */
export interface KnowledgeHit {
  documentId: string;
  chunkId: number;
  title: string;
  /** Where the document stands in its own app. */
  url?: string | null;
  snippet: string;
  space?: string;
  owner?: string;
  updatedAt?: string;
}

export interface Citation {
  /** The number in the answer's marks, from 1. Several may name one document. */
  n: number;
  documentId: string;
  title: string;
  url?: string | null;
  space?: string;
  owner?: string;
  updatedAt?: string;
  classification?: string;
}

/** A document that would help, and that the reader may not open. */
export interface RestrictedHint {
  documentId: string;
  ownerName?: string;
}

export interface KnowledgeAnswer {
  answer_md: string;
  /** From 0 to 1. */
  confidence: number;
  citations: Citation[];
  /** Somebody has confirmed this answer. */
  verifiedAnswerId?: string | null;
  /** Nobody has written it down yet, and the service has noted so. */
  gapId?: string | null;
  restrictedHints: RestrictedHint[];
}

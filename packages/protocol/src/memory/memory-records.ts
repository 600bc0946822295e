// What the assistant remembers about its user: a tree of topics, each known by its path, such as "people/dana".

export type Sensitivity = 'normal' | 'personal' | 'sensitive';

/** Has no id: it is known by its topic and its exact text. */
export interface MemoryFact {
  /** As it was learned, in the first or third person. */
  text: string;
  date?: string;
  /** "user", "import", or the id of the chat in which it was learned. */
  source?: string;
  sensitivity?: Sensitivity;
  /** "short" is kept for a while only. */
  tier?: string;
  /** The last day on which it holds. */
  until?: string;
  expired?: boolean;
}

/** What can be changed beside its text. */
export type FactMeta = { sensitivity: Sensitivity } | { keep: boolean };

export interface MemoryNode {
  path: string;
  name: string;
  summary?: string;
  /** The facts in it and in everything under it. */
  count: number;
  children: MemoryNode[];
  /** Only where the topic itself was asked for. */
  facts?: MemoryFact[];
}

/** A reset can be undone once. */
export interface ResetUndo {
  id: string;
  at: string | number;
  expires: string | number;
}

export interface MemoryOverview {
  tree: MemoryNode[];
  facts: number;
  undo?: ResetUndo | null;
  archived?: number;
}

/** A fact that left memory by itself. */
export interface ArchivedFact {
  id?: string;
  text: string;
  path?: string;
  date?: string;
  why?: string;
  replaced_by?: string;
}

export interface MemoryHit {
  path: string;
  text: string;
  archived?: boolean;
}

export type ResetScope = 'memory' | 'memory+skills';

export type ExportFormat = 'md' | 'json';

export interface ImportResult {
  facts: number;
  skills: number;
}

export type ProposalKind = 'merge' | 'resolve' | 'update' | 'remove';

export interface ReviewProposal {
  id: string;
  kind: ProposalKind;
  /** "pending" waits for the user; "failed" was approved too late, after its facts had changed. */
  status: string;
  /** "rules" for what can't be wrong. */
  source?: string;
  /** "duplicate", "conflict", or a sentence. */
  reason?: string;
  facts: { text: string; date?: string }[];
  /** The wording that results. */
  text?: string;
}

export interface MemoryReviewStatus {
  due: boolean;
  pending: number;
  running: boolean;
  facts?: number;
  last_run?: string | number;
  next_due?: string | number;
  review: { id: string; proposals: ReviewProposal[] } | null;
}

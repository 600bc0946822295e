// How the assistant knows to do things: written instructions, some with code that it wrote for itself.

export interface SkillTool {
  review: {
    /** "approved", "pending", "changed" or "rejected". */
    verdict: string;
    /** In epoch seconds. */
    at?: number;
    reasons?: string[];
  };
  version?: string | number;
  permissions: string[];
  code: string;
}

export interface SkillNode {
  kind: 'branch' | 'leaf';
  path: string;
  name: string;
  description?: string;
  children?: SkillNode[];
  /** Learned with the user, who may change it. */
  learned?: boolean;
  /** Changed by the assistant. */
  edited?: boolean;
  /** The assistant may not change it. */
  locked?: boolean;
}

export interface SkillLeaf extends SkillNode {
  /** Markdown. */
  body: string;
  tools?: string[];
  tool?: SkillTool;
}

export interface SkillsOverview {
  tree: SkillNode[];
  /** How many were learned with the user. */
  learned: number;
}

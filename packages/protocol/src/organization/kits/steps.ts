import type { NodeType } from '../workflow-graph';

export interface StepInput {
  id: string;
  type: NodeType;
  config?: Record<string, unknown>;
  next?: string[];
}

/** A step of a kit's workflow, and those that follow it. */
export const step = (
  id: string,
  type: NodeType,
  config: Record<string, unknown> = {},
  ...next: string[]
): StepInput => ({ id, type, config, next });

import { z } from 'zod';

/** The coding tools that a user can connect. */
export const CodingTool = z.enum(['claude_code', 'codex']);
export type CodingTool = z.infer<typeof CodingTool>;

/** What writes the code: a connected tool, or the assistant itself. */
type CodingEngine = CodingTool | 'ostrel';

export interface CodingEngineInput {
  /** Whether each tool is connected. */
  claudeCode: boolean;
  codex: boolean;
  /** Engines that don't work now. */
  broken?: readonly string[];
  /** Asked for explicitly. */
  override?: CodingEngine | null;
  /** The user's default. */
  saved?: CodingTool | null;
}

interface CodingEngineChoice {
  engine: CodingEngine;
  /** Whether the user should be asked to pick a default. */
  needsChoice: boolean;
  /** The wanted engine, when it can't be used now. */
  fallbackFrom?: CodingTool;
}

export function chooseCodingEngine(input: CodingEngineInput): CodingEngineChoice {
  const { claudeCode, codex, broken = [], override, saved } = input;
  const connected = { claude_code: claudeCode, codex };
  const usable = (tool: CodingTool) => connected[tool] && !broken.includes(tool);

  if (override && (override === 'ostrel' || usable(override)))
    return { engine: override, needsChoice: false };

  if (claudeCode && codex && !saved) {
    return { engine: CodingTool.options.find(usable) ?? 'ostrel', needsChoice: true };
  }

  const wanted = claudeCode && codex ? saved : CodingTool.options.find((tool) => connected[tool]);
  if (!wanted) return { engine: 'ostrel', needsChoice: false };
  if (usable(wanted)) return { engine: wanted, needsChoice: false };
  const other = wanted === 'codex' ? 'claude_code' : 'codex';
  return { engine: usable(other) ? other : 'ostrel', needsChoice: false, fallbackFrom: wanted };
}

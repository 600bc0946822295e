import type { SwarmStep } from './records';

/** Whichever of these the description of a tool reads, it finds the detail there. */
const STEP_ARG_KEYS = [
  'command',
  'query',
  'url',
  'action',
  'path',
  'goal',
  'text',
  'to',
  'question',
  'name',
] as const;

const TOOL_STEP = /^([a-z][a-z0-9_]*(?:\.[a-z0-9_]+)*):\s+([\s\S]+)$/;

/** A step that a run tells in words: "web_search: trains", or plain ones. */
export function parseRunStep(text: string, at: number): SwarmStep {
  const [, name, detail] = TOOL_STEP.exec(text.trim()) ?? [];
  if (!name || !detail) return { name: text, args: null, preview: text, at };
  const preview = detail.trim();
  return { name, args: Object.fromEntries(STEP_ARG_KEYS.map((key) => [key, preview])), preview, at };
}

import type { ToolStep } from '@ruvo/client/transcript/turns';
import { printed, recordOf } from '@ruvo/protocol/values/json-record';

export interface PlanEntry {
  id: string;
  text: string;
  status: 'pending' | 'in_progress' | 'completed' | 'cancelled';
}

/** Whether the call writes the assistant's plan, which has a card of its own. */
export const isPlanCall = ({ name, args }: ToolStep) =>
  name === 'todo' || name === 'todo_list' || Array.isArray(args?.todos);

/** The plan as the turn's steps leave it. */
export function planOf(steps: ToolStep[]): PlanEntry[] {
  let plan: PlanEntry[] = [];
  for (const step of steps) {
    if (!isPlanCall(step)) continue;
    const todos = step.args?.todos ?? recordOf(step.result?.json).todos;
    if (!Array.isArray(todos)) continue;
    const entries = todos.map(readEntry);
    plan = step.args?.merge === true ? merge(plan, entries) : entries.filter(({ text }) => text);
  }
  return plan;
}

function readEntry(entry: unknown, position: number): PlanEntry {
  const { id, content, text, status } = recordOf(entry);
  return {
    id: printed(id) || String(position),
    text: printed(content) || printed(text),
    status: status === 'completed' || status === 'in_progress' || status === 'cancelled' ? status : 'pending',
  };
}

/** A known entry changes in its place; a new one comes last. */
function merge(plan: PlanEntry[], changes: PlanEntry[]): PlanEntry[] {
  const merged = [...plan];
  for (const change of changes) {
    const at = merged.findIndex(({ id }) => id === change.id);
    const known = merged[at];
    if (known) merged[at] = { ...change, text: change.text || known.text };
    else if (change.text) merged.push(change);
  }
  return merged;
}

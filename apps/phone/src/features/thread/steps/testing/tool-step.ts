import type { ToolStep } from '@ruvo/client/transcript/turns';

const BEGAN = Date.UTC(2026, 4, 12, 9, 30);
let made = 0;

/** A step that went well, unless `more` says otherwise. */
export function toolStep(name: string, args: ToolStep['args'], more: Partial<ToolStep> = {}): ToolStep {
  made += 1;
  return {
    id: `step-${made}`,
    name,
    args,
    preview: null,
    status: 'done',
    startedAt: BEGAN,
    endedAt: more.status === 'running' ? null : BEGAN + 400 + 700 * (made % 7),
    textOffset: 0,
    ...more,
  };
}

/** What a step returned. */
export const returned = (json: Record<string, unknown>): Partial<ToolStep> => ({ result: { json } });

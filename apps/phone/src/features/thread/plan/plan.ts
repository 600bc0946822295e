import type { ToolStep } from '@ruvo/client/transcript/turns';

export interface PlanEntry {
  id: string;
  text: string;
  status: 'pending' | 'in_progress' | 'completed' | 'cancelled';
}

export const planOf = (_steps: ToolStep[]): PlanEntry[] => [];

import type { ToolStep } from '@ruvo/client/transcript/turns';
import { ToolGroup } from '#/features/thread/steps/ToolGroup';

interface StepPillsProps {
  steps: ToolStep[];
  onOpenBrowser?: (stepId: string) => void;
}

/** Steps by themselves, without an answer around them. */
export const StepPills = ({ steps, onOpenBrowser }: StepPillsProps) =>
  steps.length > 0 ? <ToolGroup calls={steps} onOpenBrowser={onOpenBrowser} /> : null;

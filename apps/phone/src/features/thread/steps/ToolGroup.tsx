import type { ToolStep } from '@ruvo/client/transcript/turns';
import { memo } from 'react';

export interface ToolGroupProps {
  calls: ToolStep[];
  /** Shows the assistant's browser as it was at this step. */
  onOpenBrowser?: (stepId: string) => void;
  /** The turn goes on. */
  live?: boolean;
  /** Nothing more will join this group. As when the turn has ended, when left out. */
  settled?: boolean;
  /** What became of a step's approval, by the step's id. */
  answered?: ReadonlyMap<string, string>;
}

export const ToolGroup = memo((_props: ToolGroupProps) => null);

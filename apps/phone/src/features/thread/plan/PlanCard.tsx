import { memo } from 'react';
import type { PlanEntry } from './plan';

interface PlanCardProps {
  items: PlanEntry[];
  /** The turn goes on. */
  live: boolean;
}

export const PlanCard = memo((_props: PlanCardProps) => null);

// What turns show of features that come later. Each shows nothing until its feature puts its own in its place, which it
// does before the first chat is drawn: so the hook among them can be called like any other.

import type { AskedPayments } from '@ruvo/client/payments/place-payments';
import type { ToolStep, Turn } from '@ruvo/client/transcript/turns';
import type { UiAction } from '@ruvo/protocol/live-cards/ui-action';
import type { ComponentType, ReactElement } from 'react';

interface CallsProps {
  calls: ToolStep[];
  /** Nothing more will join them. */
  settled: boolean;
  /** Draws the rows of calls that brought no card. */
  group: (calls: ToolStep[], settled: boolean) => ReactElement;
}

interface TurnSlots {
  /** Stands for the steps of one part of an answer: live cards and services to connect come between their rows. */
  Calls: ComponentType<CallsProps>;
  /** Stands for a message that a press on a live card has sent. */
  ActionChip: ComponentType<{ press: UiAction }>;
  /** The payments that these calls asked for. */
  Payments: ComponentType<{ payments: AskedPayments; calls: ToolStep[] }>;
  /** The steps that have rows of their own: not those for which a helper team's card stands. */
  useOwnSteps: (turn: Turn) => ToolStep[];
  HelperTeams: ComponentType<{ turn: Turn }>;
}

const Nothing = () => null;

export const turnSlots: TurnSlots = {
  Calls: ({ calls, settled, group }) => group(calls, settled),
  ActionChip: Nothing,
  Payments: Nothing,
  useOwnSteps: ({ steps }) => steps,
  HelperTeams: Nothing,
};

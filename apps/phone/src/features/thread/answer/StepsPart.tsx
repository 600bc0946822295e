import type { ToolStep } from '@ruvo/client/transcript/turns';
import { memo } from 'react';
import { shallow } from 'zustand/shallow';
import { ToolGroup, type ToolGroupProps } from '#/features/thread/steps/ToolGroup';
import { turnSlots } from './turn-slots';

interface StepsPartProps extends ToolGroupProps {
  calls: ToolStep[];
  settled: boolean;
}

/** The steps between two texts of an answer. The text grows with every frame, and these are drawn again only for their own news. */
export const StepsPart = memo(
  ({ calls, settled, ...group }: StepsPartProps) => (
    <turnSlots.Calls
      calls={calls}
      settled={settled}
      group={(some, areSettled) => (
        <ToolGroup key={some[0]?.id} {...group} calls={some} settled={areSettled} />
      )}
    />
  ),
  ({ calls: before, ...propsBefore }, { calls, ...props }) =>
    shallow(before, calls) && shallow(propsBefore, props),
);

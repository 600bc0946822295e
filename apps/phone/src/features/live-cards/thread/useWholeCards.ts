import { withWhole } from '@ruvo/client/transcript/tool-outcomes';
import type { ToolStep, Turn } from '@ruvo/client/transcript/turns';
import { isUiCall } from '@ruvo/protocol/live-cards/fold-cards';
import { useMemo } from 'react';
import { knownOutput, useOutputs } from '#/features/thread/steps/whole-results';

const isCut = ({ name, result }: ToolStep) => isUiCall(name) && result?.partial !== undefined;

/** The turns with all of what their cards are drawn from. A card whose result was cut has no id by which to answer it. */
export function useWholeCards(turns: readonly Turn[]): readonly Turn[] {
  const { missing } = useOutputs(turns.flatMap(({ steps }) => steps.filter(isCut)));
  // While a turn is the same object, so are its cards.
  // biome-ignore lint/correctness/useExhaustiveDependencies: what is no longer missing has come
  const whole = useMemo(() => new WeakMap<Turn, Turn>(), [missing]);
  return useMemo(
    () =>
      turns.map((turn) => {
        if (!turn.steps.some(isCut)) return turn;
        const next = whole.get(turn) ?? { ...turn, steps: withWhole(turn.steps, knownOutput) };
        whole.set(turn, next);
        return next;
      }),
    [turns, whole],
  );
}

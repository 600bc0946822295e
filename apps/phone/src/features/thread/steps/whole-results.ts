// The history cuts long results. What somebody looks at is fetched whole.

import { INTEGRATION_TOOLS } from '@ruvo/client/results/card-kind';
import { isTimeTool } from '@ruvo/client/time/time-cards';
import { withWhole } from '@ruvo/client/transcript/tool-outcomes';
import type { PartialOutput, ToolResult } from '@ruvo/client/transcript/tool-results';
import type { ToolStep } from '@ruvo/client/transcript/turns';
import { useMemo } from 'react';
import { Lookups } from '#/features/files/cache/lookups';
import { useLookup } from '#/features/files/cache/useLookup';
import { ostrel } from '#/state/connection/ostrel';

const outputs = new Lookups<ToolResult>();

export const forgetOutputs = () => outputs.clear();

const keyOf = ({ sessionId, messageId }: PartialOutput) => JSON.stringify([sessionId, messageId]);

export const knownOutput = (part: PartialOutput) => outputs.known(keyOf(part));

/** Fetches the whole results of these steps. `missing` changes when one has come. */
export function useOutputs(steps: ToolStep[]) {
  const parts = new Map<string, PartialOutput>();
  for (const { result } of steps) {
    if (result?.partial && !knownOutput(result.partial)) parts.set(keyOf(result.partial), result.partial);
  }
  const missing = [...parts.keys()].join();
  const fetchAll = async () => {
    const fetched = Array.from(parts, ([key, part]) => outputs.get(key, () => ostrel.toolOutput(part)));
    // One that can't be had holds back none of the others.
    await Promise.allSettled(fetched);
    return Promise.all(fetched);
  };
  const { failure, retry } = useLookup(missing, () => undefined, fetchAll);
  return { missing, failure, retry };
}

/** What such a step has brought is shown without being opened. */
const bringsCard = ({ name, status }: ToolStep) =>
  status === 'done' && (INTEGRATION_TOOLS.has(name) || isTimeTool(name));

/** The steps, with whole results where they show one. */
export function useWholeResults(steps: ToolStep[], isOpened: (step: ToolStep) => boolean) {
  const shown = steps.filter((step) => isOpened(step) || bringsCard(step));
  const { failure, retry } = useOutputs(shown);
  // One may come after its step was closed again, when nobody waits for it any more.
  const known = steps.filter(({ result }) => result?.partial && knownOutput(result.partial)).length;
  // biome-ignore lint/correctness/useExhaustiveDependencies: it tells that another one has come
  const whole = useMemo(() => withWhole(steps, knownOutput), [steps, known]);
  return { steps: whole, failure, retry };
}

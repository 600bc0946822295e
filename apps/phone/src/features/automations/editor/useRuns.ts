/*
 * Loads the latest runs of one automation and lets a live one be stopped. Loading and stopping
 * share `load`, so the check after a stop reads the same rows as the list.
 */
import { readRows } from '@ruvo/client/calls/read-rows';
import { type Automation, type AutomationRun, isLiveRun } from '@ruvo/protocol/time/automations';
import { isText, recordOf } from '@ruvo/protocol/values/json-record';
import { useState } from 'react';
import { toast } from '#/design/overlays/toast';
import { makeSure } from '#/features/shared/make-sure';
import { useRecord } from '#/features/shared/useRecord';
import { tellFailure } from '#/features/time/tell-failure';
import { ostrel } from '#/state/connection/ostrel';

const SHOWN = 30;

/**
 * A row without a text `id` gives null; other fields aren't checked.
 */
const parseRun = (value: unknown) => (isText(recordOf(value).id) ? (value as AutomationRun) : null);

/** The last runs of an automation: loaded anew whenever one begins or ends. */
export function useRuns({ id, lastRunAt, runCount, lastStatus }: Automation) {
  // The id of the run being stopped.
  const [stopping, setStopping] = useState<string | null>(null);
  const load = async () => readRows(await ostrel.time.automationRuns(id, SHOWN), parseRun);
  // One string compares by value, so `useRecord` sees a change when any of the three differs.
  const news = [lastRunAt, runCount, lastStatus].join();
  const { data: runs, error, reload } = useRecord(load, { news });

  async function stop(run: AutomationRun) {
    setStopping(run.id);
    const send = () => ostrel.time.cancelAutomationRun(id, run.id);
    // Finds the run only once it is no longer live.
    const look = async () => (await load()).find((one) => one.id === run.id && !isLiveRun(one.status));
    const stopped = await makeSure(send, look, { again: true }).catch(tellFailure);
    if (stopped?.status === 'cancelled') toast('Run stopped', 'stop-circle-outline');
    else if (stopped) toast('This run already finished', 'information-circle-outline');
    // The mark stays until the list has been loaded anew.
    await reload();
    setStopping(null);
  }

  return { runs, failure: error ?? undefined, retry: () => void reload(), stopping, stop };
}

/*
 * Turns unknown values into planned runs and hands at most 250 of them to the cache; the records
 * load nothing by themselves.
 */
import type { AutomationOccurrence } from '@ruvo/protocol/time/automations';
import { isText, recordOf, textOf } from '@ruvo/protocol/values/json-record';
import { createRecords } from '#/state/records/create-records';

export interface PlannedRun extends AutomationOccurrence {
  id: string;
}

const KEPT_MAX = 250;

/** When automations will run, as the calendar shows it. They come with the events. */
export const plannedRuns = createRecords<PlannedRun>({
  name: 'planned-runs',
  parse(value) {
    const { automationId, at, name } = recordOf(value);
    if (!isText(automationId) || !isText(at)) return null;
    // One automation can have many runs, so its id and the time together tell them apart.
    return { id: `${automationId} ${at}`, automationId, at, name: textOf(name) };
  },
  load: async () => {},
  loadOne: async () => {},
  cached: (runs) => runs.slice(0, KEPT_MAX),
});

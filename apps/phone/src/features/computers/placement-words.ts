// Where the assistant runs, and why there and not elsewhere.

import { RUNNER_WHY_TEXT, type RunnerPlacement, runnerWhy } from '@ruvo/client/computers/runner-placement';
import { tr } from '#/i18n/lookup';

const RUNS_THERE = 'it is already running there';

export const PLACEMENT_REASON_TEXT: ReadonlyMap<string, string> = new Map([
  ['best', 'the best of your computers that is on'],
  ['keep', RUNS_THERE],
  ['hysteresis', RUNS_THERE],
  ['legacy_holder', RUNS_THERE],
  ['busy', 'a task is running there; it moves when that ends'],
  ['preferred', 'you prefer this computer'],
  ['on_ac', 'it is plugged in'],
  ['holder_ineligible', 'the last computer can no longer run it'],
  ['no_eligible', 'none of your computers can run it right now'],
  ['handoff', 'moving to a better computer'],
]);

export const placementReason = ({ handoff, reason }: RunnerPlacement) =>
  tr(PLACEMENT_REASON_TEXT.get(handoff ? 'handoff' : (reason ?? '')) ?? 'chosen automatically');

/** The name of the place. */
export function placementName({ primary }: RunnerPlacement): string {
  return primary?.kind === 'cloud' ? tr('Cloud') : primary?.name || tr('a computer');
}

/** Why the assistant runs in the cloud and not on this computer, which is on. Null when there is nothing to say. */
export function runnerWhyText(
  placement: RunnerPlacement | null,
  deviceId: string,
  online: boolean,
): string | null {
  if (!online || placement?.primary?.kind !== 'cloud') return null;
  const device = placement.devices?.find(({ id }) => id === deviceId);
  const why = device?.role === 'ineligible' ? runnerWhy(device.reason) : null;
  return why && tr(RUNNER_WHY_TEXT[why]);
}

/** Says why it has to be the cloud, by how many computers the user has and how many of them are on. */
export function runsOnEmptyText(computers: number, online: number): string | null {
  if (computers === 0) return tr('Ruvo runs in the cloud. Connect a computer to run it there.');
  return online === 0 ? tr('Ruvo runs in the cloud while your computers are offline.') : null;
}

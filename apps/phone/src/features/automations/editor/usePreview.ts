import type { Trigger } from '@ruvo/protocol/time/triggers';
import { useEffect, useMemo, useState } from 'react';
import { runsHere } from '#/features/time/runs-here';
import { clock } from '#/platform/clock';
import { accountSignal } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';

const WAIT_MS = 500;
const COUNT = 5;

interface Preview {
  times: number[];
  /** What would have set it off, where no clock does. */
  matches: string[];
}

interface Checked extends Preview {
  key: string;
}

/** When a trigger would fire: at once as far as the phone can tell, and soon by the server. */
export function usePreview(id: string, trigger: Trigger | null): Preview {
  const [checked, setChecked] = useState<Checked | null>(null);
  const key = JSON.stringify(trigger);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the key says all of the trigger.
  const local = useMemo(() => (trigger ? runsHere(trigger, clock.now(), COUNT) : []), [key]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: the key says all of the trigger.
  useEffect(() => {
    if (!trigger) return;
    const account = accountSignal();
    return clock.after(WAIT_MS, async () => {
      const answer = await ostrel.time.testAutomation(id, trigger).catch(() => null);
      if (account.aborted || !answer?.ok) return;
      const { nextRuns = [], matches = [] } = answer;
      setChecked({ key, times: nextRuns.map(Date.parse), matches: matches.map(({ text }) => text) });
    });
  }, [id, key]);

  const isCurrent = checked?.key === key;
  return {
    times: isCurrent && checked.times.length > 0 ? checked.times.slice(0, COUNT) : local,
    matches: isCurrent ? checked.matches.slice(0, 3) : [],
  };
}

import type { Automation, AutomationRun } from '@ruvo/protocol/time/automations';
import { useEffect, useState } from 'react';
import { toast } from '#/design/overlays/toast';
import { errorText } from '#/features/time/error-text';
import { accountSignal } from '#/state/account/account-signal';
import { answered } from '#/state/connection/answered';
import { ostrel } from '#/state/connection/ostrel';

const SHOWN = 30;

/** The last runs of an automation: loaded anew whenever one begins or ends. */
export function useRuns({ id, lastRunAt, runCount, lastStatus }: Automation) {
  const [runs, setRuns] = useState<AutomationRun[] | null>(null);
  const [failure, setFailure] = useState<string>();
  const [tries, setTries] = useState(0);
  const [stopping, setStopping] = useState<string | null>(null);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each of these is a reason to ask.
  useEffect(() => {
    let isLate = false;
    answered(() => ostrel.time.automationRuns(id, SHOWN)).then(
      (loaded) => {
        if (isLate) return;
        setRuns(loaded);
        setFailure(undefined);
      },
      (error: unknown) => {
        if (!isLate) setFailure(errorText(error));
      },
    );
    return () => {
      isLate = true;
    };
  }, [id, lastRunAt, runCount, lastStatus, tries]);

  async function stop(run: AutomationRun) {
    const account = accountSignal();
    setStopping(run.id);
    try {
      const stopped = await answered(() => ostrel.time.cancelAutomationRun(id, run.id));
      if (account.aborted) return;
      setRuns((runs) => runs?.map((one) => (one.id === run.id ? stopped : one)) ?? null);
      if (stopped.status === 'cancelled') toast('Run stopped', 'stop-circle-outline');
      else toast('This run already finished', 'information-circle-outline');
    } catch (error) {
      if (!account.aborted) toast(errorText(error), 'alert-circle');
    } finally {
      setStopping(null);
    }
  }

  return { runs, failure, retry: () => setTries((tries) => tries + 1), stopping, stop };
}

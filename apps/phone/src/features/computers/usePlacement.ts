import type { Computer } from '@ruvo/client/computers/computer';
import type { RunnerPlacement } from '@ruvo/client/computers/runner-placement';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { ostrel } from '#/state/connection/ostrel';

/** Where the assistant runs, null while nobody knows. It is asked again whenever a computer comes or goes. */
export function usePlacement(computers: Computer[] | null): [RunnerPlacement | null, () => Promise<void>] {
  const [placement, setPlacement] = useState<RunnerPlacement | null>(null);
  const latest = useRef(0);

  async function load() {
    const request = ++latest.current;
    const answer = await ostrel.runnerPlacement().catch(() => null);
    if (request === latest.current) setPlacement(answer);
  }

  const reload = useEffectEvent(() => void load());
  const online = (computers ?? []).flatMap(({ id, online }) => (online ? id : [])).join(' ');
  // biome-ignore lint/correctness/useExhaustiveDependencies: it may run elsewhere now.
  useEffect(() => {
    reload();
    return () => {
      latest.current += 1;
    };
  }, [online]);
  return [placement, load];
}

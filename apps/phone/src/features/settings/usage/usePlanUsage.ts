import { useEffect, useEffectEvent, useState } from 'react';
import { clock } from '#/platform/clock';
import { useStore } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { type PlanUsage, readPlanUsage } from './allowance';

/** By then the server has begun the new day. */
const AFTER_RESET_MS = 2000;

/** The last answer, with the id of whom it is about. */
let known: { userId: string; usage: PlanUsage } | undefined;

/** Today's allowance: undefined while it loads, null when it didn't. */
export function usePlanUsage() {
  const userId = useStore((state) => state.user?.id ?? '');
  const [, redraw] = useState({});
  const [hasFailed, setFailed] = useState(false);
  const usage = known?.userId === userId ? known.usage : undefined;

  async function load() {
    const latest = await ostrel.planUsage().then(readPlanUsage, () => null);
    setFailed(!latest);
    if (latest) known = { userId, usage: latest };
    redraw({});
  }
  const reload = useEffectEvent(load);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each account has its own.
  useEffect(() => void reload(), [userId]);
  const resetsAt = Date.parse(usage?.resetsAt ?? '');
  useEffect(() => {
    if (Number.isNaN(resetsAt)) return;
    return clock.after(Math.max(0, resetsAt - ostrel.serverTime.now()) + AFTER_RESET_MS, () => void reload());
  }, [resetsAt]);
  return { usage: usage ?? (hasFailed ? null : undefined), reload: load };
}

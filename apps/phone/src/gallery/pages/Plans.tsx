/*
 * Shows a plan that can be stepped through while it is live, and three plans that are over:
 * finished, partly dropped and wholly dropped. The entries are derived from one list of tasks and
 * the number that are done.
 */
import { useState } from 'react';
import { Button } from '#/design/buttons/Button';
import { verbatim } from '#/design/text/verbatim';
import { PlanCard } from '#/features/thread/plan/PlanCard';
import type { PlanEntry } from '#/features/thread/plan/plan';
import { Specimen } from '#/gallery/Specimen';

const TASKS = [
  'Find out when the trains leave',
  'Compare the price of a lower berth with that of a seat, for both of you and the two cats',
  'Book the cheaper one',
  'Put it into the calendar',
];

/** The plan after some of it is done. */
const after = (done: number): PlanEntry[] =>
  TASKS.map((text, n) => ({
    id: String(n),
    text,
    status: n < done ? 'completed' : n === done ? 'in_progress' : 'pending',
  }));

/**
 * The ids and texts stay those of the tasks. That lets the mixed plan take entries 0 to 2 from
 * after(2) and entry 3 from here without a duplicate id.
 */
const DROPPED: PlanEntry[] = after(1).map((entry) => ({ ...entry, status: 'cancelled' }));

export function Plans() {
  // Counts from 0 to 4 and then starts over, since the remainder is taken by five. At 1 the first
  // task is completed, the second in progress and the others pending; at 4 all are completed.
  const [done, setDone] = useState(1);
  return (
    <>
      <Specimen title="At work" bare>
        <PlanCard live items={after(done)} />
        <Button
          kind="secondary"
          size="sm"
          title={verbatim('Next')}
          onPress={() => setDone((done + 1) % (TASKS.length + 1))}
        />
      </Specimen>
      <Specimen title="Over" bare>
        <PlanCard live={false} items={after(4)} />
        <PlanCard live={false} items={[...after(2).slice(0, 3), ...DROPPED.slice(3)]} />
        <PlanCard live={false} items={DROPPED} />
      </Specimen>
    </>
  );
}

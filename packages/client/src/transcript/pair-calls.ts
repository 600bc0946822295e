interface Call {
  /** Of its step. */
  id?: string;
  callId?: string;
  name: string;
}

/**
 * For each call its partner among the others: the same step, or the one with the same call id. Where one of the two has no
 * call id, it is the next one of the same tool that is still free. No call becomes the partner of two.
 */
export function pairCalls<T extends Call>(calls: Call[], others: T[]): (T | undefined)[] {
  const taken = new Set<T>();
  const takeNext = (queue: T[] | undefined): T | undefined => {
    let next = queue?.pop();
    while (next && taken.has(next)) next = queue?.pop();
    if (next) taken.add(next);
    return next;
  };
  const byId = queuesOf(others, ({ callId }) => callId);
  const byName = queuesOf(others, ({ name }) => name);
  const nameless = queuesOf(
    others.filter(({ callId }) => !callId),
    ({ name }) => name,
  );
  const steps = queuesOf(others, ({ id }) => id);
  const same = calls.map(({ id }) => (id ? takeNext(steps.get(id)) : undefined));
  const partners = calls.map(
    ({ callId }, index) => same[index] ?? (callId ? takeNext(byId.get(callId)) : undefined),
  );
  return calls.map(
    ({ callId, name }, index) => partners[index] ?? takeNext((callId ? nameless : byName).get(name)),
  );
}

/** Each queue is in reverse order, because `pop` takes from its end. */
function queuesOf<T>(calls: T[], keyOf: (call: T) => string | undefined): Map<string | undefined, T[]> {
  const queues = new Map<string | undefined, T[]>();
  for (const call of [...calls].reverse()) {
    const queue = queues.get(keyOf(call));
    if (queue) queue.push(call);
    else queues.set(keyOf(call), [call]);
  }
  return queues;
}

interface Call {
  callId?: string;
  name: string;
}

/**
 * For each call its partner among the others: the one with its id, else the next one of its tool that no id
 * claims. Nobody is given away twice.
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
  const partners = calls.map(({ callId }) => (callId ? takeNext(byId.get(callId)) : undefined));
  return partners.map((partner, index) => partner ?? takeNext(byName.get(calls[index]?.name)));
}

/** The first of each queue stands at its end, where it is taken from. */
function queuesOf<T>(calls: T[], keyOf: (call: T) => string | undefined): Map<string | undefined, T[]> {
  const queues = new Map<string | undefined, T[]>();
  for (let index = calls.length - 1; index >= 0; index--) {
    const call = calls[index] as T;
    const queue = queues.get(keyOf(call));
    if (queue) queue.push(call);
    else queues.set(keyOf(call), [call]);
  }
  return queues;
}

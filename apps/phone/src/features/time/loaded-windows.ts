// The stretches of time whose events have been loaded, in order and without touching each other. Times are epoch milliseconds.

export type TimeWindow = readonly [from: number, to: number];

/** What has no length belongs to the time at which it begins. */
export function touches({ start, end }: Record<'start' | 'end', string>, [from, to]: TimeWindow): boolean {
  const begins = Date.parse(start);
  return begins < to && (begins >= from || Date.parse(end) > from);
}

export function mergeWindow(windows: readonly TimeWindow[], from: number, to: number): TimeWindow[] {
  const merged: TimeWindow[] = [];
  for (const [start, end] of [...windows, [from, to] as const].sort(([a], [b]) => a - b)) {
    const last = merged.at(-1);
    if (last && start <= last[1]) merged[merged.length - 1] = [last[0], Math.max(last[1], end)];
    else merged.push([start, end]);
  }
  return merged;
}

/** The time at which a window ends isn't in it. */
export const covered = (windows: readonly TimeWindow[], from: number, to: number) =>
  windows.some(([start, end]) => start <= from && from < end && end >= to);

/** What is between the windows, or beside them. */
export function gapsIn(windows: readonly TimeWindow[], from: number, to: number): TimeWindow[] {
  const gaps: TimeWindow[] = [];
  let known = from;
  for (const [start, end] of windows) {
    if (start > known && known < to) gaps.push([known, Math.min(start, to)]);
    known = Math.max(known, end);
  }
  return known < to ? [...gaps, [known, to]] : gaps;
}

/** What of the windows lies within those that are kept. */
export const clipWindows = (
  windows: readonly TimeWindow[],
  kept: readonly TimeWindow[],
): readonly TimeWindow[] =>
  kept
    .flatMap(([from, to]) =>
      windows.map(([start, end]): TimeWindow => [Math.max(start, from), Math.min(end, to)]),
    )
    .filter(([start, end]) => end > start)
    .reduce<TimeWindow[]>((merged, [start, end]) => mergeWindow(merged, start, end), []);

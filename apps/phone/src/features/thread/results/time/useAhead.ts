import { useEachSecond } from '#/design/motion/useEachSecond';
import { type Span, timeOf } from './time-result';

/** Those that are still to come, or going on. What is over can't be chosen any more. */
export function useAhead<Time extends Span>(times: readonly Time[]): Time[] {
  const over = useEachSecond(times.length > 0, (now) =>
    Math.max(0, ...times.map(({ end }) => timeOf(end)).filter((end) => end <= now)),
  );
  return times.filter(({ end }) => timeOf(end) > over);
}

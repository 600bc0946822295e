import { clamp } from '@ruvo/protocol/values/clamp';

interface Ticks {
  /** 0 when none could be made. */
  step: number;
  /** Multiples of the step, rising. */
  values: number[];
}

const NONE: Ticks = { step: 0, values: [] };
const MOST = 1000;

/** Round values between `low` and `high`, in at least `count` steps and not many more. */
export function niceTicks(low: number, high: number, count: number): Ticks {
  const span = high - low;
  if (!(span > 0 && Number.isFinite(span) && count > 0)) return NONE;
  const rough = span / count;
  const power = 10 ** Math.floor(Math.log10(rough) + 1e-9);
  const step = cleaned((rough < 2 * power ? 1 : rough < 5 * power ? 2 : 5) * power);
  return step > 0 ? { step, values: multiplesOf(step, low, high) } : NONE;
}

/** The multiples of a step from `low` to `high`, both included. */
export function multiplesOf(step: number, low: number, high: number): number[] {
  const first = Math.ceil(low / step - 1e-9);
  const last = Math.floor(high / step + 1e-9);
  const length = clamp(last - first + 1, 0, MOST);
  return Array.from({ length }, (_, i) => cleaned((first + i) * step));
}

/** 0.3 for 0.30000000000000004, and 0 for -0. */
const cleaned = (value: number) => Number(value.toPrecision(12)) || 0;

import type { Acceleration } from '#/platform/phone-data';

export const SHAKE_DEFAULTS = {
  /** The least change between two samples that counts as a jolt, in g. */
  threshold: 1.6,
  /** So many within this time are a shake. */
  jolts: 4,
  windowMs: 1200,
  /** After a shake nothing counts for so long. */
  cooldownMs: 4000,
};

interface Sample extends Acceleration {
  /** Milliseconds. */
  t: number;
}

const AXES = ['x', 'y', 'z'] as const;

/** Where a jolt goes: along the axis on which most has changed, to one side or the other. */
function directionOf(change: Acceleration): string {
  const axis = AXES.reduce((most, next) => (Math.abs(change[next]) > Math.abs(change[most]) ? next : most));
  return `${change[axis] < 0 ? '-' : '+'}${axis}`;
}

/** Tells shaking from walking, driving and putting down: its jolts go to and fro. */
export function createShakeDetector(onShake: () => void, settings: Partial<typeof SHAKE_DEFAULTS> = {}) {
  const { threshold, jolts, windowMs, cooldownMs } = { ...SHAKE_DEFAULTS, ...settings };
  let last: Sample | null = null;
  let direction = '';
  let times: number[] = [];
  let restsUntil = Number.NEGATIVE_INFINITY;

  const forget = () => {
    direction = '';
    times = [];
  };

  return {
    /** Returns whether this sample completes a shake. */
    push(sample: Sample): boolean {
      const before = last;
      last = sample;
      if (!before || sample.t < restsUntil) return false;
      const change = { x: sample.x - before.x, y: sample.y - before.y, z: sample.z - before.z };
      if (Math.hypot(change.x, change.y, change.z) < threshold) return false;
      times = times.filter((time) => sample.t - time <= windowMs);
      const towards = directionOf(change);
      if (towards === direction && times.length > 0) return false;
      direction = towards;
      times.push(sample.t);
      if (times.length < jolts) return false;
      forget();
      restsUntil = sample.t + cooldownMs;
      onShake();
      return true;
    },
    /** Forgets what it was following. */
    reset() {
      last = null;
      forget();
    },
  };
}

// The arithmetic of a slider: from a place on its track to a value, and back.

import { clamp } from '@ruvo/protocol/values/clamp';

/** Digits after the point that tell one step from the next. */
const digitsOf = (step: number) => -Math.floor(Math.log10(step) + 1e-9);

export const sliderFraction = (value: number, min: number, max: number) =>
  max > min ? clamp((value - min) / (max - min), 0, 1) : 0;

export function sliderValue(fraction: number, min: number, max: number, step?: number): number {
  const value = min + clamp(fraction, 0, 1) * (max - min);
  if (!step) return value;
  const snapped = min + Math.round((value - min) / step) * step;
  const digits = Math.min(10, Math.max(0, digitsOf(step)) + 1);
  return Number(clamp(snapped, min, max).toFixed(digits));
}

export const sliderLabel = (value: number, step?: number) =>
  value.toFixed(step ? clamp(digitsOf(step), 0, 4) : 2).replace('-', '−');

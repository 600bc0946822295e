const RAISED = '⁰¹²³⁴⁵⁶⁷⁸⁹';

/** A coordinate in at most four digits after the point; very large and very small ones as powers of ten. */
export function formatNumber(value: number): string {
  if (!Number.isFinite(value)) return '–';
  const size = Math.abs(value);
  if (size >= 1e6 || (size > 0 && size < 1e-4)) return inPowers(value);
  return signed(Number(value.toFixed(size < 0.01 ? 6 : size < 1000 ? 3 : 1)).toString());
}

/** Ticks of one axis have the same number of digits after the point. */
export function formatTick(value: number, step: number): string {
  const size = Math.max(Math.abs(value), step);
  if (size >= 1e6 || step < 1e-4) return value === 0 ? '0' : inPowers(value);
  const digits = [0, 1, 2, 3, 4, 5, 6].find(
    (count) => Math.abs(step - Number(step.toFixed(count))) < step * 1e-6,
  );
  return value.toFixed(digits ?? 6);
}

function inPowers(value: number): string {
  const [digits = '', exponent = ''] = value.toExponential(3).split('e');
  const power = [...String(Math.abs(Number(exponent)))].map((digit) => RAISED[Number(digit)]).join('');
  return signed(`${Number(digits)}×10${exponent.startsWith('-') ? '⁻' : ''}${power}`);
}

const signed = (text: string) => text.replace('-', '−');

/** A local time as names of files carry it: "20300102-030405". */
export function nameStamp(time: Date): string {
  const digits = (...parts: number[]) => parts.map((part) => String(part).padStart(2, '0')).join('');
  const date = digits(time.getFullYear(), time.getMonth() + 1, time.getDate());
  return `${date}-${digits(time.getHours(), time.getMinutes(), time.getSeconds())}`;
}

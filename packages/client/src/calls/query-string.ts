/** The members as a query with its "?", or nothing when none has a value. Null is written as "null". */
export function qs(values: object): string {
  const given = Object.entries(values).filter(([, value]) => value !== undefined && value !== '');
  const query = new URLSearchParams(given.map(([name, value]) => [name, String(value)]));
  return given.length > 0 ? `?${query}` : '';
}

/** Leaves out what has no value, null included. */
export const query = (values: object) =>
  qs(Object.fromEntries(Object.entries(values).filter(([, value]) => value !== null)));

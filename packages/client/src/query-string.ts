/** "?" and the members that have a value, form-encoded; nothing when none has. Null is a value. */
export function qs(values: object): string {
  const given = Object.entries(values).filter(([, value]) => value !== undefined && value !== '');
  const query = new URLSearchParams(given.map(([name, value]) => [name, String(value)]));
  return given.length > 0 ? `?${query}` : '';
}

/** A tool's result as JSON that the server takes: at most `limit` characters long. */
export function fitResult(value: unknown, limit: number): { result: unknown; truncated: boolean } {
  const json = jsonOf(value);
  if (json === null) return { result: String(value), truncated: false };
  if (json.length <= limit) return { result: value ?? null, truncated: false };
  if (!Array.isArray(value)) return { result: json.slice(0, limit), truncated: true };
  return { result: value.slice(0, countThatFits(value, limit)), truncated: true };
}

/** Null for what JSON can't hold. */
function jsonOf(value: unknown): string | null {
  try {
    return JSON.stringify(value) ?? 'null';
  } catch {
    return null;
  }
}

function countThatFits(list: unknown[], limit: number) {
  let length = '[]'.length;
  const count = list.findIndex((item) => {
    length += (jsonOf(item) ?? 'null').length + 1;
    return length > limit;
  });
  return count < 0 ? list.length : count;
}

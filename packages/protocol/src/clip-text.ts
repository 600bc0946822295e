/** A text longer than `limit` keeps its first `kept` characters, never half of an emoji, and ends in "…". */
export const clipText = (text: string, limit: number, kept = limit - 1) =>
  text.length <= limit ? text : `${text.slice(0, Math.max(0, kept)).replace(/[\uD800-\uDBFF]$/, '')}…`;

import { cutText } from './cut-text';

/** A text longer than `limit` keeps its first `kept` characters and ends in "…". */
export const clipText = (text: string, limit: number, kept = limit - 1) =>
  text.length <= limit ? text : `${cutText(text, Math.max(0, kept))}…`;

// The message by which the app tells the assistant that a service was connected.

import { plainLabel } from './plain-label';

interface ConnectLine {
  /** Of the service. */
  id: string;
  name: string;
  account: string | null;
}

const NAME_MAX = 60;
const ACCOUNT_MAX = 120;

export function connectLineText({
  id,
  name,
  account,
}: {
  id: string;
  name: string;
  account?: string | null;
}) {
  const by = plainLabel(account ?? '', ACCOUNT_MAX);
  return `[connection ${id}] connected ${plainLabel(name, NAME_MAX) || id}${by && ` as ${by}`}`;
}

// Counts whole characters, as the writer does.
const CONNECT_LINE = /^\[connection ([a-z0-9_]{1,40})\] connected (.{1,60}?)(?: as (.{1,120}))?$/u;

/** Null for any other message. */
export function parseConnectLine(text: string): ConnectLine | null {
  const [, id, name, account = null] = CONNECT_LINE.exec(text.trim()) ?? [];
  return id && name ? { id, name, account } : null;
}

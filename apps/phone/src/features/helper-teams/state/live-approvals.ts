import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';

/** By turn: the approvals that it shows itself. */
const byTurn = new Map<string, string>();
const requests = createStore<ReadonlySet<string>>(() => new Set());

/** Told by each turn that asks for approvals, and with none when it goes. */
export function noteLiveApprovals(key: string, ids: readonly string[]) {
  const joined = ids.join('\n');
  if (joined === (byTurn.get(key) ?? '')) return;
  if (joined) byTurn.set(key, joined);
  else byTurn.delete(key);
  requests.setState(new Set([...byTurn.values()].flatMap((shown) => shown.split('\n'))), true);
}

export const useLiveApprovals = (): ReadonlySet<string> => useStore(requests);

import { type ChangeRecord, changesByTurn } from '@ruvo/client/transcript/file-changes';
import type { Turn } from '@ruvo/client/transcript/turns';
import { createContext, type PropsWithChildren, useMemo, useState } from 'react';
import { shallow } from 'zustand/shallow';
import type { ChangedChat } from './change-work';

interface Changes extends ChangedChat {
  /** By the id of the turn that made them. */
  byTurn: ReadonlyMap<string, ChangeRecord>;
  /** What that turn and later ones have changed. */
  since: (turnId: string) => ChangeRecord[];
}

export const ChangesContext = createContext<Changes | null>(null);

interface ChangesProviderProps extends PropsWithChildren, ChangedChat {
  turns: Turn[];
  changes: ChangeRecord[];
}

/** Lets the turns inside know which files they have changed. */
export function ChangesProvider(props: ChangesProviderProps) {
  const { turns, changes, sessionId, busy, refresh, children } = props;
  const [pair] = useState(pairing);
  const paired = pair(turns, changes);
  const value = useMemo(() => ({ ...paired, sessionId, busy, refresh }), [paired, sessionId, busy, refresh]);
  return <ChangesContext value={value}>{children}</ChangesContext>;
}

const promptOf = ({ text, sentAt }: Turn) => ({ text, at: sentAt ?? null });

/** Pairs anew for another message or record, and not for every word of an answer. */
function pairing() {
  let last: { marks: unknown[]; paired: Pick<Changes, 'byTurn' | 'since'> } | undefined;
  return (turns: Turn[], changes: ChangeRecord[]) => {
    const marks = [changes, ...turns.map((turn) => (turn.role === 'user' ? turn : turn.id))];
    if (last && shallow(marks, last.marks)) return last.paired;
    const byTurn = changesByTurn(turns, changes, promptOf);
    const since = (turnId: string) =>
      turns.slice(turns.findIndex(({ id }) => id === turnId)).flatMap(({ id }) => byTurn.get(id) ?? []);
    last = { marks, paired: { byTurn, since } };
    return last.paired;
  };
}

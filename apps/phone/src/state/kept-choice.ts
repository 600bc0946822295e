import { useState } from 'react';

const choices = new Map<string, boolean>();

/**
 * Whether somebody opened or closed something by hand; undefined before that. It is kept apart from what was opened, which
 * goes as soon as it is scrolled away.
 */
export function useKeptChoice(id: string) {
  const [open, setOpen] = useState(() => choices.get(id));
  const choose = (next: boolean) => {
    choices.set(id, next);
    setOpen(next);
  };
  return [open, choose] as const;
}

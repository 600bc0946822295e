import { useRef, useState } from 'react';
import type { Words } from '#/design/text/verbatim';
import { getOrTell } from '#/features/shared/do-or-tell';

/** Something that a button asks for. It is done once, however often the button is pressed, and says why it failed. */
export function useAsked<Result>(title: Words, step: () => Promise<Result>) {
  const [busy, setBusy] = useState(false);
  /** A second press may come before the screen shows the first. */
  const isBusy = useRef(false);
  async function ask(): Promise<Result | undefined> {
    if (isBusy.current) return undefined;
    isBusy.current = true;
    setBusy(true);
    const result = await getOrTell(title, step);
    isBusy.current = false;
    setBusy(false);
    return result;
  }
  return { busy, ask };
}

import { factForYou } from '@ruvo/protocol/memory/fact-for-you';
import { factFromYou, saysYou } from '@ruvo/protocol/memory/fact-from-you';

/**
 * How a stored fact is edited: as it is shown, and stored as it was. One that speaks of a "you" of its own would come
 * back turned round, so it is edited as it stands.
 */
export function factEditing(stored: string) {
  const asStored = saysYou(stored);
  const initial = asStored ? stored : factForYou(stored);
  return {
    initial,
    /** Null when nothing has changed. */
    newText(typed: string): string | null {
      if (typed === initial.trim() || typed === stored.trim()) return null;
      return asStored ? typed : factFromYou(typed);
    },
  };
}

import { choose } from '#/design/overlays/dialog';
import type { Words } from '#/design/text/verbatim';

interface Question {
  /** What becomes of the pages. */
  message: Words;
  /** Deletes them, where that is for their photographer to say. */
  onDiscard?: () => void;
}

/** Asks who leaves photographed pages before they have gone where they belong. */
export async function mayLeavePages({ message, onDiscard }: Question): Promise<boolean> {
  const chosen = await choose({
    title: 'Leave without finishing?',
    message,
    choices: [
      { id: 'stay', label: 'Stay', style: 'cancel' },
      ...(onDiscard ? [{ id: 'discard', label: 'Discard pages', style: 'destructive' } as const] : []),
      { id: 'leave', label: 'Leave' },
    ],
  });
  if (chosen === 'discard') onDiscard?.();
  return chosen === 'discard' || chosen === 'leave';
}

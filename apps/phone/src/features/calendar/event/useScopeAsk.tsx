/*
 * Puts a question about a repeating event in a sheet and hands the answer back as a promise. `ask`
 * opens the sheet and keeps the promise's resolver in a ref; pressing an option resolves it with
 * that scope, closing the sheet resolves it with null. The owner has to render `node`, or nobody
 * can answer and the caller waits until the next `ask`.
 */
import type { RecurScope } from '@ruvo/protocol/time/calendar';
import { type ReactNode, useCallback, useRef, useState } from 'react';
import type { IconName } from '#/design/icons/Icon';
import { Sheet } from '#/design/overlays/Sheet';
import { SheetOption } from '#/design/overlays/SheetOption';

type Change = 'edit' | 'delete';

interface Scope {
  scope: RecurScope;
  label: string;
  icon: IconName;
  about?: Record<Change, string>;
}

const EACH = 'Every event in the series';

const SCOPES: readonly Scope[] = [
  {
    scope: 'this',
    label: 'This event',
    icon: 'calendar-outline',
    about: { edit: 'Change only this one', delete: 'Delete only this one' },
  },
  { scope: 'following', label: 'This and following events', icon: 'play-forward-outline' },
  { scope: 'all', label: 'All events', icon: 'repeat-outline', about: { edit: EACH, delete: EACH } },
];

/**
 * Asks which events of a row a change reaches; null when nobody says. `node` is the question's sheet: it belongs after
 * whatever else its owner shows.
 */
export function useScopeAsk(): { ask: (change: Change) => Promise<RecurScope | null>; node: ReactNode } {
  const [isOpen, setOpen] = useState(false);
  const [change, setChange] = useState<Change>('edit');
  const waiting = useRef<(scope: RecurScope | null) => void>(undefined);

  const answer = (scope: RecurScope | null) => {
    setOpen(false);
    waiting.current?.(scope);
    // Cleared so that one question is answered once: a close that comes after a choice finds no
    // resolver here.
    waiting.current = undefined;
  };

  const ask = useCallback((change: Change) => {
    // A question that still waits gets null first. Its resolver is about to be overwritten, and
    // its caller would otherwise wait for ever.
    waiting.current?.(null);
    setChange(change);
    setOpen(true);
    return new Promise<RecurScope | null>((resolve) => {
      waiting.current = resolve;
    });
  }, []);

  const node = (
    <Sheet
      open={isOpen}
      onClose={() => answer(null)}
      title={change === 'edit' ? 'Change repeating event' : 'Delete repeating event'}
    >
      {SCOPES.map(({ scope, label, icon, about }) => (
        <SheetOption
          key={scope}
          icon={icon}
          label={label}
          description={about?.[change]}
          tone={change === 'delete' && scope === 'all' ? 'danger' : undefined}
          onPress={() => answer(scope)}
        />
      ))}
    </Sheet>
  );
  return { ask, node };
}

import { useEffect, useEffectEvent, useState } from 'react';
import { Field } from '#/design/fields/Field';
import { notice } from '#/design/overlays/dialog';
import type { Words } from '#/design/text/verbatim';
import { readAmount } from '#/i18n/read-amount';
import { clock } from '#/platform/clock';
import { accountSignal } from '#/state/account/account-signal';

interface LimitFieldProps {
  label: Words;
  /** As it is saved. Undefined until the settings have loaded. */
  limit: number | undefined;
  /** Hears what the field showed when somebody began to type. */
  onSave: (limit: number, seen: number) => void;
}

const UNCLEAR = 'Nothing was changed. Write an amount like 1500 or 12.50.';

/** Whoever leaves sooner hasn't read what is wrong. */
const READING_MS = 3000;

/** Saves what was typed once its writer goes on, or closes the page. */
export function LimitField({ label, limit, onSave }: LimitFieldProps) {
  const [typed, setTyped] = useState<string | null>(null);
  const [seen, setSeen] = useState(0);
  const [unclearSince, setUnclearSince] = useState<number | null>(null);
  /** Undefined when nothing was typed, null when that is no amount. */
  const read = typed === null ? undefined : typed.trim() === '' ? 0 : readAmount(typed);

  function save() {
    if (read === undefined) return;
    setTyped(null);
    setUnclearSince(read === null ? clock.elapsed() : null);
    // The same as is shown, too: that may have been changed elsewhere.
    if (read !== null) onSave(read, seen);
  }
  const closed = useEffectEvent(() => {
    save();
    const isUnread = unclearSince !== null && clock.elapsed() - unclearSince < READING_MS;
    if ((read === null || isUnread) && !accountSignal().aborted) void notice('Spending limits', UNCLEAR);
  });
  useEffect(() => () => closed(), []);

  return (
    <Field
      label={label}
      keyboardType="decimal-pad"
      enterKeyHint="done"
      editable={limit !== undefined}
      value={typed ?? limit?.toString() ?? ''}
      error={unclearSince === null ? undefined : UNCLEAR}
      onChangeText={(text) => {
        setUnclearSince(null);
        if (typed === null) setSeen(limit ?? 0);
        setTyped(text);
      }}
      onBlur={save}
      onSubmitEditing={save}
    />
  );
}

import { useEffect, useEffectEvent, useState } from 'react';
import { Field } from '#/design/fields/Field';
import type { Words } from '#/design/text/verbatim';
import { readAmount } from '#/i18n/read-amount';

interface LimitFieldProps {
  label: Words;
  /** As it is saved. Undefined until the settings have loaded. */
  limit: number | undefined;
  onSave: (limit: number) => void;
}

/** Saves what was typed once its writer goes on, or closes the page. */
export function LimitField({ label, limit, onSave }: LimitFieldProps) {
  const [typed, setTyped] = useState<string | null>(null);
  const [isUnclear, setUnclear] = useState(false);

  function save() {
    if (typed === null) return;
    const read = typed.trim() === '' ? 0 : readAmount(typed);
    setTyped(null);
    setUnclear(read === null);
    // The same as is shown, too: that may have been changed elsewhere.
    if (read !== null) onSave(read);
  }
  const closed = useEffectEvent(save);
  useEffect(() => () => closed(), []);

  return (
    <Field
      label={label}
      keyboardType="decimal-pad"
      enterKeyHint="done"
      editable={limit !== undefined}
      value={typed ?? limit?.toString() ?? ''}
      error={isUnclear ? 'Nothing was changed. Write an amount like 1500 or 12.50.' : undefined}
      onChangeText={(text) => {
        setUnclear(false);
        setTyped(text);
      }}
      onBlur={save}
      onSubmitEditing={save}
    />
  );
}

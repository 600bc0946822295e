/*
 * Asks for a new name in a sheet and hands it to `onRename`, trimmed. The sheet asks to be closed
 * once that has succeeded; a failure leaves it open, with the text as written and the reason at
 * the field. While a save is running, dismissing does nothing.
 */
import { useState } from 'react';
import { Button } from '#/design/buttons/Button';
import { Field } from '#/design/fields/Field';
import type { Words } from '#/design/text/verbatim';
import { Sheet } from './Sheet';
import { useOpening } from './useOpening';

interface RenameSheetProps {
  open: boolean;
  title: Words;
  /** The name as it is. */
  name: string;
  /** What somebody wrote before, and couldn't be saved. */
  begun?: string;
  maxLength: number;
  label?: Words;
  placeholder?: Words;
  autoCapitalize?: 'words' | 'sentences';
  /** Fails by throwing. */
  onRename: (name: string) => Promise<unknown>;
  failureText: (error: unknown) => string;
  onClose: () => void;
}

export function RenameSheet({
  open,
  title,
  name,
  begun = name,
  onRename,
  failureText,
  onClose,
  autoCapitalize = 'sentences',
  ...field
}: RenameSheetProps) {
  const [text, setText] = useState(name);
  const [saving, setSaving] = useState(false);
  const [error, setError] = useState<string | null>(null);
  // The state outlives a closing if the owner keeps this mounted, so text and error are set anew
  // here. Without `begun`, the text is the present name.
  useOpening(open, () => {
    setText(begun);
    setError(null);
  });

  const newName = text.trim();
  async function save() {
    // The keyboard's return key comes here without passing the button, so the conditions are
    // checked again. A text of spaces counts as empty.
    if (saving || newName === '') return;
    // "Work " for "Work" is no change after trimming: it closes without a request.
    if (newName === name) return onClose();
    setSaving(true);
    setError(null);
    try {
      await onRename(newName);
      onClose();
    } catch (failure) {
      setError(failureText(failure));
    }
    // Needed after a success too, or the next opening would still be busy.
    setSaving(false);
  }

  return (
    <Sheet
      open={open}
      onClose={() => saving || onClose()}
      title={title}
      footer={
        <Button
          title="Save"
          lack={
            (newName === '' && 'Give it a name first.') ||
            (newName === name && 'Nothing has changed yet.') ||
            null
          }
          busy={saving}
          onPress={() => void save()}
        />
      }
    >
      <Field
        {...field}
        autoFocus
        autoCapitalize={autoCapitalize}
        returnKeyType="done"
        value={text}
        error={error}
        onChangeText={setText}
        onSubmitEditing={() => void save()}
      />
    </Sheet>
  );
}

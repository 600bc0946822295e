/*
 * Asks for a new name in a sheet and hands it to onRename. The typed text, the saving flag and the
 * error live here, and the caller decides whether the sheet is open.
 */
import { useState } from 'react';
import { Button } from '#/design/buttons/Button';
import { Field } from '#/design/fields/Field';
import { Sheet } from '#/design/overlays/Sheet';
import { verbatim } from '#/design/text/verbatim';
import { failureText } from '#/features/computers/failure-text';

interface RenameSheetProps {
  open: boolean;
  name: string;
  /** Fails by throwing. */
  onRename: (name: string) => Promise<void>;
  onClose: () => void;
}

const NAME_MAX = 80;

export function RenameSheet({ open, name, onRename, onClose }: RenameSheetProps) {
  const [text, setText] = useState(name);
  const [saving, setSaving] = useState(false);
  const [error, setError] = useState<string | null>(null);
  const [wasOpen, setWasOpen] = useState(open);
  // Compared while rendering, not in an effect: React renders again at once with the new state, so
  // the text of the last visit isn't shown first.
  if (open !== wasOpen) {
    setWasOpen(open);
    // Each time it begins with the name as it is.
    if (open) {
      setText(name);
      setError(null);
    }
  }

  const newName = text.trim();
  // Compared after trimming, so " Studio " for a computer named "Studio" is no change.
  const canSave = newName !== '' && newName !== name;
  async function save() {
    // The keyboard's done key calls this too, past the disabled button, so the check is made
    // again.
    if (!canSave || saving) return;
    setSaving(true);
    setError(null);
    try {
      await onRename(newName);
      onClose();
    } catch (failure) {
      // The sheet stays open with the typed text, ready for another try.
      setError(failureText(failure, "Couldn't rename it. Try again."));
    }
    setSaving(false);
  }

  return (
    <Sheet
      open={open}
      onClose={onClose}
      title="Rename device"
      footer={<Button title="Save" disabled={!canSave} busy={saving} onPress={() => void save()} />}
    >
      <Field
        label="Name"
        autoFocus
        autoCapitalize="words"
        maxLength={NAME_MAX}
        returnKeyType="done"
        value={text}
        error={error ? verbatim(error) : undefined}
        onChangeText={setText}
        onSubmitEditing={() => void save()}
      />
    </Sheet>
  );
}

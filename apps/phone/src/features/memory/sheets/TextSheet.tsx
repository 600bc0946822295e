import { useState } from 'react';
import { Button } from '#/design/buttons/Button';
import { Field } from '#/design/fields/Field';
import { Sheet } from '#/design/overlays/Sheet';
import { useOpening } from '#/design/overlays/useOpening';

interface TextSheetProps {
  open: boolean;
  onClose: () => void;
  title: string;
  initial: string;
  placeholder?: string;
  multiline?: boolean;
  allowEmpty?: boolean;
  /** Answers whether it worked. The sheet stays open with its text otherwise. */
  onSave: (text: string) => Promise<boolean>;
}

export function TextSheet({
  open,
  onClose,
  title,
  initial,
  placeholder,
  multiline,
  allowEmpty = false,
  onSave,
}: TextSheetProps) {
  const [text, setText] = useState(initial);
  /** What the field began with. The record may change under the open sheet. */
  const [before, setBefore] = useState(initial);
  const [saving, setSaving] = useState(false);
  useOpening(open, () => {
    setText(initial);
    setBefore(initial);
  });
  const typed = text.trim();

  async function save() {
    setSaving(true);
    const worked = await onSave(typed);
    setSaving(false);
    if (worked) onClose();
  }

  return (
    <Sheet
      open={open}
      onClose={() => saving || onClose()}
      title={title}
      dirty={!saving && typed !== before.trim()}
      footer={
        <Button title="Save" disabled={!typed && !allowEmpty} busy={saving} onPress={() => void save()} />
      }
    >
      <Field
        aria-label={title}
        placeholder={placeholder}
        multiline={multiline}
        autoFocus
        autoCapitalize="sentences"
        autoCorrect
        editable={!saving}
        value={text}
        onChangeText={setText}
      />
    </Sheet>
  );
}

import { useState } from 'react';
import { Button } from '#/design/buttons/Button';
import { Field } from '#/design/fields/Field';
import { Sheet } from '#/design/overlays/Sheet';
import { useOpening } from '#/design/overlays/useOpening';
import { draftText, writeDraft } from '#/state/outbox/drafts';

interface TextSheetProps {
  open: boolean;
  onClose: () => void;
  title: string;
  initial: string;
  /** Names the text. What was written outlives the app until it is saved or given up. */
  draftKey: string;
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
  draftKey,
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
    setText(draftText(draftKey) || initial);
    setBefore(initial);
  });
  const typed = text.trim();

  function write(next: string) {
    setText(next);
    writeDraft(draftKey, next);
  }
  function close() {
    writeDraft(draftKey, '');
    onClose();
  }

  async function save() {
    setSaving(true);
    const worked = await onSave(typed);
    setSaving(false);
    if (worked) close();
  }

  return (
    <Sheet
      open={open}
      onClose={() => saving || close()}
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
        onChangeText={write}
      />
    </Sheet>
  );
}

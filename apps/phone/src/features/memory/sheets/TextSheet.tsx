import { Button } from '#/design/buttons/Button';
import { Field } from '#/design/fields/Field';
import { Sheet } from '#/design/overlays/Sheet';
import type { Words } from '#/design/text/verbatim';
import { attempt } from '#/features/memory/change';
import { Newer } from '#/features/shared/Newer';
import { useWritten } from '#/state/records/useWritten';

interface TextSheetProps {
  open: boolean;
  onClose: () => void;
  title: string;
  /** The text as it is. */
  saved: string;
  /** Names the text. What was written outlives the app until it is saved or given up. */
  draftKey: string;
  multiline?: boolean;
  allowEmpty?: boolean;
  /** Stands under the text. */
  note?: Words | null;
  /** When it fails, the sheet stays open with its text. */
  onSave: (text: string) => Promise<unknown>;
}

export function TextSheet({
  open,
  onClose,
  title,
  saved,
  draftKey,
  multiline,
  allowEmpty = false,
  note = null,
  onSave,
}: TextSheetProps) {
  const { value, isChanged, isSaving, newer, change, save, discard } = useWritten(draftKey, saved);
  const typed = value.trim();

  async function saveText() {
    if (await attempt(() => save(() => onSave(typed)))) onClose();
  }
  function close() {
    if (isSaving) return;
    discard();
    onClose();
  }

  return (
    <Sheet
      open={open}
      onClose={close}
      title={title}
      dirty={isChanged && !isSaving}
      footer={
        <Button
          title="Save"
          lack={typed || allowEmpty ? null : 'Write something first.'}
          busy={isSaving}
          onPress={() => void saveText()}
        />
      }
    >
      <Field
        aria-label={title}
        multiline={multiline}
        autoFocus
        autoCapitalize="sentences"
        autoCorrect
        editable={!isSaving}
        value={value}
        onChangeText={change}
      />
      <Newer newer={newer} note={note} />
    </Sheet>
  );
}

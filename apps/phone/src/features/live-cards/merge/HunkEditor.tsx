/*
 * Shows one text field with a cancel and a save button above it, and holds no state of its own.
 * The text comes in from the owner and each change goes straight back through onChange, so the
 * field shows a keystroke for good once the owner has passed it down again. Both buttons report
 * nothing but the press.
 */
import { StyleSheet, View } from 'react-native';
import { Field } from '#/design/fields/Field';
import type { Direction } from '#/design/text/direction';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { textWay } from '#/features/rich-text/Way';
import { lt } from '#/i18n/live-texts';
import { HunkButton } from './HunkButton';

interface HunkEditorProps {
  number: number;
  text: string;
  way: Direction;
  /** Somebody has just asked for it. */
  focused: boolean;
  /**
   * Gets the whole text, line breaks included, not the part that changed. The owner has to keep
   * it, since onSave brings no text along.
   */
  onChange: (text: string) => void;
  onCancel: () => void;
  onSave: () => void;
}

/** Where the lines of a conflict are written by hand. */
export function HunkEditor({ number, text, way, focused, onChange, onCancel, onSave }: HunkEditorProps) {
  return (
    <View style={styles.editor}>
      {/* Below the text they would stand behind the keyboard. */}
      <View style={styles.buttons}>
        <HunkButton title={lt('cancel')} number={number} onPress={onCancel} />
        <HunkButton kind="primary" title={lt('save')} number={number} onPress={onSave} />
      </View>
      <Field
        multiline
        autoFocus={focused}
        spellCheck={false}
        aria-label={verbatim(`${lt('edit')} ${number}`)}
        value={text}
        onChangeText={onChange}
        style={[styles.text, textWay(way)]}
      />
    </View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    editor: { gap: space(2), marginVertical: space(1) },
    buttons: { flexDirection: 'row', justifyContent: 'space-between', gap: space(2) },
    text: { ...type.mono, lineHeight: 20, maxHeight: 260 },
  }),
);

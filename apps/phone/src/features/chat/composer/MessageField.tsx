import { memo, type Ref } from 'react';
import { StyleSheet, View } from 'react-native';
import { TextInput, type TextInputHandle } from '#/design/fields/TextInput';
import { Text } from '#/design/text/Text';
import type { Words } from '#/design/text/verbatim';
import { colors, size } from '#/design/theme';
import { themed } from '#/design/themed';
import { useDraftText, writeDraft } from '#/state/outbox/drafts';

interface MessageFieldProps {
  draftKey: string;
  placeholder: Words;
  autoFocus: boolean;
  onType: () => void;
  /** By the keyboard. */
  onSend: () => void;
  ref: Ref<TextInputHandle>;
}

/** Where the message is written. It reads the text itself, so that a key press draws nothing else anew. */
export const MessageField = memo(({ draftKey, placeholder, onType, onSend, ...field }: MessageFieldProps) => {
  const text = useDraftText(draftKey);
  return (
    <View style={{ flexShrink: 1 }}>
      <TextInput
        {...field}
        multiline
        aria-label="Message"
        value={text}
        onChangeText={(next) => {
          onType();
          writeDraft(draftKey, next);
        }}
        onKeyPress={(event) => {
          if (!isSendKey(event.nativeEvent)) return;
          event.preventDefault();
          onSend();
        }}
        style={styles.field}
      />
      {text === '' ? (
        // A field's own would take several lines where one has no room for it.
        <View aria-hidden style={styles.placeholder}>
          <Text numberOfLines={1} style={[styles.text, { color: colors.placeholder }]}>
            {placeholder}
          </Text>
        </View>
      ) : null}
    </View>
  );
});

/** Only browsers tell what is held down with a key. */
const isSendKey = ({ key, ctrlKey, metaKey }: Partial<KeyboardEvent>) =>
  key === 'Enter' && (ctrlKey === true || metaKey === true);

const LINE = 22;
const PADDING = 11;

/** How high the field is with one line: as high as a button's target, unless texts are enlarged. */
export const lineOf = (scale: number) => LINE * scale + 2 * PADDING;

const styles = themed(() => {
  const text = { fontSize: size.input, lineHeight: LINE, color: colors.text };
  return StyleSheet.create({
    text,
    field: { ...text, flexShrink: 1, minHeight: lineOf(1), paddingVertical: PADDING },
    placeholder: { position: 'absolute', top: PADDING, start: 0, end: 0, pointerEvents: 'none' },
  });
});

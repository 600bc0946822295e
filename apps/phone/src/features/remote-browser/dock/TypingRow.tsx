/*
 * Turns edits of a text field into inputs for the remote page. Each change is compared with the
 * text before it, and the difference goes into the queue as letters and key presses; the text
 * itself is held by the parent, which can empty it at any time. A ref remembers what was last in
 * the field and when it was emptied, so that a late change from the keyboard doesn't send the old
 * text again.
 */
import { typedInputs } from '@ruvo/client/remote-browser/key-input';
import { type PropsWithChildren, type Ref, useLayoutEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { IconButton } from '#/design/buttons/IconButton';
import { TextInput, type TextInputHandle } from '#/design/fields/TextInput';
import { styles as kit } from '#/design/styles';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { colors, height, radius, space } from '#/design/theme';
import { themed } from '#/design/themed';
import type { InputQueue } from '#/features/remote-browser/pane/input-queue';
import { clock } from '#/platform/clock';
import type { ClickToType } from './click-to-type';
import { lettersSince } from './late-letters';
import { asTyped } from './smart-signs';

interface TypingRowProps extends PropsWithChildren {
  tabId: string;
  inputs: InputQueue;
  /** What was typed since the page's own cursor came to where it is. */
  text: string;
  onChange: (text: string) => void;
  keys: ClickToType['typing'];
  /** The field. */
  ref: Ref<TextInputHandle>;
}

/** What is typed here goes into the page letter by letter, to where its own cursor is. */
export function TypingRow({ tabId, inputs, text, onChange, keys, ref, children }: TypingRowProps) {
  const press = (key: string) => inputs.add({ tab: tabId, type: 'key', key });
  /** What is typed next may go into another field of the page. */
  const leaveWith = (key: string) => {
    // The key goes into the same queue as the letters, behind those that were typed before it.
    press(key);
    onChange('');
  };
  const enter = () => leaveWith('Enter');
  const pressKey = (key: 'Tab' | 'Backspace') => {
    // With text in the field, Backspace changes that text, and `type` sends the difference.
    // Sending the key here too would delete twice.
    if (key === 'Tab') leaveWith(key);
    // What stands before the page's cursor was typed sooner.
    else if (text === '') press(key);
  };
  /** What was taken out of the field, and when. */
  const spent = useRef({ text: '', at: 0 });
  // A layout effect runs within the commit, so the time is noted as soon as the field is emptied.
  // The text is left alone then: it is what a late change may still begin with.
  useLayoutEffect(() => {
    if (text === '') spent.current.at = clock.elapsed();
    else spent.current.text = text;
  }, [text]);
  const type = (held: string) => {
    const { text: before, at } = spent.current;
    // If "sunflower" was taken out 20 ms ago and the field now tells "sunflowerk", only "k" is
    // new.
    const next = text === '' ? lettersSince(before, clock.elapsed() - at, held) : held;
    // Whoever deleted the text themselves has nothing left over, so the next change counts whole.
    if (next === '') spent.current.text = '';
    // Both sides are converted, or a sign that the phone replaced would look like an edit.
    inputs.add(...typedInputs(tabId, asTyped(text), asTyped(next)));
    onChange(next);
  };
  return (
    <View style={styles.row}>
      <TextInput
        {...keys(pressKey)}
        ref={ref}
        value={text}
        onChangeText={type}
        onSubmitEditing={enter}
        submitBehavior="submit"
        maxFontSizeMultiplier={CHROME_MAX_SCALE}
        placeholder="Type into the page…"
        placeholderTextColor={colors.placeholder}
        selectionColor={colors.accent}
        aria-label="Type into the page…"
        returnKeyType="go"
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete="off"
        spellCheck={false}
        importantForAutofill="no"
        style={[kit.input, styles.field]}
      />
      <IconButton
        icon="backspace-outline"
        label="Backspace"
        size={height.lg}
        onPress={() => press('Backspace')}
      />
      <IconButton icon="return-down-back" label="Enter" size={height.lg} onPress={enter} />
      {children}
    </View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    row: { flexDirection: 'row', alignItems: 'center', gap: space(1) },
    field: { flex: 1, minWidth: 0, borderRadius: radius.full },
  }),
);

/*
 * Draws one line of a list of options, with its label, an optional detail and a mark at the end.
 * It keeps no state: the list says whether it is checked, and a press only reports back. Whether
 * several may be picked decides both the role that is announced and the kind of mark.
 */
import { StyleSheet, View } from 'react-native';
import { tap } from '#/design/buttons/haptic';
import { Target } from '#/design/buttons/Target';
import { MIN_HIT } from '#/design/buttons/touch-area';
import { Glyph } from '#/design/icons/Glyph';
import { OWN_COLORS } from '#/design/styles';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space } from '#/design/theme';
import { themed } from '#/design/themed';
import { look } from '#/features/live-cards/nodes/card-look';

interface OptionRowProps {
  label: string;
  detail?: string | null;
  /**
   * Passed on as both checked and selected, and draws the mark.
   */
  checked: boolean;
  /** Others may be checked beside it. */
  multi: boolean;
  /**
   * Goes to the Target and also fades the line to 0.6, so a locked line looks locked.
   */
  disabled: boolean;
  /** -1 makes a browser's Tab key skip it. */
  tabIndex?: -1;
  onPress: () => void;
}

/** A line that can be picked. */
export const OptionRow = ({ label, detail, checked, multi, disabled, tabIndex, onPress }: OptionRowProps) => (
  <Target
    role={multi ? 'checkbox' : 'radio'}
    label={speak(verbatim(label), detail && verbatim(detail))}
    checked={checked}
    selected={checked}
    disabled={disabled}
    tabIndex={tabIndex}
    onPress={() => {
      // Comes before the callback, which may send an action at once, so the haptic doesn't wait
      // for that work.
      tap();
      onPress();
    }}
    style={({ pressed }) => [
      styles.row,
      pressed && { backgroundColor: colors.hover },
      disabled && styles.disabled,
    ]}
  >
    <View style={look.fill}>
      <Text style={look.text}>{verbatim(label)}</Text>
      {detail ? <Text style={look.detail}>{verbatim(detail)}</Text> : null}
    </View>
    {multi ? <CheckBox checked={checked} /> : <View style={styles.mark}>{checked ? <Check /> : null}</View>}
  </Target>
);

/**
 * The outline is drawn even when unchecked, so a line of a multiple choice shows an empty box
 * where one of a single choice shows nothing.
 */
const CheckBox = ({ checked }: { checked: boolean }) => (
  <View style={[styles.mark, styles.box, checked && styles.checked]}>
    {checked ? <Glyph name="check" size={14} color={colors.fillFg} stroke={2.8} /> : null}
  </View>
);

/**
 * At 18 it fits the 20 by 20 mark around it. That mark keeps its place when empty, so the texts
 * don't shift as the pick moves to another line.
 */
const Check = () => <Glyph name="check" size={18} color={colors.text} stroke={2.2} />;

/**
 * In the box, the checked style comes last in the list, so its border colour replaces the
 * placeholder colour.
 */
const styles = themed(() =>
  StyleSheet.create({
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(3),
      minHeight: MIN_HIT,
      paddingVertical: space(2.5),
      paddingHorizontal: space(3),
      // The ring of the keyboard's focus stays within the group.
      outlineOffset: -2,
    },
    disabled: { opacity: 0.6 },
    mark: { width: 20, height: 20, alignItems: 'center', justifyContent: 'center' },
    box: { borderRadius: 6, borderWidth: 1.5, borderColor: colors.placeholder, ...OWN_COLORS },
    checked: { borderColor: colors.fill, backgroundColor: colors.fill },
  }),
);

/*
 * Draws one pressable row: an optional mark, a label with an optional description, and at the end
 * either `right` or the place for a check mark. It keeps no choice of its own; `selected` comes
 * from the caller, who changes it in `onPress`. Label and description are joined into one spoken
 * label for the whole row.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { tap } from '#/design/buttons/haptic';
import { Target } from '#/design/buttons/Target';
import { CheckMark } from '#/design/icons/CheckMark';
import { Mark, type MarkProps } from '#/design/icons/Mark';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import type { Words } from '#/design/text/verbatim';
import { colors, height, radius, size } from '#/design/theme';
import { themed } from '#/design/themed';

interface SheetOptionProps extends MarkProps {
  label: Words;
  description?: Words;
  /** One of a choice list: true shows a check mark, false keeps its place free. */
  selected?: boolean;
  disabled?: boolean;
  /**
   * `danger` colours the mark and the label, `warn` the mark alone.
   */
  tone?: 'danger' | 'warn';
  /** Stands in place of the check mark. */
  right?: ReactNode;
  onPress: () => void;
  testID?: string;
}

/**
 * Names of colours, not their values: they are looked up in `colors` at each render instead of
 * being fixed when the module loads.
 */
const TONE_COLORS = { danger: 'dangerText', warn: 'warnText' } as const;

/** A line of a menu or a choice list. */
export function SheetOption({
  icon,
  glyph,
  label,
  description,
  selected,
  disabled = false,
  tone,
  right,
  onPress,
  testID,
}: SheetOptionProps) {
  // At the row's end, true gives the check mark, false an empty box of the same width, and
  // undefined no box at all. `right` goes before all three unless it is null or undefined; even
  // `false` there would keep the check mark away.
  const check = selected ? <CheckMark size={18} color={colors.text} /> : null;
  return (
    <Target
      label={speak(label, description)}
      selected={selected}
      disabled={disabled}
      testID={testID}
      onPress={() => {
        tap();
        onPress();
      }}
      style={({ pressed }) => [
        styles.option,
        pressed && { backgroundColor: colors.hover },
        disabled && { opacity: 0.45 },
      ]}
    >
      {icon || glyph ? (
        <View style={styles.mark}>
          <Mark
            icon={icon}
            glyph={glyph}
            size={20}
            color={tone ? colors[TONE_COLORS[tone]] : colors.textDim}
          />
        </View>
      ) : null}
      <View style={styles.texts}>
        <Text style={[styles.label, tone === 'danger' && { color: colors.dangerText }]}>{label}</Text>
        {description ? <Text style={styles.description}>{description}</Text> : null}
      </View>
      {right ?? (selected !== undefined && <View style={styles.check}>{check}</View>)}
    </Target>
  );
}

/**
 * The same component under a second name, so a change to one is a change to both.
 */
export const MenuItem = SheetOption;

/**
 * The mark's box is 24 wide around a mark of 20, so labels begin at the same place in all rows
 * that have one. The check's box is as wide as the check mark, 18, so choosing a row doesn't move
 * or rewrap its text. Padding and negative margin, 12 and -12, cancel out for the content; only
 * the pressed background reaches further out. Change them together.
 */
const styles = themed(() =>
  StyleSheet.create({
    option: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      minHeight: height.lg,
      paddingVertical: 10,
      // What it says is in line with the sheet's title; what frames it needs room.
      paddingHorizontal: 12,
      marginHorizontal: -12,
      borderRadius: radius.md,
    },
    mark: { width: 24, height: 24, alignItems: 'center', justifyContent: 'center' },
    texts: { flex: 1 },
    label: { fontSize: size.input, lineHeight: 22, color: colors.text },
    description: { fontSize: size.label, lineHeight: 18, color: colors.textDim, marginTop: 1 },
    check: { width: 18 },
  }),
);

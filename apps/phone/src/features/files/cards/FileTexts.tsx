/*
 * Stacks a file's name above one line of detail, both held to the same number of lines and the
 * same largest scale.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { ROW_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { verbatim } from '#/design/text/verbatim';
import { colors, size, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';

interface FileTextsProps {
  name: string;
  /**
   * Not shown when there are children. Null or undefined children bring it back, but `false`
   * doesn't and leaves the place empty.
   */
  detail: string;
  /** Stands in place of the detail. */
  children?: ReactNode;
}

/** A file's name, and what there is to say of it. */
export function FileTexts({ name, detail, children }: FileTextsProps) {
  const lines = useMostLines(1);
  return (
    <View style={styles.texts}>
      <Text
        numberOfLines={lines}
        ellipsizeMode="middle"
        maxFontSizeMultiplier={ROW_MAX_SCALE}
        style={styles.name}
      >
        {verbatim(name)}
      </Text>
      {children ?? (
        <Text numberOfLines={lines} maxFontSizeMultiplier={ROW_MAX_SCALE} style={type.small}>
          {verbatim(detail)}
        </Text>
      )}
    </View>
  );
}

/**
 * `flex: 1` binds the column to the width that is left in its row. Without that, a long name would
 * have no edge to be cut at.
 */
const styles = themed(() =>
  StyleSheet.create({
    texts: { flex: 1, gap: 1 },
    name: { fontSize: size.read, lineHeight: 20, fontWeight: weight.medium, color: colors.text },
  }),
);

/*
 * Draws the footnotes of a text as a column under a thin rule, each as a small dim line that opens
 * with its number. The direction is worked out for each note from its plain words and handed down
 * through `Way`, so a right-to-left note can stand among left-to-right ones. `Line` then reads
 * that direction and draws the words.
 */
import { plainText } from '@ruvo/visuals/markdown/plain-text';
import type { Footnote } from '@ruvo/visuals/markdown/read-markdown';
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { directionOf } from '#/design/text/direction';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { borderW, colors, size, space, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { Line } from './Line';
import { Way } from './Way';

/**
 * The number is also the key, so no two notes of one text may share it.
 */
export const Footnotes = memo(({ notes }: { notes: readonly Footnote[] }) => (
  <View style={styles.notes}>
    {notes.map(({ number, tokens }) => (
      <Way key={number} value={directionOf(plainText(tokens))}>
        <Line
          tokens={tokens}
          style={styles.note}
          before={
            <Text key="number" style={styles.number}>
              {verbatim(`${number}  `)}
            </Text>
          }
        />
      </Way>
    ))}
  </View>
));

const styles = themed(() =>
  StyleSheet.create({
    notes: {
      gap: space(1),
      marginTop: space(1),
      paddingTop: space(3),
      borderTopWidth: borderW,
      borderTopColor: colors.border,
    },
    note: { fontSize: size.label, lineHeight: 18, color: colors.textDim },
    number: { fontWeight: weight.semibold, color: colors.accentStrong },
  }),
);

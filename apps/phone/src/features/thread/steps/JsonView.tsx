/*
 * Shows a tool step as raw text in a card, with a button to copy it and, for long texts, one to
 * unfold the rest. `rawText` makes the text from the step, and the line count decides whether it
 * is cut. An empty text gives a short notice in its place, worded by whether the step is still
 * running.
 */
import type { ToolStep } from '@ruvo/client/transcript/turns';
import { useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { CopyBtn } from '#/design/buttons/CopyBtn';
import { Press } from '#/design/buttons/Press';
import { Card } from '#/design/surfaces/Card';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, height, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { SidewaysScroll } from '#/features/rich-text/SidewaysScroll';
import { WayBox } from '#/features/rich-text/Way';
import { trf } from '#/i18n/lookup';
import { Code } from './Code';
import { rawText } from './raw-text';

/**
 * The most lines shown before the rest is folded away.
 */
const LINES = 14;

export function JsonView({ c }: { c: ToolStep }) {
  // Made anew only when `c` is another object, so a step changed in place would keep its old text.
  const text = useMemo(() => rawText(c), [c]);
  const [whole, setWhole] = useState(false);
  const lines = text.split('\n');
  // An empty text still splits into one line, so it never counts as long.
  const isLong = lines.length > LINES;
  // A text of 14 lines is shown whole; one of 15 is cut to its first 14, with an ellipsis on a
  // line of its own. Only the view is cut: the copy button gets all of `text`.
  const shown = isLong && !whole ? `${lines.slice(0, LINES).join('\n')}\n…` : text;
  return (
    <Card style={styles.card}>
      <View style={styles.head}>
        <Text style={styles.title}>Details</Text>
        {text ? <CopyBtn text={text} /> : null}
      </View>
      {text ? (
        <WayBox way="ltr">
          <SidewaysScroll contentStyle={styles.content}>
            <Code>{verbatim(shown)}</Code>
          </SidewaysScroll>
        </WayBox>
      ) : (
        <Text style={styles.nothing}>{c.status === 'running' ? 'Working…' : 'No details.'}</Text>
      )}
      {isLong ? (
        <Press expanded={whole} hitSlop={12} onPress={() => setWhole(!whole)} style={styles.toggle}>
          <Text style={styles.toggleText}>
            {whole ? 'Show less' : verbatim(trf('Show all {n} lines', { n: lines.length }))}
          </Text>
        </Press>
      ) : null}
    </Card>
  );
}

/**
 * The card gives up its own padding and each part brings its own, so the sideways scroller can
 * reach the card's edges.
 */
const styles = themed(() =>
  StyleSheet.create({
    card: { padding: 0 },
    head: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'space-between',
      paddingStart: space(4),
      paddingEnd: space(2),
      minHeight: height.lg,
    },
    title: { ...type.small, fontWeight: weight.medium },
    content: { paddingHorizontal: space(4), paddingBottom: space(4) },
    nothing: { ...type.ui, paddingHorizontal: space(4), paddingBottom: space(4) },
    toggle: { alignSelf: 'flex-start', minHeight: 20, marginHorizontal: space(4), marginBottom: space(4) },
    toggleText: { ...type.small, fontWeight: weight.medium, color: colors.accentStrong },
  }),
);

/*
 * Draws a card's block of code: an optional one-line head above the code, in a bordered box. Both
 * run left to right whatever the language of the app. Long lines aren't cut: the code sits in a
 * sideways scroll, while the head stays outside it and so in place.
 */
import type { NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import { StyleSheet, View } from 'react-native';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { borderW, colors, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { SidewaysScroll } from '#/features/rich-text/SidewaysScroll';
import { textWay, WayBox } from '#/features/rich-text/Way';

/** Copied like any other text, by selecting it. */
export function CodeNode({ n: { code, language, title } }: { n: NodeOf<'code'> }) {
  // A title wins over the language. An empty title counts as none, and without either there is no
  // head.
  const head = title || language;
  return (
    <WayBox way="ltr">
      <View style={styles.box}>
        {head ? (
          <Text
            numberOfLines={1}
            maxFontSizeMultiplier={CHROME_MAX_SCALE}
            style={[styles.head, textWay('ltr')]}
          >
            {verbatim(head)}
          </Text>
        ) : null}
        <SidewaysScroll contentStyle={styles.body}>
          <Text selectable style={[styles.code, textWay('ltr')]}>
            {verbatim(code)}
          </Text>
        </SidewaysScroll>
      </View>
    </WayBox>
  );
}

/**
 * Colours are read inside the function, so they are looked up whenever themed calls it.
 */
const styles = themed(() =>
  StyleSheet.create({
    box: {
      borderRadius: radius.md,
      borderWidth: borderW,
      borderColor: colors.hairline,
      backgroundColor: colors.codeBg,
      overflow: 'hidden',
    },
    head: { ...type.caption, color: colors.textDim, paddingHorizontal: space(3), paddingTop: space(2.5) },
    body: { padding: space(3) },
    code: { ...type.mono, lineHeight: 20 },
  }),
);

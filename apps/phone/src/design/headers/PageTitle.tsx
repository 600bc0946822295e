/*
 * Draws a page's large title, with the lead below it and the `right` node and the page's own
 * button beside it, wrapping when the line is too narrow. Rendering it also takes that button from
 * its context, and the button's width then comes off the room that the title's size is worked out
 * from.
 */
import type { ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { TITLE_MAX_SCALE } from '#/design/text/font-caps';
import { useFontScale } from '#/design/text/font-scale';
import { Text } from '#/design/text/Text';
import { useWordWidth, wordWidth } from '#/design/text/useWordWidth';
import type { Words } from '#/design/text/verbatim';
import { colors, height, space, type } from '#/design/theme';
import { useBesideTitle } from './beside-title';

const GAP = 12;

interface PageTitleProps {
  title: Words;
  lead?: Words;
  right?: ReactNode;
  /** Of the title. */
  testID?: string;
}

/** The large title with which a page's content begins. */
export function PageTitle({ title, lead, right, testID }: PageTitleProps) {
  const button = useBesideTitle();
  const { fontSize, lineHeight } = type.title;
  const flexBasis = useWordWidth(title, fontSize, TITLE_MAX_SCALE);
  // A long word is drawn smaller before it is broken in two, but never smaller than the text below.
  const room = useWindowDimensions().width - 2 * space(4) - (button ? height.lg + GAP : 0);
  const scale = useFontScale(TITLE_MAX_SCALE);
  // The text is enlarged by the font scale when drawn, so the measured width has to be enlarged
  // too. With 300 points of room and a width of 400 at scale 1, the share is 0.75.
  const share = room / (wordWidth(title, fontSize) * scale);
  // Where shrinking would end below the body size, the title keeps its full size and the word may
  // break. A share above 1 never enlarges it.
  const fits = share * scale * fontSize < type.body.fontSize ? 1 : Math.min(1, share);
  return (
    <View style={{ paddingVertical: 8 }}>
      <View style={styles.line}>
        <Text
          role="heading"
          aria-level={1}
          maxFontSizeMultiplier={TITLE_MAX_SCALE}
          testID={testID}
          style={[
            type.title,
            { fontSize: fits * fontSize, lineHeight: fits * lineHeight },
            { flexGrow: 1, flexShrink: 1, flexBasis, minWidth: 0 },
          ]}
        >
          {title}
        </Text>
        {right}
        {button}
      </View>
      {lead ? <Text style={[type.body, { color: colors.textDim, marginTop: 6 }]}>{lead}</Text> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: GAP, rowGap: 8 },
});

/*
 * Draws a page's level 1 heading with an optional element beside it and an optional dimmed text
 * below. The font scale of the heading is capped, while the text below sets no cap here.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { TITLE_MAX_SCALE } from './font-caps';
import { Text } from './Text';
import { colors, type } from './theme';
import type { Words } from './verbatim';

interface PageTitleProps {
  title: Words;
  lead?: Words;
  /**
   * Shares the title's row. The title shrinks and wraps to make room for it.
   */
  right?: ReactNode;
  /** Of the title. */
  testID?: string;
}

/** The large title with which a page's content begins. */
export const PageTitle = ({ title, lead, right, testID }: PageTitleProps) => (
  <View style={{ paddingVertical: 8 }}>
    <View style={{ flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 }}>
      <Text
        role="heading"
        aria-level={1}
        maxFontSizeMultiplier={TITLE_MAX_SCALE}
        testID={testID}
        style={[type.title, { flexShrink: 1 }]}
      >
        {title}
      </Text>
      {right}
    </View>
    {lead ? <Text style={[type.body, { color: colors.textDim, marginTop: 6 }]}>{lead}</Text> : null}
  </View>
);

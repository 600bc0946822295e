import type { ReactNode } from 'react';
import { View } from 'react-native';
import { TITLE_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import type { Words } from '#/design/text/verbatim';
import { colors, type } from '#/design/theme';

interface PageTitleProps {
  title: Words;
  lead?: Words;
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

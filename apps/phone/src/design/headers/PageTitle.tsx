import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { TITLE_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { useWordWidth } from '#/design/text/useWordWidth';
import type { Words } from '#/design/text/verbatim';
import { colors, type } from '#/design/theme';
import { useBesideTitle } from './beside-title';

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
  const wordWidth = useWordWidth(title, type.title.fontSize, TITLE_MAX_SCALE);
  return (
    <View style={{ paddingVertical: 8 }}>
      <View style={styles.line}>
        <Text
          role="heading"
          aria-level={1}
          maxFontSizeMultiplier={TITLE_MAX_SCALE}
          testID={testID}
          style={[type.title, { flexGrow: 1, flexShrink: 1, flexBasis: wordWidth, minWidth: 0 }]}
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
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 12, rowGap: 8 },
});

import type { KnownTab } from '@ruvo/client/remote-browser/tabs';
import { memo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ScrollView } from '#/design/surfaces/scrolling';
import { ROW_MAX_SCALE } from '#/design/text/font-caps';
import { useFontScale } from '#/design/text/font-scale';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import type { BrowserPane } from '#/features/remote-browser/pane/browser-pane';
import { DoneButton } from './DoneButton';

interface HandOverProps {
  pane: BrowserPane;
  tab: KnownTab;
}

/** A longer message scrolls, and the part of a line says so. */
const LINES = 2.4;

/** What the assistant wants its user to do in the page. */
export const HandOver = memo(function HandOver({ pane, tab }: HandOverProps) {
  const mostHeight = LINES * type.small.lineHeight * useFontScale(ROW_MAX_SCALE);
  const [isLonger, setLonger] = useState(false);
  return (
    <View style={styles.card}>
      <ScrollView
        // Who moves by keyboard scrolls with the arrow keys.
        tabIndex={isLonger ? 0 : undefined}
        onContentSizeChange={(_, height) => setLonger(height > mostHeight)}
        style={{ maxHeight: mostHeight }}
      >
        <Text maxFontSizeMultiplier={ROW_MAX_SCALE} style={styles.message}>
          {verbatim(tab.handoff?.message ?? '')}
        </Text>
      </ScrollView>
      <DoneButton pane={pane} tab={tab} />
    </View>
  );
});

const styles = themed(() =>
  StyleSheet.create({
    card: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(3),
      paddingVertical: space(1.5),
      paddingStart: space(3),
      paddingEnd: space(2),
      borderRadius: radius.md,
      backgroundColor: colors.warnSoft,
    },
    message: { ...type.small, color: colors.text },
  }),
);

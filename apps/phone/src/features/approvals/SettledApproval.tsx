import type { TurnApproval } from '@ruvo/client/transcript/turns';
import { StyleSheet, View } from 'react-native';
import Animated, { FadeOut } from 'react-native-reanimated';
import { CheckMark } from '#/design/icons/CheckMark';
import { Glyph } from '#/design/icons/Glyph';
import { fade } from '#/design/motion/entrances';
import { DURATION, motion } from '#/design/motion/motion';
import { Pill } from '#/design/status/Pill';
import { Card } from '#/design/surfaces/Card';
import { ROW_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, height, space, type } from '#/design/theme';
import { approvalResult } from './approval-results';
import { descriptionOf, titleOf } from './approval-words';

interface SettledApprovalProps {
  approval: TurnApproval;
  /** It was answered while it was on screen. */
  isNews: boolean;
}

/** One line: what was asked, and how it ended. */
export function SettledApproval({ approval, isNews }: SettledApprovalProps) {
  const result = approvalResult(approval);
  const description = descriptionOf(approval);
  return (
    <Animated.View
      entering={isNews ? fade(DURATION.base) : undefined}
      exiting={motion(FadeOut.duration(DURATION.base))}
    >
      <Card style={styles.line}>
        {result?.mark === 'check' ? <CheckMark /> : null}
        {result?.mark === 'cross' ? <Glyph name="x" color={colors.textDim} /> : null}
        {/* Two texts, since each may run its own way, and is cut at its own end. */}
        <View style={styles.asked}>
          <Text numberOfLines={1} maxFontSizeMultiplier={ROW_MAX_SCALE} style={[type.small, styles.title]}>
            {titleOf(approval)}
            {description ? verbatim(' ·') : null}
          </Text>
          {description ? (
            <Text
              numberOfLines={1}
              maxFontSizeMultiplier={ROW_MAX_SCALE}
              style={[type.small, styles.description]}
            >
              {verbatim(description)}
            </Text>
          ) : null}
        </View>
        {result ? <Pill label={verbatim(result.text)} tone={result.tone} /> : null}
      </Card>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  line: {
    flexDirection: 'row',
    // On a narrow screen the result takes a line of its own.
    flexWrap: 'wrap',
    alignItems: 'center',
    alignContent: 'center',
    gap: space(2),
    minHeight: height.lg,
    paddingVertical: space(2.5),
  },
  asked: { flexDirection: 'row', gap: space(1), flexGrow: 1, flexShrink: 1, flexBasis: 120 },
  title: { flexShrink: 0, maxWidth: '100%' },
  // Gives way before the title does.
  description: { flexShrink: 1 },
});

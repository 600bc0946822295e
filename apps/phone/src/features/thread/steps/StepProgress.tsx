import type { ToolProgress } from '@ruvo/client/transcript/turns';
import { StyleSheet, View } from 'react-native';
import { ProgressBar } from '#/design/status/ProgressBar';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { textOf, verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { inOwnDigits } from '#/i18n/digits';

/** How far a running step has come. */
export function StepProgress({ percent, message }: ToolProgress) {
  return (
    <View style={styles.progress}>
      {percent === null ? null : (
        <View
          accessible
          role="progressbar"
          aria-label={textOf('Progress')}
          aria-valuemin={0}
          aria-valuemax={100}
          aria-valuenow={percent}
          style={styles.measured}
        >
          <ProgressBar share={percent / 100} />
          <View style={styles.percent}>
            <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.figures}>
              {verbatim(inOwnDigits(`${percent}%`))}
            </Text>
          </View>
        </View>
      )}
      {/* The bar tells its own value. To hear every step of it would be too much. */}
      <Live>
        {message ? (
          <Text numberOfLines={1} style={type.caption}>
            {verbatim(message)}
          </Text>
        ) : null}
      </Live>
    </View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    progress: { gap: 2 },
    measured: { flexDirection: 'row', alignItems: 'center', gap: space(2) },
    // Wide enough for all of them, so that the bar keeps its length.
    percent: { minWidth: 32, alignItems: 'flex-end' },
    figures: { ...type.caption, fontVariant: ['tabular-nums'] },
  }),
);

/*
 * Lays out the details of a step from top to bottom: a bar with a retry button if its result is
 * only partial, then the ToolDetail, then a line that tells how long the step took. The partial
 * result is still shown below the bar, so a failed load doesn't hide what did arrive.
 */
import type { BrowserStepFrame } from '@ruvo/client/transcript/browser-steps';
import type { ToolStep } from '@ruvo/client/transcript/turns';
import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import { fade } from '#/design/motion/entrances';
import { DURATION } from '#/design/motion/motion';
import { FailureBar } from '#/design/status/FailureBar';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { durationText } from '#/i18n/duration-text';
import { tr, trf } from '#/i18n/lookup';
import { stepMs } from './step-detail';
import { stepWords } from './step-words';
import { ToolDetail } from './ToolDetail';

interface OpenedStepProps {
  c: ToolStep;
  frame?: BrowserStepFrame;
  onOpenBrowser?: (stepId: string) => void;
  /** Asks once more for the whole of a result that couldn't be loaded. */
  onRetry: () => void;
}

/** What stands under the row that somebody pressed. */
export function OpenedStep({ c, frame, onOpenBrowser, onRetry }: OpenedStepProps) {
  // A missing duration counts as 0, and neither that nor a real 0 gets a line. The phrase is
  // looked up by itself before it goes into the sentence, which is looked up too.
  const ms = stepMs(c) ?? 0;
  return (
    <Animated.View entering={fade(DURATION.base)} style={styles.detail}>
      {c.result?.partial ? <FailureBar failure="Couldn't load the whole result." onRetry={onRetry} /> : null}
      <ToolDetail c={c} frame={frame} onOpenBrowser={onOpenBrowser} />
      {ms > 0 ? (
        <Text style={type.caption}>
          {verbatim(trf('{what} in {time}', { what: tr(stepWords(c).phrase), time: durationText(ms) }))}
        </Text>
      ) : null}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  detail: { gap: space(2), paddingTop: space(1), paddingBottom: space(3) },
});

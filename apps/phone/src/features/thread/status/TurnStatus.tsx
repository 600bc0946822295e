import { statusLine, workedMs } from '@ruvo/client/transcript/turn-views';
import type { Turn } from '@ruvo/client/transcript/turns';
import { memo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { fade } from '#/design/motion/entrances';
import { DURATION } from '#/design/motion/motion';
import { useHeld } from '#/design/status/useHeld';
import { verbatim } from '#/design/text/verbatim';
import { durationText } from '#/i18n/duration-text';
import { tr } from '#/i18n/lookup';
import { nt } from '#/i18n/notice-texts';
import { say } from '#/i18n/say';
import { CONTEXT_COPY } from './context-copy';
import { DoneLine } from './DoneLine';
import { Shimmer } from './Shimmer';
import { stoppedWords } from './stopped-words';

interface TurnStatusProps {
  t: Turn;
  /** A step that can be seen is at work, and says so itself. */
  stepRuns: boolean;
}

/** What passes sooner isn't worth a word: a summary, or the time between two steps. */
const TOLD_AFTER_MS = 400;

/** What an answer is doing, or how it ended. It keeps its place while there is nothing to say. */
export const TurnStatus = memo(({ t, stepRuns }: TurnStatusProps) => {
  const { status, steps, compacting, approvals, thinking, thinkingLive } = t;
  const live = status === 'streaming';
  const [beganLive] = useState(live);
  const asks = approvals?.some(({ state }) => state === 'pending') ?? false;
  const isSummarizing = useHeld(live && compacting === true && !asks, TOLD_AFTER_MS);
  const isBetween = useHeld(live && !stepRuns, TOLD_AFTER_MS);
  const isTold = live && !stepRuns && (isBetween || steps.length === 0);
  const thinks = tr('Thinking…');
  const working = isSummarizing ? tr(CONTEXT_COPY.summarizing) : isTold ? (statusLine(t, say) ?? thinks) : '';
  // The panel below says so already.
  const isSaid = working === thinks && thinking && thinkingLive;
  // What failed while it was watched keeps the place, or its text would jump.
  if (status === 'error' && !beganLive) return null;
  if (live) return <Shimmer text={verbatim(isSaid ? '' : working)} />;
  return (
    <View style={styles.slot}>
      {status === 'error' ? null : (
        <Animated.View entering={beganLive ? fade(DURATION.base) : undefined}>
          <Ending t={t} still={!beganLive} />
        </Animated.View>
      )}
    </View>
  );
});

function Ending({ t, still }: { t: Turn; still: boolean }) {
  if (t.status === 'stopped') return <DoneLine label={stoppedWords(t)} tone="muted" />;
  if (t.resumed) return <DoneLine label={verbatim(nt('restartedResumed'))} tone="muted" />;
  const worked = workedMs(t) ?? 0;
  return <DoneLine label="Done" detail={worked >= 1000 ? durationText(worked) : undefined} still={still} />;
}

const styles = StyleSheet.create({ slot: { minHeight: 20 } });

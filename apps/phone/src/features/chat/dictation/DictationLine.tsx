/*
 * Shows a single row beside the composer: what dictation is doing while it listens or turns a
 * recording into text, otherwise the hint it has left, otherwise nothing. No state is kept here.
 * The controls from useDictation carry the mode and the hint in, and the buttons call back into
 * them, which changes what is drawn next. Work goes before hints, so an error that is reported
 * while it still listens shows up only once the mode is idle again.
 */
import { memo } from 'react';
import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import { Button } from '#/design/buttons/Button';
import { IconButton } from '#/design/buttons/IconButton';
import { fade } from '#/design/motion/entrances';
import { Spinner } from '#/design/status/Spinner';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, height, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { hintText } from '#/features/voice/hint-text';
import { dt } from '#/i18n/dictation-texts';
import { HAS_APP_SETTINGS } from '#/platform/app-settings';
import type { DictationControls } from './useDictation';
import { VoiceBars } from './VoiceBars';

interface DictationLineProps {
  dictation: DictationControls;
}

/** Says beside the composer what dictation does, or why it doesn't. */
export const DictationLine = memo(({ dictation }: DictationLineProps) => {
  const { mode, listening, hint } = dictation;
  // "starting" doesn't count as busy. Its hint was cleared at the same moment, so the row stays
  // empty until it listens.
  const isBusy = listening || mode === 'importing';
  // The outer element stays mounted when it is empty, and then leaves the layout so that it takes
  // no room. The key makes a new mode or hint fade in afresh; two "raw" hints share a key, so the
  // second only swaps the text.
  return (
    <Live style={!isBusy && !hint && { position: 'absolute' }}>
      {isBusy || hint ? (
        <Animated.View key={isBusy ? mode : hint?.key} entering={fade()} style={styles.line}>
          {isBusy ? <Doing dictation={dictation} /> : <Hint dictation={dictation} />}
        </Animated.View>
      ) : null}
    </Live>
  );
});

/**
 * Only a recording gets a button here, because endMemo does nothing unless the mode is
 * "importing".
 */
const Doing = ({ dictation: { listening, level, onDevice, endMemo } }: DictationLineProps) => (
  <>
    {listening ? <VoiceBars level={level} /> : <Spinner size={14} color={colors.textDim} />}
    <Text style={styles.text}>
      {verbatim(dt(listening ? 'listening' : onDevice ? 'transcribing' : 'transcribingAway'))}
    </Text>
    {listening ? null : (
      <IconButton glyph="x" size={height.sm} label={verbatim(dt('stopDictation'))} onPress={endMemo} />
    )}
  </>
);

function Hint({ dictation: { hint, openSettings, dismissHint } }: DictationLineProps) {
  // The caller has checked this already, but the type of the controls still allows null.
  if (!hint) return null;
  return (
    <>
      <Text style={styles.text}>{verbatim(hintText(hint))}</Text>
      {hint.settings && HAS_APP_SETTINGS ? (
        <Button
          kind="ghost"
          size="sm"
          title={verbatim(dt('settings'))}
          accessibilityLabel={verbatim(dt('openSettings'))}
          onPress={openSettings}
        />
      ) : null}
      <IconButton glyph="x" size={height.sm} label={verbatim(dt('dismiss'))} onPress={dismissHint} />
    </>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    line: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(2),
      minHeight: height.sm,
      paddingHorizontal: space(3),
    },
    text: { ...type.small, flex: 1 },
  }),
);

/*
 * Lets somebody choose how much Ruvo asks before acting, with a line on the current mode and a
 * longer explanation on demand. The chosen mode comes in from the settings and a new choice goes
 * out through `patchSettings`; only whether the explanation is open is kept here. A change
 * therefore shows once the `mode` passed in has changed.
 */
import { REVIEW_MODES, type ReviewMode, reviewModeInfo } from '@ruvo/protocol/safety/review-modes';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { IconButton } from '#/design/buttons/IconButton';
import { Segmented } from '#/design/fields/Segmented';
import { fade } from '#/design/motion/entrances';
import { Card } from '#/design/surfaces/Card';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { MODE_LINE } from '#/features/approvals/mode-words';
import { patchSettings } from '#/features/settings/patch-settings';
import { named } from '#/i18n/joined';
import { tr } from '#/i18n/lookup';

/**
 * Built once from the protocol's list, so the options and their order follow it. Only `auto`
 * carries a warning tone.
 */
const MODES = REVIEW_MODES.map(({ value, short }) => ({
  value,
  label: short,
  tone: value === 'auto' ? ('warn' as const) : undefined,
}));

/** How much Ruvo asks before it acts. Nothing counts as chosen while that isn't known. */
export function ModeCard({ mode }: { mode: ReviewMode | undefined }) {
  const [isExplained, setExplained] = useState(false);
  // This is called even when `mode` is undefined, so its result alone doesn't prove that a mode is
  // set. Each use below checks `mode` first; without that, a mode could look chosen before the
  // settings have loaded.
  const { value, label, description } = reviewModeInfo(mode);
  return (
    <Card style={styles.mode}>
      <Segmented
        acts
        label="Approvals"
        value={mode && value}
        options={MODES}
        onChange={(reviewMode) => void patchSettings({ reviewMode })}
      />
      <View style={styles.line}>
        <Live style={{ flex: 1 }}>{mode ? <Text style={type.small}>{MODE_LINE[value]}</Text> : null}</Live>
        <IconButton
          icon="information-circle-outline"
          label="More"
          active={isExplained}
          onPress={() => setExplained(!isExplained)}
        />
      </View>
      {isExplained && mode ? (
        <Animated.View entering={fade()} style={styles.more}>
          <Text style={type.small}>{verbatim(named(tr(label), tr(description)))}</Text>
          <Text style={type.small}>
            Ruvo never reads its own protected secrets or operates the Ruvo app itself, in any mode. You can
            also change this for one chat from the chat screen.
          </Text>
        </Animated.View>
      ) : null}
    </Card>
  );
}

const styles = StyleSheet.create({
  mode: { gap: space(2) },
  line: { flexDirection: 'row', alignItems: 'center', gap: space(2) },
  more: { gap: space(2) },
});

import { zoneLabel } from '@ruvo/client/time/time-formats';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { IconButton } from '#/design/buttons/IconButton';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, height, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { layoutIsRtl } from '#/platform/locale';
import { setCalendar } from './calendar-state';

/** Turns the pages of the calendar. */
export function PageRow({ onTurn }: { onTurn: (pages: 1 | -1) => void }) {
  const [zone] = useState(() => zoneLabel().short);
  const [back, on] = layoutIsRtl()
    ? (['chevron-forward', 'chevron-back'] as const)
    : (['chevron-back', 'chevron-forward'] as const);
  return (
    <View style={styles.row}>
      <IconButton
        icon={back}
        label="Previous"
        size={height.chip}
        color={colors.text}
        onPress={() => onTurn(-1)}
      />
      <Button
        kind="secondary"
        size="sm"
        title="Today"
        accessibilityLabel="Go to today"
        onPress={() => setCalendar({ anchor: null })}
      />
      <IconButton icon={on} label="Next" size={height.chip} color={colors.text} onPress={() => onTurn(1)} />
      <Text numberOfLines={1} maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.zone}>
        {verbatim(zone)}
      </Text>
    </View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    row: { flexDirection: 'row', alignItems: 'center', gap: space(3), marginStart: -space(1) },
    zone: { ...type.caption, marginStart: 'auto', flexShrink: 1 },
  }),
);

/*
 * Holds the buttons that turn the page or go back to today, a spinner for slow loads and the short
 * name of the time zone. Turning is left to the parent, which knows the view; going to today is
 * written to the calendar state directly.
 */
import { zoneLabel } from '@ruvo/client/time/time-formats';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { IconButton } from '#/design/buttons/IconButton';
import { Spinner } from '#/design/status/Spinner';
import { useHeld } from '#/design/status/useHeld';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, height, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { clock } from '#/platform/clock';
import { layoutIsRtl } from '#/platform/locale';
import { setCalendar } from './calendar-state';

interface PageRowProps {
  onTurn: (pages: 1 | -1) => void;
  /** The events of the page aren't known yet. */
  isLoading: boolean;
}

/** What passes sooner would only flash. */
const SLOW_MS = 400;

/** Turns the pages of the calendar. */
export function PageRow({ onTurn, isLoading }: PageRowProps) {
  const isSlow = useHeld(isLoading, SLOW_MS);
  // Only the icons change sides, not the actions: the first button turns by -1 in either direction
  // of writing. In a right-to-left row it stands on the right, so its arrow has to point right.
  const [back, on] = layoutIsRtl()
    ? (['chevron-forward', 'chevron-back'] as const)
    : (['chevron-back', 'chevron-forward'] as const);
  // Today sets more than the anchor: if that is null already, the sought time still changes and
  // brings the days back to the present hour.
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
        onPress={() => setCalendar({ anchor: null, sought: { time: clock.now(), allDay: false } })}
      />
      <IconButton icon={on} label="Next" size={height.chip} color={colors.text} onPress={() => onTurn(1)} />
      {isSlow ? <Spinner size={16} color={colors.textDim} label="Loading…" /> : null}
      <Text numberOfLines={1} maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.zone}>
        {verbatim(zoneLabel().short)}
      </Text>
    </View>
  );
}

/**
 * The automatic margin pushes the zone to the far end. It may shrink, so a long name is cut to its
 * one line before it crowds the buttons.
 */
const styles = themed(() =>
  StyleSheet.create({
    row: { flexDirection: 'row', alignItems: 'center', gap: space(3), marginStart: -space(1) },
    zone: { ...type.caption, marginStart: 'auto', flexShrink: 1 },
  }),
);

/*
 * Shows the legs of a transit way as a column of rows, in the order in which they come. A row has
 * a mark at its start, an icon for a walk or a coloured badge for a ride, and beside it the words
 * that map-words makes from the leg, with the departure time if there is one. A ride gets a second
 * line with its facts; a walk gets none, since its title already holds its minutes and its end.
 */
import type { MapLeg } from '@ruvo/client/results/map';
import { StyleSheet, View } from 'react-native';
import { Icon } from '#/design/icons/Icon';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { useFontScale } from '#/design/text/font-scale';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, size, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { FirstLine } from '#/features/thread/steps/FirstLine';
import { tr } from '#/i18n/lookup';
import { LEG_NAMES, rideFacts, rideText, walkText } from './map-words';

/**
 * Room for the mark at the normal font scale. Rows share it, so their texts start at the same
 * edge, whether an icon or a badge stands before them.
 */
const MARK_WIDTH = 56;

/** The parts of a way with buses and trains. */
export const Legs = ({ legs }: { legs: MapLeg[] }) => (
  <View style={styles.legs}>
    {legs.map((leg, index) => (
      <Leg key={index} leg={leg} />
    ))}
  </View>
);

function Leg({ leg }: { leg: MapLeg }) {
  const isWalk = leg.mode === 'walk';
  // Takes the same limit as the badge's maxFontSizeMultiplier, so the room and the letters in it
  // grow together: a scale of 1.25 makes 70 of the 56.
  const markWidth = MARK_WIDTH * useFontScale(CHROME_MAX_SCALE);
  return (
    <View style={styles.leg}>
      <View style={[styles.mark, { width: markWidth }]}>
        <FirstLine height={type.ui.lineHeight}>
          {isWalk ? <Icon name="walk-outline" size={18} color={colors.textDim} /> : <LineBadge leg={leg} />}
        </FirstLine>
      </View>
      <View style={styles.texts}>
        <View style={styles.head}>
          <Text style={[styles.title, isWalk && styles.walk]}>
            {verbatim(isWalk ? walkText(leg) : rideText(leg))}
          </Text>
          {leg.depart ? <Text style={styles.time}>{verbatim(leg.depart)}</Text> : null}
        </View>
        {isWalk ? null : <Text style={type.small}>{verbatim(rideFacts(leg))}</Text>}
      </View>
    </View>
  );
}

/** In the line's own colours, as it shows on the bus. */
function LineBadge({ leg: { mode, route, color, text_color } }: { leg: MapLeg }) {
  // The two colours are chosen as a pair. A text_color without a color is passed over, because it
  // could be unreadable on the accent; a color without a text_color gets white letters.
  const [background, foreground] = color ? [color, text_color ?? '#FFFFFF'] : [colors.accent, colors.surface];
  return (
    <View style={[styles.badge, { backgroundColor: background }]}>
      <Text
        numberOfLines={1}
        maxFontSizeMultiplier={CHROME_MAX_SCALE}
        style={[styles.line, { color: foreground }]}
      >
        {verbatim(route ?? tr(LEG_NAMES[mode]))}
      </Text>
    </View>
  );
}

/**
 * The badge can't grow past its mark, so a long route name is cut to one line there and doesn't
 * push the texts aside.
 */
const styles = themed(() =>
  StyleSheet.create({
    legs: { gap: space(4) },
    leg: { flexDirection: 'row', gap: space(3) },
    mark: { alignItems: 'flex-start' },
    badge: { maxWidth: '100%', paddingVertical: 2, paddingHorizontal: space(2), borderRadius: radius.xs },
    line: { fontSize: size.caption, lineHeight: 16, fontWeight: weight.semibold },
    texts: { flex: 1, minWidth: 0, gap: 2 },
    // A time that needs much room, with its day and its platform, stands on a line of its own.
    head: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space(3) },
    title: { ...type.ui, flexGrow: 1, flexShrink: 1, flexBasis: '60%', fontWeight: weight.medium },
    walk: { fontWeight: weight.regular, color: colors.textDim },
    time: { ...type.ui, color: colors.textDim, fontVariant: ['tabular-nums'] },
  }),
);

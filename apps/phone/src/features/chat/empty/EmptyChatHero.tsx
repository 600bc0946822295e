/*
 * Greets in an empty chat with the mascot, a title and a lead, above whatever children the caller
 * passes. The height that the scroll view reports sets one flag, and that flag picks the
 * arrangement: a column with glow, large mascot and lead, or a row of small mascot and short title
 * without the other two. The children stand outside the part that is keyed by the flag, so a
 * change of arrangement mounts the greeting anew but not them.
 */
import { type PropsWithChildren, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { PrismGlow } from '#/design/brand/PrismGlow';
import { fade } from '#/design/motion/entrances';
import { ScrollView } from '#/design/surfaces/scrolling';
import { TITLE_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import type { Words } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { WavingRuvo } from './WavingRuvo';

interface EmptyChatHeroProps extends PropsWithChildren {
  title?: Words;
  /**
   * Shows only while there is room, so nothing may be said here alone.
   */
  lead?: Words;
}

/** Less room than this, and the mascot stands beside the title. */
const ROOMY = 440;
/**
 * Also sets the offset in `styles.glow`: a glow of 220 begins at the middle of the mascot's box
 * and moves back by 110, which centres it there.
 */
const GLOW = 220;

/** Greets whoever opens an empty chat. Its children are what they could begin with. */
export function EmptyChatHero({
  title = 'What should Ruvo do?',
  lead = 'Ask for anything, or start with one of these.',
  children,
}: EmptyChatHeroProps) {
  // Tall until the first layout says otherwise. A height of 440 keeps it so, 439 switches to the
  // row. Layouts that stay on one side of the limit leave the key as it is, so the greeting
  // doesn't fade in again.
  const [isRoomy, setRoomy] = useState(true);
  return (
    <ScrollView
      onLayout={({ nativeEvent }) => setRoomy(nativeEvent.layout.height >= ROOMY)}
      contentContainerStyle={[styles.hero, isRoomy && styles.roomy]}
      showsVerticalScrollIndicator={false}
    >
      {/* A keyboard takes the room in a moment: the greeting comes anew rather than jump. */}
      <Animated.View
        key={isRoomy ? 'above' : 'beside'}
        entering={fade()}
        style={[styles.greeting, !isRoomy && styles.beside]}
      >
        <View>
          {isRoomy ? <PrismGlow size={GLOW} style={styles.glow} /> : null}
          <WavingRuvo size={isRoomy ? 112 : 56} />
        </View>
        <Text
          role="heading"
          aria-level={2}
          maxFontSizeMultiplier={TITLE_MAX_SCALE}
          style={isRoomy ? styles.title : styles.shortTitle}
        >
          {title}
        </Text>
        {isRoomy ? <Text style={styles.lead}>{lead}</Text> : null}
      </Animated.View>
      {children}
    </ScrollView>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    hero: {
      flexGrow: 1,
      alignItems: 'center',
      justifyContent: 'center',
      gap: space(3),
      paddingVertical: space(2),
      paddingHorizontal: space(4),
    },
    roomy: { gap: space(6), paddingVertical: space(8) },
    greeting: { alignItems: 'center' },
    beside: { flexDirection: 'row', gap: space(2) },
    // The light is larger than what it falls on.
    glow: { position: 'absolute', top: '50%', start: '50%', margin: -GLOW / 2 },
    title: { ...type.title2, marginTop: space(3), textAlign: 'center' },
    shortTitle: { ...type.title3, flexShrink: 1 },
    lead: { ...type.body, maxWidth: 320, marginTop: space(1), color: colors.textDim, textAlign: 'center' },
  }),
);

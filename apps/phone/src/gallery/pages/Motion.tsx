/*
 * Plays the entrance animations, and shows the spinners and the check mark beside them. A single
 * counter drives the replay: the button raises it, and both the list of entrances and the check
 * mark use it as their React key. The spinners have no such key and simply go on turning.
 */
import { useState } from 'react';
import { View } from 'react-native';
import Animated from 'react-native-reanimated';
import { Button } from '#/design/buttons/Button';
import { CheckMark } from '#/design/icons/CheckMark';
import { cardIn, fade, pop, rise } from '#/design/motion/entrances';
import { Spinner } from '#/design/status/Spinner';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, space, type } from '#/design/theme';
import { Specimen } from '#/gallery/Specimen';

const ENTRANCES = { rise, pop, cardIn, fade };

/**
 * Entrances play when a view mounts, so a re-render alone would not repeat them. Going from round
 * 0 to 1 changes the key, which makes React throw the old views away and mount new ones.
 */
export function Motion() {
  const [round, setRound] = useState(0);
  return (
    <>
      <Specimen title="Entrances">
        <View key={round} style={{ gap: space(2) }}>
          {Object.entries(ENTRANCES).map(([name, entrance]) => (
            <Animated.View
              key={name}
              entering={entrance()}
              style={{ padding: space(3), borderRadius: radius.md, backgroundColor: colors.hover }}
            >
              <Text style={type.ui}>{verbatim(name)}</Text>
            </Animated.View>
          ))}
        </View>
        <Button
          title={verbatim('Once more')}
          kind="secondary"
          small
          onPress={() => setRound((count) => count + 1)}
        />
      </Specimen>
      <Specimen title="At work, and done" across>
        <Spinner color={colors.textDim} />
        <Spinner color={colors.accent} size={32} />
        <CheckMark key={round} size={32} />
      </Specimen>
    </>
  );
}

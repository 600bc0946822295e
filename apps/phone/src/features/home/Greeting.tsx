import { useMemo } from 'react';
import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import { TITLE_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { friendlyFirstName } from '#/i18n/first-name';
import { useStore } from '#/state/account/account-store';
import { greeting } from './greeting';
import { GROWING } from './Orb';

/** A long name needs a line and a half of its own. */
const LINES = 3;

/** Says hello, and makes way for whatever is said next. It still names the page then. */
export function Greeting({ hidden }: { hidden: boolean }) {
  const name = useStore(({ user }) => friendlyFirstName(user?.name, user?.email));
  const text = useMemo(() => greeting(new Date().getHours(), name), [name]);
  return (
    <Animated.View style={[styles.room, hidden && styles.gone, GROWING]}>
      <Text
        role="heading"
        aria-level={1}
        numberOfLines={LINES}
        maxFontSizeMultiplier={TITLE_MAX_SCALE}
        style={styles.text}
      >
        {verbatim(text)}
      </Text>
    </Animated.View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    room: {
      maxWidth: '100%',
      maxHeight: LINES * 34 * TITLE_MAX_SCALE + space(5),
      marginBottom: -space(1),
      opacity: 1,
      overflow: 'hidden',
    },
    gone: { maxHeight: 0, opacity: 0 },
    // Some fonts draw a "g" below its line.
    text: { ...type.title, paddingTop: space(4), paddingBottom: space(1), textAlign: 'center' },
  }),
);

import { StyleSheet } from 'react-native';
import Animated, { FadeOut } from 'react-native-reanimated';
import { Icon } from '#/design/icons/Icon';
import { fade } from '#/design/motion/entrances';
import { DURATION, motion } from '#/design/motion/motion';
import { useHeld } from '#/design/status/useHeld';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { tr, trn } from '#/i18n/lookup';

const HELD_FOR = 1000;

interface OfflineBarProps {
  online: boolean;
  /** How many messages wait to be sent. */
  waiting: number;
}

function textFor({ online, waiting }: OfflineBarProps): string {
  if (online) {
    return trn(waiting, 'one:Sending {n} waiting message…|other:Sending {n} waiting messages…');
  }
  if (waiting === 0) {
    return tr("No signal. Messages you write are kept and sent when you're back online.");
  }
  return trn(
    waiting,
    "one:No signal. {n} message is waiting and will send when you're back online.|other:No signal. {n} messages are waiting and will send when you're back online.",
  );
}

/** Tells that the signal is gone, and what becomes of messages until it is back. */
export function OfflineBar({ online, waiting }: OfflineBarProps) {
  // Every message waits for a moment on its way.
  if (!useHeld(!online || waiting > 0, HELD_FOR)) return null;
  const icon = online ? 'cloud-upload-outline' : 'cloud-offline-outline';
  return (
    <Animated.View
      role="alert"
      aria-live="polite"
      entering={fade(DURATION.base)}
      exiting={motion(FadeOut.duration(DURATION.fast))}
      style={styles.bar}
    >
      <Icon name={icon} size={16} color={colors.warnText} />
      <Text style={styles.text}>{verbatim(textFor({ online, waiting }))}</Text>
    </Animated.View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    bar: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(2),
      paddingVertical: space(2),
      paddingHorizontal: space(3),
      borderRadius: radius.md,
      backgroundColor: colors.warnSoft,
    },
    text: { ...type.small, flex: 1, color: colors.warnText },
  }),
);

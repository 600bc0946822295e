import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { fade } from '#/design/motion/entrances';
import { Skeleton } from '#/design/status/Skeleton';
import { useHeld } from '#/design/status/useHeld';
import { textOf } from '#/design/text/verbatim';
import { height, radius, space } from '#/design/theme';

/** What passes sooner isn't worth drawing: most chats are kept on the device. */
const PATIENCE_MS = 100;

/** A conversation that is still loading: two messages with an answer to each. One that loads at once never shows it. */
export function ChatSkeleton() {
  if (!useHeld(true, PATIENCE_MS)) return null;
  return (
    <Animated.View
      accessible
      role="progressbar"
      aria-label={textOf('Loading chat')}
      entering={fade()}
      style={styles.turns}
    >
      <Message width="62%" />
      <Answer lines={['92%', '100%', '78%']} />
      <Message width="48%" />
      <Answer lines={['100%', '66%']} />
    </Animated.View>
  );
}

type Share = `${number}%`;

const Message = ({ width }: { width: Share }) => (
  <Skeleton width={width} height={height.lg} radius={radius.bubble} style={{ alignSelf: 'flex-end' }} />
);

const Answer = ({ lines }: { lines: Share[] }) => (
  <View style={styles.lines}>
    {lines.map((width) => (
      <Skeleton key={width} width={width} height={14} />
    ))}
  </View>
);

const styles = StyleSheet.create({
  turns: { gap: space(5), padding: space(4), paddingTop: space(6) },
  lines: { gap: 10 },
});

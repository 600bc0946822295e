/*
 * Lays out the card that the inbox's items share: an icon beside a heading and the children, and a
 * row of buttons below. A tap doesn't call an action's handler directly but gives it to the
 * `press` function of `AnswerRow`, so the row stands between the finger and the answer.
 */
import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { Button, type ButtonProps } from '#/design/buttons/Button';
import type { IconName } from '#/design/icons/Icon';
import { IconTile } from '#/design/icons/IconTile';
import { RESIZING } from '#/design/motion/resizing';
import { Stagger } from '#/design/motion/Stagger';
import { Card } from '#/design/surfaces/Card';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import type { Words } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { AnswerRow } from '#/features/approvals/AnswerRow';

interface InboxCardProps extends PropsWithChildren {
  /** Its place in the list. */
  index: number;
  icon: IconName;
  /**
   * Colours the icon's tile and nothing else. Without it the text colour is used.
   */
  color?: string;
  /**
   * Also spoken with each button's label, so that a screen reader can tell the "Open chat" of one
   * card from that of the next.
   */
  title: Words;
  /** By default as many as it needs: the end of a site's name tells whose it is. */
  titleLines?: number;
  /** The last one is what most people want. */
  actions: InboxAction[];
}

/**
 * Spread over the card's own button props, so an `accessibilityLabel` given here replaces the
 * spoken default. `onPress` is taken out first and wrapped; without one the button does nothing.
 */
interface InboxAction
  extends Pick<ButtonProps, 'accessibilityLabel' | 'busy' | 'disabled' | 'icon' | 'kind' | 'onPress'> {
  /**
   * Serves as the button's React key too, so the titles within one card have to differ.
   */
  title: string;
}

/** Something that waits, and the way to it. Its children say more of it. */
export const InboxCard = ({
  index,
  icon,
  color = colors.text,
  title,
  titleLines,
  actions,
  children,
}: InboxCardProps) => (
  <Animated.View layout={RESIZING}>
    <Stagger i={index}>
      <Card style={styles.card}>
        <View style={styles.head}>
          <IconTile icon={icon} color={color} />
          <View style={styles.texts}>
            <Text role="heading" aria-level={3} numberOfLines={useMostLines(titleLines)} style={type.heading}>
              {title}
            </Text>
            {children}
          </View>
        </View>
        <AnswerRow style={styles.actions}>
          {(press) =>
            actions.map(({ onPress = () => {}, ...action }) => (
              <Button
                key={action.title}
                size="md"
                accessibilityLabel={speak(action.title, title)}
                {...action}
                onPress={() => press(onPress)}
              />
            ))
          }
        </AnswerRow>
      </Card>
    </Stagger>
  </Animated.View>
);

const styles = StyleSheet.create({
  card: { gap: space(3) },
  head: { flexDirection: 'row', gap: space(3) },
  texts: { flex: 1, gap: space(1) },
  actions: { justifyContent: 'flex-end' },
});

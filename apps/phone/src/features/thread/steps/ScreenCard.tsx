/*
 * Draws a screen as a card in three parts: a bar with the owner and perhaps an address, the
 * picture, and perhaps a footer. BrowserMini and ComputerShot fill it with their own pictures and
 * words. The card is built first, and then wrapped in a Press if there is something to do when it
 * is pressed.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Press, type PressProps } from '#/design/buttons/Press';
import { Icon, type IconName } from '#/design/icons/Icon';
import { Card } from '#/design/surfaces/Card';
import { SiteName } from '#/design/text/SiteName';
import { Text } from '#/design/text/Text';
import type { Words } from '#/design/text/verbatim';
import { colors, radius, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { PageSkeleton } from './PageSkeleton';

/**
 * Apart from `onPress`, the props picked here go straight to Press, so they do nothing on a card
 * that can't be pressed.
 */
interface ScreenCardProps
  extends Pick<PressProps, 'onPress' | 'disabled' | 'accessibilityLabel' | 'accessibilityHint'> {
  icon: IconName;
  /** Whose screen it is. */
  owner: Words;
  /** The site that it shows. */
  address?: string;
  /** Null until there is one. */
  picture: ReactNode;
  footer?: Words;
  /**
   * Shown only together with `footer`.
   */
  footerIcon?: IconName;
}

/** Somebody's screen as a step left it. */
export function ScreenCard({
  icon,
  owner,
  address,
  picture,
  footer,
  footerIcon,
  onPress,
  ...press
}: ScreenCardProps) {
  // The skeleton steps in for null and undefined alone; `false` or an empty string would leave the
  // area blank. Without a footer the picture is the last part, so it takes on the card's rounded
  // bottom corners itself.
  const card = (
    <Card style={styles.card}>
      <View style={styles.bar}>
        <Icon name={icon} size={16} color={colors.textDim} />
        <Text numberOfLines={1} style={styles.owner}>
          {owner}
        </Text>
        {address ? (
          <View style={styles.address}>
            <Icon name="lock-closed" size={10} color={colors.textFaint} />
            <SiteName style={styles.addressText}>{address}</SiteName>
          </View>
        ) : null}
      </View>
      <View style={[styles.picture, !footer && styles.last]}>{picture ?? <PageSkeleton />}</View>
      {footer ? (
        <View style={styles.bar}>
          <Text numberOfLines={1} style={styles.footer}>
            {footer}
          </Text>
          {footerIcon ? <Icon name={footerIcon} size={14} color={colors.textFaint} /> : null}
        </View>
      ) : null}
    </Card>
  );
  if (!onPress) return card;
  // The radius is the one that `last` uses.
  return (
    <Press {...press} scale={0.99} dim={false} onPress={onPress} style={{ borderRadius: radius.lg }}>
      {card}
    </Press>
  );
}

/**
 * The picture's height follows from its width, at 320 wide it is 200 high, so the card doesn't
 * jump when the skeleton gives way to an image. Images placed with `absoluteFill` rely on that
 * height, having none of their own to give. `marginStart: 'auto'` pushes the address to the far
 * end of the bar.
 */
const styles = themed(() =>
  StyleSheet.create({
    card: { padding: 0 },
    bar: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(2),
      minHeight: 40,
      paddingHorizontal: space(4),
    },
    owner: { ...type.small, flexShrink: 1, fontWeight: weight.medium, color: colors.text },
    address: {
      flexDirection: 'row',
      flexShrink: 1,
      alignItems: 'center',
      gap: space(1),
      minHeight: 24,
      marginStart: 'auto',
      paddingHorizontal: space(2),
      borderRadius: radius.full,
      backgroundColor: colors.hover,
    },
    addressText: { ...type.caption, flexShrink: 1 },
    picture: { aspectRatio: 1.6, overflow: 'hidden', backgroundColor: colors.paper },
    last: { borderBottomStartRadius: radius.lg, borderBottomEndRadius: radius.lg },
    footer: { ...type.small, flex: 1 },
  }),
);

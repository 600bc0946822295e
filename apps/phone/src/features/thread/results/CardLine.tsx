import type { PropsWithChildren, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { MIN_HIT } from '#/design/buttons/touch-area';
import { Icon } from '#/design/icons/Icon';
import type { Words } from '#/design/text/verbatim';
import { colors, radius, space, type } from '#/design/theme';
import { FirstLine } from '#/features/thread/steps/FirstLine';
import { openLink } from './open-link';

interface CardLineProps extends PropsWithChildren {
  /** A badge with a number or an icon. */
  mark: ReactNode;
  /** Where it leads; without one it is only read. */
  link?: string;
  /** What a screen reader says of one that leads somewhere. */
  label?: Words;
}

/** One of several things in a card, with a mark before it. */
export function CardLine({ mark, link, label, children }: CardLineProps) {
  const content = (
    <>
      <FirstLine height={type.ui.lineHeight}>{mark}</FirstLine>
      <View style={styles.content}>{children}</View>
      <FirstLine height={type.ui.lineHeight}>
        {/* Without a link it still takes its room: what stands before it lines up in all of them. */}
        <Icon name="open-outline" size={16} color={link ? colors.textFaint : 'transparent'} />
      </FirstLine>
    </>
  );
  if (!link) return <View style={styles.line}>{content}</View>;
  return (
    <Press
      role="link"
      scale={0.99}
      accessibilityLabel={label}
      onPress={() => openLink(link)}
      style={styles.line}
    >
      {content}
    </Press>
  );
}

const styles = StyleSheet.create({
  line: {
    flexDirection: 'row',
    gap: space(3),
    minHeight: MIN_HIT,
    paddingVertical: space(2.5),
    borderRadius: radius.sm,
  },
  content: { flex: 1, minWidth: 0 },
});

/*
 * Draws the card of one place reminder: a location icon, the title and body, and a cross. The
 * whole card is a single button, so a press anywhere on it calls onDismiss, and the cross is only
 * a picture without a handler of its own. It keeps no reminder state; whoever renders it decides
 * what follows a dismissal.
 */
import { StyleSheet, View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { Icon } from '#/design/icons/Icon';
import { IconTile } from '#/design/icons/IconTile';
import { ROW_MAX_SCALE } from '#/design/text/font-caps';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { verbatim } from '#/design/text/verbatim';
import { colors, depth, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';

interface PlaceNoticeProps {
  title: string;
  body: string;
  onDismiss: () => void;
}

export function PlaceNotice({ title, body, onDismiss }: PlaceNoticeProps) {
  // The title is held to two lines, while the body's limit comes from this hook.
  const bodyLines = useMostLines(8);
  return (
    <Press
      scale={0.98}
      accessibilityLabel={speak(verbatim(title), verbatim(body), 'Dismiss')}
      onPress={onDismiss}
      style={styles.notice}
    >
      <IconTile icon="location-outline" size={40} />
      <View style={styles.texts}>
        <Text numberOfLines={2} maxFontSizeMultiplier={ROW_MAX_SCALE} style={type.heading}>
          {verbatim(title)}
        </Text>
        {/* It reminds only of what can be read. */}
        <Text numberOfLines={bodyLines} maxFontSizeMultiplier={ROW_MAX_SCALE} style={styles.body}>
          {verbatim(body)}
        </Text>
      </View>
      <Icon name="close" size={16} color={colors.textDim} />
    </Press>
  );
}

/**
 * Order matters in these styles: `body` sets its dim colour after spreading type.body, so that
 * colour wins.
 */
const styles = themed(() =>
  StyleSheet.create({
    notice: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(3),
      padding: space(3),
      paddingEnd: space(4),
      borderRadius: radius.lg,
      backgroundColor: colors.float,
      ...depth.e2,
    },
    texts: { flex: 1 },
    body: { ...type.body, color: colors.textDim },
  }),
);

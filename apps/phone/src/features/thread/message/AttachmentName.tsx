/*
 * Draws a file's name on one line in a chip, behind a document icon. A name that is too long is
 * cut in its middle, so its beginning and its extension stay readable.
 */
import { StyleSheet, View } from 'react-native';
import { Icon } from '#/design/icons/Icon';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, height, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';

/** A file that went with a message, until files have pictures. */
export const AttachmentName = ({ name }: { name: string }) => (
  <View style={styles.chip}>
    <Icon name="document-outline" size={16} color={colors.textDim} />
    <Text numberOfLines={1} ellipsizeMode="middle" style={styles.name}>
      {verbatim(name)}
    </Text>
  </View>
);

/**
 * The chip is at most as wide as its parent, and the name shrinks inside it: without flexShrink a
 * long one would run over the edge.
 */
const styles = themed(() =>
  StyleSheet.create({
    chip: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 6,
      maxWidth: '100%',
      minHeight: height.md,
      paddingHorizontal: space(3),
      borderRadius: radius.md,
      backgroundColor: colors.hover,
    },
    name: { ...type.small, flexShrink: 1, color: colors.text },
  }),
);

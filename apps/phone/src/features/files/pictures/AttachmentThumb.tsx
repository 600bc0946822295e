import { fileKindOf } from '@ruvo/client/files/file-kinds';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { Icon } from '#/design/icons/Icon';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, height, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { useThumb } from '#/features/files/cache/useCachedFile';
import { KIND_ICONS } from '#/features/files/cards/kind-icons';
import { FileViewer } from '#/features/files/viewer/FileViewer';
import { ImageViewer } from '#/features/files/viewer/ImageViewer';
import { Picture } from './Picture';

interface AttachmentThumbProps {
  id: string;
  name: string;
  mime?: string;
  /** The address of the picture on this device, while it is being sent. */
  local?: string;
  size?: number;
}

/** A file that went with a message. */
export function AttachmentThumb({ id, name, mime, local, size = 64 }: AttachmentThumbProps) {
  const kind = fileKindOf(name, mime);
  const isPicture = kind === 'image';
  const { value: stored } = useThumb(isPicture && !local ? id : null);
  const [viewed, setViewed] = useState(false);
  const close = () => setViewed(false);
  const source = local ?? stored;
  if (!isPicture) {
    return (
      <View style={styles.chip}>
        <Icon name={KIND_ICONS[kind]} size={16} color={colors.textDim} />
        <Text
          numberOfLines={1}
          ellipsizeMode="middle"
          maxFontSizeMultiplier={CHROME_MAX_SCALE}
          style={styles.name}
        >
          {verbatim(name)}
        </Text>
      </View>
    );
  }
  return (
    <>
      <Press
        accessibilityLabel={verbatim(name)}
        accessibilityHint="View full screen"
        onPress={() => setViewed(true)}
        style={[styles.picture, { width: size, height: size }]}
      >
        {source ? (
          <Picture source={source} />
        ) : (
          <Icon name="image-outline" size={18} color={colors.textDim} />
        )}
      </Press>
      {viewed && local ? <ImageViewer src={{ uri: local }} name={name} onClose={close} /> : null}
      {viewed && !local ? <FileViewer id={id} name={name} onClose={close} /> : null}
    </>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    chip: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 6,
      maxWidth: 220,
      minHeight: height.chip,
      paddingHorizontal: space(3),
      borderRadius: radius.md,
      backgroundColor: colors.hover,
    },
    name: { ...type.small, flexShrink: 1, color: colors.text },
    picture: {
      alignItems: 'center',
      justifyContent: 'center',
      overflow: 'hidden',
      borderRadius: radius.md,
      borderWidth: StyleSheet.hairlineWidth,
      borderColor: colors.hairline,
      backgroundColor: colors.hover,
    },
  }),
);

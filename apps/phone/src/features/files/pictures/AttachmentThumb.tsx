/*
 * Shows a file of a message as a small square picture, or as a chip with icon and name when it
 * isn't an image. The picture is drawn from its address on this device as long as that works, and
 * from the stored thumbnail otherwise. A press opens a full-screen viewer, which follows the same
 * choice between local and stored. The chip can't be pressed.
 */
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
  /** Where the picture was on this device when it was sent. */
  local?: string;
  size?: number;
}

/** A file that went with a message. */
export function AttachmentThumb({ id, name, mime, local, size = 64 }: AttachmentThumbProps) {
  const kind = fileKindOf(name, mime);
  const isPicture = kind === 'image';
  // Its address outlives the picture, and there are some that a browser can't draw.
  const [isLost, setLost] = useState(false);
  // Nothing sets isLost back, so after one failure the stored picture is used for as long as this
  // component stays mounted.
  const here = isLost ? undefined : local;
  // A hook can't be skipped, so null stands for "nothing to look up": for a file that is no
  // picture, and while the local address is in use. Once that address fails, the id goes in and
  // the thumbnail is looked up.
  const { value: stored } = useThumb(isPicture && !here ? id : null);
  // Which viewer opens is decided on each render. If the local address fails while ImageViewer is
  // open, FileViewer takes its place.
  const [viewed, setViewed] = useState(false);
  const close = () => setViewed(false);
  const source = here ?? stored;
  // This return has to stay below the hooks, which must run in the same order on each render.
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
  // Stands alone while there is no source yet, and within Picture until the source is drawn. When
  // the stored thumbnail can't be drawn either, it simply stays.
  const icon = <Icon name="image-outline" size={18} color={colors.textDim} />;
  return (
    <>
      <Press
        accessibilityLabel={verbatim(name)}
        accessibilityHint="View full screen"
        onPress={() => setViewed(true)}
        style={[styles.picture, { width: size, height: size }]}
      >
        {source ? <Picture source={source} instead={icon} onError={() => setLost(true)} /> : icon}
      </Press>
      {viewed && here ? <ImageViewer src={{ uri: here }} name={name} onClose={close} /> : null}
      {viewed && !here ? <FileViewer id={id} name={name} onClose={close} /> : null}
    </>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    chip: {
      flexDirection: 'row',
      alignItems: 'center',
      // Beside a picture it stays as high as it is.
      alignSelf: 'flex-end',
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

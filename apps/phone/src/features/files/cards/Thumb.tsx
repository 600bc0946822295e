/*
 * Shows a square tile with a file's small picture, or its kind's icon as long as there is no
 * address for one.
 */
import type { FileKind } from '@ruvo/client/files/file-kinds';
import { StyleSheet, View } from 'react-native';
import { Icon } from '#/design/icons/Icon';
import { tileRadius } from '#/design/icons/IconTile';
import { colors } from '#/design/theme';
import { useThumb } from '#/features/files/cache/useCachedFile';
import { Picture } from '#/features/files/pictures/Picture';
import { KIND_ICONS } from './kind-icons';

interface ThumbProps {
  id: string;
  kind: FileKind;
  /** Whether the file service has a small picture of it. */
  hasThumb: boolean;
  size?: number;
}

/** A small picture of a file, or the icon of its kind. */
export function Thumb({ id, kind, hasThumb, size = 44 }: ThumbProps) {
  // Hooks can't be skipped, so null tells this one to look nothing up.
  const { value: uri } = useThumb(hasThumb ? id : null);
  // Half the tile: 22 in one of 44. `Picture` gets it too, as what to show instead.
  const icon = <Icon name={KIND_ICONS[kind]} size={size / 2} color={colors.textDim} />;
  // Hidden from screen readers, as it only decorates. The border keeps its width and merely
  // changes colour, so nothing shifts when the picture arrives.
  return (
    <View
      aria-hidden
      style={[
        styles.tile,
        { width: size, height: size, borderRadius: tileRadius(size), backgroundColor: colors.hover },
        { borderColor: uri ? colors.hairline : 'transparent' },
      ]}
    >
      {uri ? <Picture source={uri} instead={icon} /> : icon}
    </View>
  );
}

const styles = StyleSheet.create({
  tile: {
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    borderWidth: StyleSheet.hairlineWidth,
  },
});

/*
 * Draws a file as a small pressable chip, which judges by name and type alone what it stands for.
 * A picture opens in the viewer of this app, and anything else goes through `useFileActions`,
 * whose `opening` turns the arrow into a spinner and marks the chip as busy.
 */
import { fileKindOf } from '@ruvo/client/files/file-kinds';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { hitSlopFor } from '#/design/buttons/touch-area';
import { Icon } from '#/design/icons/Icon';
import { Spinner } from '#/design/status/Spinner';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, height, radius, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { ownName } from '#/features/files/cache/own-name';
import { FileViewer } from '#/features/files/viewer/FileViewer';
import { trf } from '#/i18n/lookup';
import { KIND_ICONS } from './kind-icons';
import { useFileActions } from './useFileActions';

interface FileChipProps {
  id: string;
  name: string;
  mime?: string;
}

/** A file where there is little room, as in a list. */
export function FileChip({ id, name, mime = '' }: FileChipProps) {
  // The viewer is only mounted while this is true, so closing it also drops its state.
  const [viewed, setViewed] = useState(false);
  // A name without a known ending may be mere words, so it isn't passed on as the file's own, even
  // if a type came with it.
  const { opening, open } = useFileActions(id, name, ownName(name) ? { name, mime } : undefined);
  const kind = fileKindOf(name, mime);
  // Decides both what a press does and which icon stands at the end, so the two have to change
  // together.
  const isPicture = kind === 'image';
  return (
    <>
      <Press
        accessibilityLabel={verbatim(trf('Open {name}', { name }))}
        busy={opening}
        hitSlop={hitSlopFor(height.md)}
        onPress={isPicture ? () => setViewed(true) : open}
        style={styles.chip}
      >
        <Icon name={KIND_ICONS[kind]} size={16} color={colors.textDim} />
        <Text
          numberOfLines={1}
          ellipsizeMode="middle"
          maxFontSizeMultiplier={CHROME_MAX_SCALE}
          style={styles.name}
        >
          {verbatim(name)}
        </Text>
        {opening ? (
          <Spinner size={14} color={colors.textDim} />
        ) : (
          <Icon
            name={isPicture ? 'expand-outline' : 'arrow-down-outline'}
            size={14}
            color={colors.textFaint}
          />
        )}
      </Press>
      {viewed ? <FileViewer id={id} name={name} onClose={() => setViewed(false)} /> : null}
    </>
  );
}

/**
 * The name has to shrink, or a long one would push the icon at the end out of the chip. It is cut
 * in the middle, which keeps its ending in sight.
 */
const styles = themed(() =>
  StyleSheet.create({
    chip: {
      flexDirection: 'row',
      alignSelf: 'flex-start',
      alignItems: 'center',
      gap: 6,
      maxWidth: '100%',
      minHeight: height.md,
      paddingHorizontal: space(3),
      borderRadius: radius.md,
      backgroundColor: colors.hover,
    },
    name: { ...type.small, flexShrink: 1, fontWeight: weight.medium, color: colors.text },
  }),
);

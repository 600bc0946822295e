import { clamp } from '@ruvo/protocol/values/clamp';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { Icon } from '#/design/icons/Icon';
import { Spinner } from '#/design/status/Spinner';
import { useHeld } from '#/design/status/useHeld';
import { Text } from '#/design/text/Text';
import type { Words } from '#/design/text/verbatim';
import { colors, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import type { Found } from '#/features/files/cache/useLookup';
import { FILE_MAX_WIDTH } from '#/features/files/cards/FileSurface';
import { Picture } from './Picture';

interface PictureFrameProps {
  picture: Found<string>;
  /** Width by height. Without one, it is seen once the picture is there. */
  ratio?: number;
  /** As wide as what surrounds it, whatever its own shape. */
  crop?: boolean;
  label: Words;
  hint?: Words;
  onPress?: () => void;
  /** It can't be drawn. */
  onError?: () => void;
}

const USUAL_RATIO = 4 / 3;
/** A phone's whole screen, and a panorama. What is longer still loses its ends. */
const TALLEST = 0.45;
const WIDEST = 3;
const MAX_HEIGHT = 360;
/** What arrives sooner needs no spinner. */
const PATIENCE_MS = 300;

/** A picture in a text. It has its place before it is there, so that nothing moves when it comes. */
export function PictureFrame(props: PictureFrameProps) {
  const { picture, ratio, crop = false, label, hint, onPress, onError } = props;
  const { value: uri, failure, retry } = picture;
  const [seen, setSeen] = useState<number>();
  const isSlow = useHeld(!uri && !failure, PATIENCE_MS);
  const shape = crop ? USUAL_RATIO : clamp(ratio ?? seen ?? USUAL_RATIO, TALLEST, WIDEST);
  return (
    <Press
      accessibilityLabel={label}
      accessibilityHint={failure ? 'Try again' : hint}
      busy={!uri && !failure}
      disabled={failure === 'gone'}
      dim={false}
      scale={0.99}
      onPress={failure ? retry : onPress}
      style={[
        styles.frame,
        { aspectRatio: shape, maxWidth: crop ? undefined : Math.min(FILE_MAX_WIDTH, MAX_HEIGHT * shape) },
      ]}
    >
      {uri ? (
        <Picture
          source={uri}
          onLoad={({ source }) => setSeen(source.width / source.height || undefined)}
          onError={onError}
        />
      ) : null}
      {failure ? (
        <View style={styles.failure}>
          <Icon
            name={failure === 'gone' ? 'image-outline' : 'refresh-outline'}
            size={28}
            color={colors.textFaint}
          />
          <Text style={type.small}>{failure === 'gone' ? 'Not available' : 'Not available yet'}</Text>
        </View>
      ) : null}
      {isSlow ? <Spinner color={colors.textDim} label="Loading" /> : null}
    </Press>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    frame: {
      width: '100%',
      alignItems: 'center',
      justifyContent: 'center',
      overflow: 'hidden',
      borderRadius: radius.md,
      borderWidth: StyleSheet.hairlineWidth,
      borderColor: colors.hairline,
      backgroundColor: colors.hover,
    },
    failure: { alignItems: 'center', gap: space(1) },
  }),
);

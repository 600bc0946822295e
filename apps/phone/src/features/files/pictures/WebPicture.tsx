/*
 * Draws a picture from its address, or a box to press in its place. The box covers two cases: an
 * address that nobody has opened yet, and a picture that failed to load. A press opens the address
 * in the first case and tries again in the second. Nothing is requested while the box stands,
 * because Picture isn't mounted then. Box and picture share one frame and ratio, so the text
 * around them doesn't move when one replaces the other.
 */
import { hostOf } from '@ruvo/client/transcript/web-host';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { Icon } from '#/design/icons/Icon';
import { Spinner } from '#/design/status/Spinner';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { SiteName } from '#/design/text/SiteName';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { useOpenedPicture } from './opened-pictures';
import { Picture } from './Picture';

interface WebPictureProps {
  src: string;
  alt: string;
  /** Width by height. */
  ratio?: number;
}

/** A picture that an answer names by its address, as wide as what surrounds it. One from the web waits for a press. */
export function WebPicture({ src, alt, ratio = 1.6 }: WebPictureProps) {
  const { isOpen, title: asks, open } = useOpenedPicture(src);
  // Kept apart from isOpen, because a picture that failed is still an opened one. Setting this
  // back to false is enough to try again: it mounts a new Picture with the same address.
  const [hasFailed, setFailed] = useState(false);
  // The height follows from the width: at a ratio of 1.6, a box 320 wide is 200 high.
  const box = [styles.box, { aspectRatio: ratio }];
  if (isOpen && !hasFailed) {
    return (
      <View accessible role="img" aria-label={alt} style={box}>
        <Picture
          source={src}
          instead={<Spinner color={colors.textDim} label="Loading" />}
          onError={() => setFailed(true)}
        />
      </View>
    );
  }
  // A data: address carries the picture in itself and has no site to name. It gets here only after
  // a failure, since addresses that don't start with http: or https: are open from the start.
  const site = src.startsWith('data:') ? '' : (hostOf(src) ?? '');
  // A failure goes before the invitation to open, and the icon, the hint and the press below
  // follow the same order.
  const title = hasFailed ? 'Not available yet' : asks;
  return (
    <Press
      accessibilityLabel={speak(title, verbatim(alt), verbatim(site))}
      accessibilityHint={hasFailed ? 'Try again' : undefined}
      scale={0.99}
      onPress={() => (hasFailed ? setFailed(false) : open())}
      style={[box, styles.closed]}
    >
      <Icon name={hasFailed ? 'refresh-outline' : 'image-outline'} size={24} color={colors.textFaint} />
      <Text numberOfLines={1} maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.title}>
        {title}
      </Text>
      <SiteName maxFontSizeMultiplier={CHROME_MAX_SCALE} style={type.small}>
        {site}
      </SiteName>
    </Press>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    box: {
      width: '100%',
      alignItems: 'center',
      justifyContent: 'center',
      overflow: 'hidden',
      borderRadius: radius.md,
      borderWidth: StyleSheet.hairlineWidth,
      borderColor: colors.hairline,
      backgroundColor: colors.hover,
    },
    closed: { gap: space(0.5), paddingHorizontal: space(4) },
    title: { ...type.small, fontWeight: weight.medium, color: colors.accentStrong },
  }),
);

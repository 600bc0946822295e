import { FILE_ID_RE } from '@ruvo/protocol/files/stored-file-link';
import { safeUiUrl } from '@ruvo/protocol/live-cards/safe-ui-url';
import { StyleSheet, View } from 'react-native';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius } from '#/design/theme';
import { themed } from '#/design/themed';
import { FileImage } from '#/features/files/pictures/FileImage';
import { Picture } from '#/features/files/pictures/Picture';
import { PictureFrame } from '#/features/files/pictures/PictureFrame';

interface CardPictureProps {
  src: string;
  alt: string;
  /** Width by height. Stored pictures have one of their own. */
  ratio?: number;
}

const STORED = 'ruvo-file:';
const MISSING = { failure: 'gone', retry: () => {} } as const;

/** A picture that a card names, as wide as what surrounds it: a stored file, or one from the web. */
export function CardPicture({ src, alt, ratio = 1.6 }: CardPictureProps) {
  if (!safeUiUrl(src)) return null;
  if (!src.startsWith(STORED)) {
    return (
      <View accessible role="img" aria-label={alt} style={[styles.picture, { aspectRatio: ratio }]}>
        <Picture source={src} />
      </View>
    );
  }
  const id = src.slice(STORED.length);
  return FILE_ID_RE.test(id) ? (
    <FileImage id={id} alt={alt} />
  ) : (
    <PictureFrame crop picture={MISSING} label={verbatim(alt)} />
  );
}

const styles = themed(() =>
  StyleSheet.create({
    picture: {
      width: '100%',
      overflow: 'hidden',
      borderRadius: radius.md,
      borderWidth: StyleSheet.hairlineWidth,
      borderColor: colors.hairline,
      backgroundColor: colors.hover,
    },
  }),
);

import type { MediaSet } from '@ruvo/visuals/markdown/media';
import { Image } from 'expo-image';
import { StyleSheet, View } from 'react-native';
import { colors, radius, space } from '#/design/theme';
import { themed } from '#/design/themed';
import { layoutIsRtl } from '#/platform/locale';
import { fileViews, studyViews } from '#/state/link-views';
import { WayBox } from './Way';

const isPicture = (src: string) => src.startsWith('https:') || src.startsWith('data:image/');

/** Whether all of it can be shown, so that it needs no words. */
export const canShow = ({ images, files, paths, edu }: MediaSet): boolean =>
  images.every(({ file, src }) => (file ? fileViews.get() : isPicture(src))) &&
  (files.length + paths.length === 0 || fileViews.get() !== null) &&
  (edu.length === 0 || studyViews.get() !== null);

interface MediaProps {
  media: MediaSet;
  /** As small as lists need it. */
  compact: boolean;
}

/** The pictures and files to which a paragraph leads. */
export function Media({ media: { images, files, paths }, compact }: MediaProps) {
  const views = fileViews.get();
  const pictures = images.filter(({ src, file }) => (file ? views : isPicture(src)));
  if (pictures.length === 0 && (!views || files.length + paths.length === 0)) return null;
  return (
    // They speak the app's language, whatever that of the text.
    <WayBox way={layoutIsRtl() ? 'rtl' : 'ltr'}>
      <View style={[styles.media, compact && styles.compact]}>
        {pictures.map(({ src, alt, file }) =>
          file && views ? (
            <views.FileImage key={src} id={file} alt={alt} />
          ) : (
            <Image
              key={src}
              source={src}
              contentFit="cover"
              accessibilityLabel={alt}
              style={styles.picture}
            />
          ),
        )}
        {views &&
          files.map((file) =>
            compact ? <views.FileChip key={file.id} {...file} /> : <views.FileCard key={file.id} {...file} />,
          )}
        {views && paths.map((path) => <views.MediaFileCard key={path} path={path} />)}
      </View>
    </WayBox>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    media: { gap: space(2), marginBottom: space(3) },
    compact: { marginBottom: space(1) },
    picture: {
      width: '100%',
      aspectRatio: 1.6,
      borderRadius: radius.md,
      backgroundColor: colors.hover,
    },
  }),
);

/*
 * Shows the pictures and files that a paragraph links to, and tells whether they can stand in for
 * its words. `canShow` is true only if there is a way to show every item, so one picture with an
 * unfit address is enough to keep the words. `Media` draws what it can and leaves out the rest.
 * The components for this come from `fileViews`; study items count in `canShow` but are not drawn
 * here.
 */
import type { MediaSet } from '@ruvo/visuals/markdown/media';
import { StyleSheet, View } from 'react-native';
import { space } from '#/design/theme';
import { fileViews, studyViews } from '#/state/link-views';
import { OwnWayBox } from './Way';

/**
 * An `http:` address does not pass, nor does `data:` with another type than an image.
 */
const isPicture = (src: string) => src.startsWith('https:') || src.startsWith('data:image/');

/** Whether all of it can be shown, so that it needs no words. */
export const canShow = ({ images, files, paths, edu }: MediaSet): boolean =>
  images.every(({ file, src }) => file || isPicture(src)) &&
  (images.length + files.length + paths.length === 0 || fileViews.get() !== null) &&
  (edu.length === 0 || studyViews.get() !== null);

interface MediaProps {
  media: MediaSet;
  /** As small as lists need it. */
  compact: boolean;
}

/** The pictures and files to which a paragraph leads. */
export function Media({ media: { images, files, paths }, compact }: MediaProps) {
  const views = fileViews.get();
  // The same test as in `canShow`. The two must agree, or a picture could be left out here while
  // its words are gone too.
  const pictures = images.filter(({ src, file }) => file || isPicture(src));
  // Returning null also avoids an empty box with a bottom margin.
  if (!views || pictures.length + files.length + paths.length === 0) return null;
  return (
    <OwnWayBox>
      <View style={[styles.media, compact && styles.compact]}>
        {pictures.map(({ src, alt, file }) =>
          file ? (
            <views.FileImage key={src} id={file} alt={alt} />
          ) : (
            <views.WebPicture key={src} src={src} alt={alt} />
          ),
        )}
        {files.map((file) =>
          compact ? <views.FileChip key={file.id} {...file} /> : <views.FileCard key={file.id} {...file} />,
        )}
        {paths.map((path) => (
          <views.MediaFileCard key={path} path={path} />
        ))}
      </View>
    </OwnWayBox>
  );
}

const styles = StyleSheet.create({
  media: { gap: space(2), marginBottom: space(3) },
  compact: { marginBottom: space(1) },
});

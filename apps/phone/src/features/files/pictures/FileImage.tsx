/*
 * Shows a stored picture by its id, cropped to the usual shape of the frame, and opens the
 * full-screen viewer on a press. PictureFrame gets the whole lookup and not just the address, so
 * it can show loading and failure itself; after a failure its press tries again instead of opening
 * the viewer.
 */
import { useState } from 'react';
import { verbatim } from '#/design/text/verbatim';
import { useCachedFile } from '#/features/files/cache/useCachedFile';
import { FileViewer } from '#/features/files/viewer/FileViewer';
import { tr } from '#/i18n/lookup';
import { PictureFrame } from './PictureFrame';

/** A stored picture, as wide as what surrounds it. */
export function FileImage({ id, alt }: { id: string; alt?: string }) {
  const [viewed, setViewed] = useState(false);
  // An empty alt falls back to the general word as well, which ?? would not do.
  const name = alt || tr('Image');
  return (
    <>
      <PictureFrame
        crop
        picture={useCachedFile(id)}
        label={verbatim(name)}
        hint="View full screen"
        onPress={() => setViewed(true)}
      />
      {viewed ? <FileViewer id={id} name={name} onClose={() => setViewed(false)} /> : null}
    </>
  );
}

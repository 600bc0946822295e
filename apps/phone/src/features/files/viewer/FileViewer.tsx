/*
 * Joins one stored file to the full-screen viewer. It asks for the cached file and, until that is
 * there, for a thumbnail, and hands whichever it has to ImageViewer along with the name, size,
 * facts and share button. Sharing comes from useFileActions, whose sheet is rendered next to the
 * button.
 */
import type { FileInfo } from '@ruvo/client/files/file-types';
import { knownMeta } from '#/features/files/cache/file-cache';
import { ownName } from '#/features/files/cache/own-name';
import { useCachedFile, useThumb } from '#/features/files/cache/useCachedFile';
import { pictureFacts } from '#/features/files/cards/file-facts';
import { ShareButton } from '#/features/files/cards/ShareButton';
import { useFileActions } from '#/features/files/cards/useFileActions';
import { ImageViewer, OVER_PICTURE } from './ImageViewer';

interface FileViewerProps {
  id: string;
  name: string;
  info?: FileInfo;
  onClose: () => void;
}

/** Shows a stored picture alone on the screen. Its small form stands in for it until it is there. */
export function FileViewer({ id, name, info = knownMeta(id), onClose }: FileViewerProps) {
  const { value: uri, failure } = useCachedFile(id, ownName(name));
  // The id is passed only while the full file has no uri; null afterwards asks for no thumbnail.
  const { value: thumb } = useThumb(uri ? null : id);
  const { sharing, share, sheet } = useFileActions(id, name, info);
  // The full file wins over the thumbnail. With neither, src is null and the viewer shows its
  // spinner, or its notice once there is a failure.
  const shown = uri ?? thumb;
  return (
    <ImageViewer
      src={shown ? { uri: shown } : null}
      name={name}
      size={info?.width && info.height ? { width: info.width, height: info.height } : undefined}
      facts={info && pictureFacts(info)}
      missing={Boolean(failure)}
      share={
        <>
          <ShareButton name={name} busy={sharing} onPress={share} {...OVER_PICTURE} />
          {sheet}
        </>
      }
      onClose={onClose}
    />
  );
}

import { fileViews } from '#/state/link-views';
import { onSignOut } from '#/state/registries';
import { wipeFiles } from './cache/file-cache';
import { openMediaPath, openStored } from './cache/open-file';
import { FileCard } from './cards/FileCard';
import { FileChip } from './cards/FileChip';
import { MediaFileCard } from './cards/MediaFileCard';
import { FileImage } from './pictures/FileImage';
import { stopSound } from './playing/now-playing';
import { forgetShots } from './shots/useResolvedShots';

export function enrolFiles() {
  // Each module runs when its part is first used.
  fileViews.fill({
    get FileImage() {
      return FileImage;
    },
    get FileCard() {
      return FileCard;
    },
    get FileChip() {
      return FileChip;
    },
    get MediaFileCard() {
      return MediaFileCard;
    },
    openStored: (id, name) => openStored(id, name),
    openMediaPath: (path) => openMediaPath(path),
  });
  onSignOut(async function files() {
    stopSound();
    forgetShots();
    await wipeFiles();
  });
}

/*
 * Hands the views and openers for files to the shared fileViews registry, from which texts take
 * them. The views go in as getters and the openers as wrapped calls, so filling the registry
 * touches none of them yet.
 */
import { fileViews } from '#/state/link-views';
import { openMediaPath, openStored } from './cache/open-file';
import { FileCard } from './cards/FileCard';
import { FileChip } from './cards/FileChip';
import { MediaFileCard } from './cards/MediaFileCard';
import { FileImage } from './pictures/FileImage';
import { WebPicture } from './pictures/WebPicture';

/** Shows the files that texts name. */
export function fillFileViews() {
  // Each module runs when its part is first used.
  fileViews.fill({
    // A plain property would read the import while the object is being built, and so run its
    // module right away.
    get FileImage() {
      return FileImage;
    },
    get WebPicture() {
      return WebPicture;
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
    // The arrow function reads its import at the call, for the same reason as the getters above.
    openStored: (id, name) => openStored(id, name),
    openMediaPath: (...link) => openMediaPath(...link),
  });
}

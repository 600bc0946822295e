import { onSignOut } from '#/state/registries';
import { wipeFiles } from './cache/file-cache';
import { forgetOpenedPictures } from './pictures/opened-pictures';
import { stopSound } from './playing/now-playing';
import { forgetShots } from './shots/useResolvedShots';

export function enrolFiles() {
  onSignOut(async function files() {
    // Sound goes first, because it plays from a cached file that the wipe is about to take. Only
    // the wipe is awaited; the reset of the opened pictures runs beside it.
    stopSound();
    forgetShots();
    void forgetOpenedPictures();
    await wipeFiles();
  });
}

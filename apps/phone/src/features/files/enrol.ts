import { onSignOut } from '#/state/registries';
import { wipeFiles } from './cache/file-cache';
import { stopSound } from './playing/now-playing';
import { forgetShots } from './shots/useResolvedShots';

export function enrolFiles() {
  onSignOut(async function files() {
    stopSound();
    forgetShots();
    await wipeFiles();
  });
}

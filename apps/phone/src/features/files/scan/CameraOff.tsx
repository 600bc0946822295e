/*
 * Turns camera access that is missing into a message with buttons that fit the case: ask for it,
 * or go to the system's settings, or do without. Pages that are already there can still be
 * attached from here, and more can be chosen, because both work through the same scanning state as
 * the camera view.
 */
import { verbatim } from '#/design/text/verbatim';
import { trn } from '#/i18n/lookup';
import { HAS_APP_SETTINGS, openAppSettings } from '#/platform/app-settings';
import { CameraMessage } from './CameraMessage';
import { StageButton } from './StageButton';
import type { Scanning } from './useScan';

interface CameraOffProps {
  /** Nobody has decided yet. */
  mayAsk: boolean;
  onAsk: () => void;
  scanning: Pick<Scanning, 'pages' | 'busy' | 'choose' | 'finish'>;
}

/** Photos of pages can be sent without the camera, too. */
export function CameraOff({ mayAsk, onAsk, scanning }: CameraOffProps) {
  const { pages, busy, choose, finish } = scanning;
  // Pages make attaching the main way on, so the camera buttons go quiet beside it.
  const hasPages = pages.length > 0;
  // The count picks the form: 1 gives "Attach 1 photo", 3 gives "Attach 3 photos". With no pages
  // the words are made but not shown.
  const attach = trn(pages.length, 'one:Attach {n} photo|other:Attach {n} photos');
  return (
    <CameraMessage
      icon="scan-outline"
      title={mayAsk ? 'Allow the camera to scan' : 'Camera access is off'}
      text={
        mayAsk
          ? 'Ruvo AI uses the camera only while this screen is open, to photograph pages and read QR codes. Photos stay on your phone until you attach them.'
          : 'Turn on the camera for Ruvo AI in Settings to scan pages and QR codes. You can still choose a photo from your library.'
      }
    >
      {hasPages ? <StageButton title={verbatim(attach)} busy={busy} onPress={finish} /> : null}
      {mayAsk ? <StageButton title="Allow camera" quiet={hasPages} onPress={onAsk} /> : null}
      {!mayAsk && HAS_APP_SETTINGS ? (
        <StageButton title="Open Settings" quiet={hasPages} onPress={openAppSettings} />
      ) : null}
      <StageButton title="Choose photos instead" quiet onPress={choose} />
    </CameraMessage>
  );
}

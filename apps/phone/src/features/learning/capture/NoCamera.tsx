/*
 * Stands where the camera's picture would be and offers other ways on, depending on the access. If
 * it can still be asked for, that is the main button; otherwise choosing photos is, with a way to
 * the settings where the platform has one.
 */
import { View } from 'react-native';
import { CameraMessage } from '#/features/files/scan/CameraMessage';
import { StageButton } from '#/features/files/scan/StageButton';
import { HAS_APP_SETTINGS, openAppSettings } from '#/platform/app-settings';
import type { CameraAccess } from '#/platform/camera-access';

interface NoCameraProps {
  /** Null until it is known. */
  access: CameraAccess | null;
  onAsk: () => void;
  onPick: () => void;
}

/** Pages may come from the photos, too. */
export function NoCamera({ access, onAsk, onPick }: NoCameraProps) {
  // Holds the space without words, so the request doesn't flash up before the answer is known.
  if (access === null) return <View style={{ flex: 1 }} />;
  const mayAsk = access === 'ask';
  return (
    <CameraMessage
      icon="camera-outline"
      title="Allow the camera to photograph your pages"
      text="Photos go only where this capture is headed."
    >
      {mayAsk ? <StageButton title="Allow camera" onPress={onAsk} /> : null}
      <StageButton quiet={mayAsk} title="Choose photos instead" onPress={onPick} />
      {!mayAsk && HAS_APP_SETTINGS ? (
        <StageButton quiet title="Open Settings" onPress={openAppSettings} />
      ) : null}
    </CameraMessage>
  );
}

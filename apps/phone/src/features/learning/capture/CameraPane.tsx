import { CAPTURE_MAX_ITEMS } from '@ruvo/protocol/learning/school-records';
import { type ReactNode, useRef, useState } from 'react';
import { StatusBar, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { haptic } from '#/design/buttons/haptic';
import { IconButton } from '#/design/buttons/IconButton';
import { Icon } from '#/design/icons/Icon';
import { choose } from '#/design/overlays/dialog';
import { ScrollView } from '#/design/surfaces/scrolling';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { radius, size, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { ON_CAMERA } from '#/features/files/scan/on-camera';
import { Shutter } from '#/features/files/scan/Shutter';
import { StageButton } from '#/features/files/scan/StageButton';
import { useCameraAccess } from '#/features/files/scan/useCameraAccess';
import { orTell } from '#/features/learning/or-tell';
import { trf, trn } from '#/i18n/lookup';
import { Camera, type CameraHandle } from '#/platform/Camera';
import { choosePictures } from '#/platform/file-pickers';
import type { Picture } from '#/platform/picked-file';
import { ShotStrip } from './ShotStrip';
import type { CapturePhoto, CaptureShot } from './shots';

interface CameraPaneProps {
  shots: readonly CaptureShot[];
  onPhoto: (photo: CapturePhoto) => void;
  onRetake: (key: string, photo: CapturePhoto) => void;
  onDelete: (key: string) => void;
  /** Stands at the top of the screen. */
  top: ReactNode;
  /** Stands below the camera's controls. */
  action: ReactNode;
  /** The most pages. */
  max?: number;
}

const photoOf = ({ uri, width, height, mime = 'image/jpeg' }: Picture): CapturePhoto => ({
  uri,
  w: width,
  h: height,
  mime,
});

/** Photographs pages, one after the other. What becomes of them is its owner's affair. */
export function CameraPane({ shots, top, action, max = CAPTURE_MAX_ITEMS, ...owner }: CameraPaneProps) {
  const [access, ask] = useCameraAccess();
  const insets = useSafeAreaInsets();
  const camera = useRef<CameraHandle>(null);
  const [busy, setBusy] = useState(false);
  const [retaking, setRetaking] = useState<string | null>(null);
  const retaken = shots.findIndex(({ key }) => key === retaking);
  const isFull = retaken < 0 && shots.length >= max;

  function deliver(pictures: readonly Picture[]) {
    const [first, ...more] = pictures.map(photoOf);
    if (!first) return;
    if (retaken >= 0 && retaking) owner.onRetake(retaking, first);
    else for (const photo of [first, ...more]) owner.onPhoto(photo);
    setRetaking(null);
  }

  async function shoot() {
    if (!camera.current || busy || isFull) return;
    setBusy(true);
    haptic.commit();
    const picture = await orTell("Couldn't take the photo", async () => camera.current?.shoot(0.7));
    setBusy(false);
    if (picture) deliver([picture]);
  }

  const pick = async () => {
    const most = retaken >= 0 ? 1 : Math.max(1, max - shots.length);
    deliver((await choosePictures(most)).slice(0, most));
  };

  async function edit(key: string, page: number) {
    const chosen = await choose({
      title: verbatim(trf('Page {n}', { n: page })),
      choices: [
        { id: 'cancel', label: 'Cancel', style: 'cancel' },
        { id: 'delete', label: 'Delete', style: 'destructive' },
        { id: 'retake', label: 'Retake' },
      ],
    });
    if (chosen === 'retake') setRetaking(key);
    if (chosen !== 'delete') return;
    if (key === retaking) setRetaking(null);
    owner.onDelete(key);
  }

  return (
    <View style={styles.screen}>
      <StatusBar barStyle="light-content" />
      {access === 'on' ? <Camera ref={camera} /> : null}
      <View style={[styles.top, { paddingTop: insets.top + space(2) }]}>{top}</View>
      {access === 'on' ? (
        <View style={styles.frame} />
      ) : (
        <NoCamera access={access} onAsk={ask} onPick={pick} />
      )}
      <View style={[styles.panel, { paddingBottom: insets.bottom + space(3) }]}>
        <Live>
          {retaken >= 0 ? (
            <Text style={styles.retaking}>{verbatim(trf('Retaking page {n}', { n: retaken + 1 }))}</Text>
          ) : null}
        </Live>
        {shots.length > 0 ? (
          <ShotStrip shots={shots} retaking={retaking} onPress={(key, page) => void edit(key, page)} />
        ) : null}
        {access === 'on' ? (
          <View style={styles.controls}>
            <View style={styles.side}>
              <IconButton
                icon="images-outline"
                label="Choose from photos"
                size={44}
                color={ON_CAMERA.text}
                bg={ON_CAMERA.glass}
                onPress={() => void pick()}
              />
            </View>
            <Shutter label="Take photo" disabled={busy || isFull} onPress={() => void shoot()} />
            <View style={[styles.side, styles.count]}>
              <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.number}>
                {verbatim(String(shots.length))}
              </Text>
              <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.pages}>
                {verbatim(trn(shots.length, 'one:page|other:pages'))}
              </Text>
            </View>
          </View>
        ) : null}
        {action}
      </View>
    </View>
  );
}

interface NoCameraProps {
  access: ReturnType<typeof useCameraAccess>[0];
  onAsk: () => void;
  onPick: () => void;
}

function NoCamera({ access, onAsk, onPick }: NoCameraProps) {
  if (access === null) return <View style={styles.fill} />;
  const mayAsk = access === 'ask';
  return (
    <ScrollView contentContainerStyle={styles.off}>
      <Icon name="camera-outline" size={56} color={ON_CAMERA.text} />
      <Text role="heading" aria-level={2} style={styles.title}>
        Allow the camera to photograph your pages
      </Text>
      <Text style={styles.text}>Photos go only where this capture is headed.</Text>
      <View style={styles.ways}>
        {mayAsk ? <StageButton title="Allow camera" onPress={onAsk} /> : null}
        <StageButton quiet={mayAsk} title="Choose photos instead" onPress={onPick} />
      </View>
    </ScrollView>
  );
}

const AMBER = '#FFC46B';

const styles = themed(() =>
  StyleSheet.create({
    screen: { flex: 1, backgroundColor: '#000000' },
    fill: { flex: 1 },
    top: { paddingHorizontal: space(4), paddingBottom: space(2), backgroundColor: ON_CAMERA.shade },
    frame: {
      flex: 1,
      margin: space(6),
      borderWidth: 2,
      borderStyle: 'dashed',
      borderColor: ON_CAMERA.dim,
      borderRadius: radius.lg,
      pointerEvents: 'none',
    },
    panel: { gap: space(3), paddingTop: space(3), backgroundColor: ON_CAMERA.shade },
    retaking: { ...type.ui, color: AMBER, textAlign: 'center' },
    controls: { flexDirection: 'row', alignItems: 'center', gap: space(3), paddingHorizontal: space(6) },
    side: { flex: 1, alignItems: 'flex-start' },
    count: { alignItems: 'flex-end' },
    number: {
      fontSize: size.h3,
      fontWeight: weight.semibold,
      fontVariant: ['tabular-nums'],
      color: ON_CAMERA.text,
    },
    pages: { fontSize: size.caption, color: ON_CAMERA.dim },
    off: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', padding: space(6) },
    title: { ...type.title3, color: ON_CAMERA.text, textAlign: 'center', marginTop: space(5) },
    text: { ...type.body, color: ON_CAMERA.dim, textAlign: 'center', maxWidth: 340, marginTop: space(2) },
    ways: { width: '100%', maxWidth: 320, gap: space(1), marginTop: space(8) },
  }),
);

/*
 * Takes pages with the camera or from the phone's pictures and hands them to its owner, who keeps
 * the list of shots. Both ways end in `deliver`, which passes a page on as a new one or, while a
 * page is marked for retaking, as its replacement. The pane itself remembers little more than that
 * mark and whether the camera is ready. Shooting and picking are given to `onTaking` as promises,
 * so that the owner knows how long the pane must stay.
 */
import { CAPTURE_MAX_ITEMS } from '@ruvo/protocol/learning/school-records';
import { type ReactNode, useRef, useState } from 'react';
import { StatusBar, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { haptic } from '#/design/buttons/haptic';
import { choose } from '#/design/overlays/dialog';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim, type Words } from '#/design/text/verbatim';
import { radius, space, type } from '#/design/theme';
import { ON_CAMERA } from '#/features/files/scan/on-camera';
import { ScreenCamera } from '#/features/files/scan/ScreenCamera';
import { useCameraAccess } from '#/features/files/scan/useCameraAccess';
import { useAsked } from '#/features/learning/kit/useAsked';
import { choosingFor, type Place } from '#/features/shared/cut-off-choice';
import { getOrTell } from '#/features/shared/do-or-tell';
import { trf } from '#/i18n/lookup';
import type { CameraHandle } from '#/platform/Camera';
import { choosePictures } from '#/platform/file-pickers';
import { CaptureControls } from './CaptureControls';
import { bringPhotos } from './chosen-photos';
import { NoCamera } from './NoCamera';
import { ShotStrip } from './ShotStrip';
import type { CapturePhoto, CaptureShot } from './shots';

interface CameraPaneProps {
  /** Pages are chosen for it even if the phone ends the app meanwhile. */
  place: Place;
  /** Hears of each page that is being taken or chosen: the pane has to stay until then. */
  onTaking: (taking: Promise<unknown>) => void;
  /**
   * Belongs to the owner: the pane only reads it. The order counts, as a page's number is its
   * position plus one.
   */
  shots: readonly CaptureShot[];
  onPhoto: (photo: CapturePhoto) => void;
  /**
   * The key is that of the shot to be replaced, and the photo is what takes its place.
   */
  onRetake: (key: string, photo: CapturePhoto) => void;
  onDelete: (key: string) => void;
  /** Stands at the top of the screen. */
  top: ReactNode;
  /** Stands below the camera's controls. It keeps its height, or they would move under a finger. */
  action: ReactNode;
  /** What went wrong with a page. */
  trouble?: Words;
  /** The most pages. */
  max?: number;
}

/** A phone that lies on its side has room beside the shutter, and none above it. */
const LOW = 480;

/** Photographs pages, one after the other. What becomes of them is its owner's affair. */
export function CameraPane(props: CameraPaneProps) {
  const { place, shots, top, action, trouble, max = CAPTURE_MAX_ITEMS, ...owner } = props;
  const [access, ask] = useCameraAccess();
  const insets = useSafeAreaInsets();
  const isLow = useWindowDimensions().height < LOW;
  // Null until the camera is mounted and again once it has gone. Without a camera `takePhoto`
  // yields no picture, and `shoot` then delivers nothing.
  const camera = useRef<CameraHandle>(null);
  // Set by the camera's `onReady`. Until then the shutter is disabled, though pictures can already
  // be picked.
  const [isReady, setReady] = useState(false);
  const { busy, ask: takePhoto } = useAsked("Couldn't take the photo", async () =>
    camera.current?.shoot(0.7).catch((error) => {
      // Who has left the screen meanwhile wants none.
      if (camera.current) throw error;
    }),
  );
  // A key and not a page number, because numbers shift when an earlier page is deleted.
  const [retaking, setRetaking] = useState<string | null>(null);
  // Is -1 when no page is marked, and also when the marked one has left `shots`. The next photo
  // then counts as a new page.
  const retaken = shots.findIndex(({ key }) => key === retaking);
  // A retake adds no page, so it stays possible at the limit. With `max` at 10 and 10 shots this
  // is true, and turns false as soon as one of them is marked for retaking.
  const isFull = retaken < 0 && shots.length >= max;
  // Only one note fits: a retake goes before trouble, and trouble before the limit. With none of
  // them the value is false and no text is rendered.
  const note =
    retaken >= 0
      ? verbatim(trf('Retaking page {n}', { n: retaken + 1 }))
      : (trouble ?? (isFull && 'No more pages fit.'));

  // Sees `retaken` and `retaking` as they were when the shot or the choice began. Marking another
  // page while a picture is on its way doesn't change where that picture goes.
  function deliver(photo: CapturePhoto) {
    if (retaken < 0 || !retaking) return owner.onPhoto(photo);
    owner.onRetake(retaking, photo);
    // The mark holds for a single photo. If it stayed, the next one would replace the same page
    // again.
    setRetaking(null);
  }

  async function shoot() {
    // Comes before the wait for the camera, so that the finger feels the press at once and not
    // when the photo is done.
    haptic.commit();
    const picture = await takePhoto();
    if (picture) deliver({ uri: picture.uri, w: picture.width, h: picture.height, mime: 'image/jpeg' });
  }

  async function pick() {
    // A retake takes one picture, and so `deliver` can't replace the same page twice. Otherwise it
    // is the room that is left, but at least 1: with `max` at 10 and 8 shots it is 2.
    const most = retaken >= 0 ? 1 : Math.max(1, max - shots.length);
    const pictures = await getOrTell("Couldn't open your photos", () =>
      choosingFor(place, () => choosePictures(most)),
    );
    // A browser's picker knows no limit.
    await bringPhotos(pictures?.slice(0, most) ?? [], deliver);
  }

  // The number is only for the dialog's title. What follows goes by the key, which still fits if
  // the pages have changed while the dialog was open.
  async function edit(key: string, page: number) {
    const chosen = await choose({
      title: verbatim(trf('Page {n}', { n: page })),
      choices: [
        { id: 'cancel', label: 'Cancel', style: 'cancel' },
        { id: 'delete', label: 'Delete', style: 'destructive' },
        { id: 'retake', label: 'Retake¦photo' },
      ],
    });
    // Only marks the page. Its old photo stays in the list until the next shot or picked picture
    // replaces it.
    if (chosen === 'retake') setRetaking(key);
    if (chosen === 'delete') owner.onDelete(key);
  }

  // Without access to the camera, `NoCamera` takes the place of the frame and the controls and
  // still offers to pick pictures. The strip and the owner's action stay in either case.
  return (
    <View style={styles.screen}>
      <StatusBar barStyle="light-content" />
      {access === 'on' ? <ScreenCamera ref={camera} onReady={() => setReady(true)} /> : null}
      <View style={[styles.top, { paddingTop: insets.top + space(2) }]}>{top}</View>
      {access === 'on' ? (
        <View style={styles.frame} />
      ) : (
        <NoCamera access={access} onAsk={ask} onPick={() => owner.onTaking(pick())} />
      )}
      <View style={[styles.panel, { paddingBottom: insets.bottom + space(3) }]}>
        <Live>
          {note ? (
            <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.note}>
              {note}
            </Text>
          ) : null}
        </Live>
        <View style={isLow ? styles.beside : styles.below}>
          {shots.length > 0 ? (
            <ShotStrip shots={shots} retaking={retaking} onPress={(key, page) => void edit(key, page)} />
          ) : null}
          {access === 'on' ? (
            <CaptureControls
              count={shots.length}
              canShoot={isReady && !busy && !isFull}
              onShoot={() => owner.onTaking(shoot())}
              onPick={() => owner.onTaking(pick())}
            />
          ) : null}
          <View style={[styles.action, isLow && styles.wide]}>{action}</View>
        </View>
      </View>
    </View>
  );
}

/**
 * The frame is only a guide and lets touches through. `wide` is added to `action` in a window
 * lower than `LOW`, where it shares a row with the strip and the controls and takes the width that
 * is left.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: '#000000' },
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
  note: { ...type.ui, color: ON_CAMERA.amber, textAlign: 'center', paddingHorizontal: space(6) },
  below: { gap: space(3) },
  beside: { flexDirection: 'row', alignItems: 'center' },
  action: { gap: space(2), paddingHorizontal: space(6) },
  wide: { flex: 1, minWidth: 260 },
});

/*
 * Runs a capture for a laptop, from the token in the route to the closing page. The work kept
 * under that token owns the photos and their progress in a store. OneCapture opens it and chooses
 * the page from the store's state, while Sending hands the work's methods to the camera pane and
 * shows what has been uploaded. Unmounting gives the work up again through leaveLaptopCapture.
 */
import type { PublicCapture } from '@ruvo/protocol/learning/study-answers';
import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import { useStore } from 'zustand';
import { haptic } from '#/design/buttons/haptic';
import { goBack } from '#/design/headers/go-back';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { size } from '#/design/theme';
import { ON_CAMERA } from '#/features/files/scan/on-camera';
import { StageButton } from '#/features/files/scan/StageButton';
import { OpeningScreen } from '#/features/learning/kit/OpeningScreen';
import { useEdu } from '#/features/learning/useEdu';
import { doOrTell } from '#/features/shared/do-or-tell';
import { useLeaveQuestion } from '#/features/shared/useLeaveQuestion';
import { useParams } from '#/features/shared/useParams';
import { trf } from '#/i18n/lookup';
import { CameraPane } from './CameraPane';
import { Ended, Sent } from './CaptureEnds';
import { CaptureTop } from './CaptureTop';
import { laptopCaptureOf, leaveLaptopCapture } from './kept-captures';
import type { LaptopCapture } from './laptop-capture';
import { mayLeavePages } from './may-leave-pages';
import { allSent, type CaptureShot } from './shots';

const close = () => goBack('/');

/**
 * An empty label falls back to the default name as well, which ?? would not do.
 */
const targetOf = (capture: PublicCapture | null) => capture?.targetLabel || 'Ruvo AI';

/** Photographs pages for the laptop whose code was scanned. */
export function CaptureScreen() {
  const { token = '' } = useParams<{ token: string }>();
  // The key mounts a new OneCapture for another token. Without it, the state below would hold on
  // to the work of the first token.
  return <OneCapture key={token} token={token} />;
}

function OneCapture({ token }: { token: string }) {
  const [work] = useState(() => laptopCaptureOf(token));
  const { capture, shots, told, done, ended } = useStore(work.state);
  // The capture itself is read from the store, so this record only serves the opening page, which
  // shows how the loading stands.
  const record = useEdu(async () => work.open().then(() => true), { refocus: false });
  const isOver = done || ended !== null;
  // Only the cleanup matters here: it runs on unmount.
  useEffect(() => () => leaveLaptopCapture(token), [token]);
  // Asks only while photos exist and the capture is still running. Three sent photos with told
  // still false do ask; once told is true as well, leaving is free.
  useLeaveQuestion(!isOver && shots.length > 0 && !(told && allSent(shots)), () =>
    mayLeavePages({
      message: 'Your laptop is still waiting for you to press Done. Scan its code again to go on.',
    }),
  );

  // The order decides: capture may still be set when the work is done or ended, so both are tested
  // before it. Without photos in this list the capture's own count is shown, so 0 here and 4 there
  // says 4.
  if (done) return <Sent count={shots.length || (capture?.count ?? 0)} target={targetOf(capture)} />;
  // Whatever isn't sent counts as lost: one sent, one uploading and one failed photo make 2.
  if (ended) return <Ended why={ended} lost={shots.filter(({ status }) => status !== 'sent').length} />;
  if (capture) return <Sending token={token} work={work} />;
  return <OpeningScreen close title="Ruvo AI camera" record={record} />;
}

/**
 * The pane's limit is what the capture has left: a max of 20 with a count of 4 leaves room for 16.
 */
function Sending({ token, work }: { token: string; work: LaptopCapture }) {
  const { capture, shots, finishing } = useStore(work.state);
  const finish = () =>
    doOrTell("Couldn't finish", async () => {
      await work.finish();
      // Read afresh from the store, because the values of this render are older than the finish
      // that was just awaited.
      if (work.state.getState().done) haptic.success();
    });
  // Some may have gone there before the app was started.
  const isBegun = shots.length > 0 || (capture?.count ?? 0) > 0;
  // Counts only the photos in this list; if the capture has some but the list is empty, the button
  // just says Done.
  const done = shots.length > 0 ? verbatim(trf('Done · send {count}', { count: shots.length })) : 'Done';
  return (
    <CameraPane
      place={{ kind: 'laptop', id: token }}
      onTaking={work.expect}
      shots={shots}
      max={capture ? capture.max - capture.count : undefined}
      onPhoto={work.add}
      onRetake={work.retake}
      onDelete={work.remove}
      trouble={shots.find(({ status }) => status === 'error')?.error}
      top={
        <CaptureTop
          title="Ruvo AI camera"
          text={verbatim(trf('Sending to {target}', { target: targetOf(capture) }))}
          onClose={close}
        />
      }
      action={
        <>
          <StageButton
            icon={isBegun ? 'paper-plane-outline' : undefined}
            title={isBegun ? done : 'Take a photo to start'}
            disabled={!isBegun}
            busy={finishing}
            onPress={() => void finish()}
          />
          <Text aria-live="polite" style={styles.status}>
            {standing(shots, isBegun)}
          </Text>
        </>
      }
    />
  );
}

/**
 * Gives the line under the button, such as "2 of 5 uploaded".
 */
function standing(shots: readonly CaptureShot[], isBegun: boolean) {
  // It keeps its place.
  if (!isBegun) return verbatim(' ');
  // An empty list gets here only if the capture already counted photos, so those are on the
  // laptop.
  if (shots.length === 0 || allSent(shots)) return 'All photos are on your laptop';
  const sent = shots.filter(({ status }) => status === 'sent').length;
  return verbatim(trf('{sent} of {total} uploaded', { sent, total: shots.length }));
}

const styles = StyleSheet.create({
  status: { fontSize: size.label, textAlign: 'center', color: ON_CAMERA.dim },
});

import type { PublicCapture } from '@ruvo/protocol/learning/study-answers';
import { useLocalSearchParams } from 'expo-router';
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
import { useLeaveQuestion } from '#/features/learning/kit/useLeaveQuestion';
import { useEdu } from '#/features/learning/useEdu';
import { doOrTell } from '#/features/shared/do-or-tell';
import { trf } from '#/i18n/lookup';
import { CameraPane } from './CameraPane';
import { Ended, Sent } from './CaptureEnds';
import { CaptureTop } from './CaptureTop';
import { dropLaptopCapture, laptopCaptureOf } from './kept-captures';
import type { LaptopCapture } from './laptop-capture';
import { mayLeavePages } from './may-leave-pages';
import { allSent, type CaptureShot } from './shots';

const close = () => goBack('/');

const targetOf = (capture: PublicCapture | null) => capture?.targetLabel || 'Ruvo AI';

/** Photographs pages for the laptop whose code was scanned. */
export function CaptureScreen() {
  const { token = '' } = useLocalSearchParams<{ token: string }>();
  return <OneCapture key={token} token={token} />;
}

function OneCapture({ token }: { token: string }) {
  const [work] = useState(() => laptopCaptureOf(token));
  const { capture, shots, done, ended } = useStore(work.state);
  const record = useEdu(async () => work.open().then(() => true), { refocus: false });
  const isOver = done || ended !== null;
  useEffect(() => {
    if (isOver) return () => dropLaptopCapture(token);
  }, [isOver, token]);
  useLeaveQuestion(!isOver && shots.length > 0, () =>
    mayLeavePages({
      message: 'Your laptop is still waiting for you to press Done. Scan its code again to go on.',
    }),
  );

  if (done) return <Sent count={shots.length} target={targetOf(capture)} />;
  if (ended) return <Ended why={ended} lost={shots.filter(({ status }) => status !== 'sent').length} />;
  if (capture) return <Sending work={work} />;
  return <OpeningScreen close title="Ruvo AI camera" record={record} />;
}

function Sending({ work }: { work: LaptopCapture }) {
  const { capture, shots, finishing } = useStore(work.state);
  const finish = () =>
    doOrTell("Couldn't finish", async () => {
      await work.finish();
      if (work.state.getState().done) haptic.success();
    });
  const done = trf('Done · send {count}', { count: shots.length });
  return (
    <CameraPane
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
            icon={shots.length > 0 ? 'paper-plane-outline' : undefined}
            title={shots.length > 0 ? verbatim(done) : 'Take a photo to start'}
            disabled={shots.length === 0}
            busy={finishing}
            onPress={() => void finish()}
          />
          <Text aria-live="polite" style={styles.status}>
            {standing(shots)}
          </Text>
        </>
      }
    />
  );
}

function standing(shots: readonly CaptureShot[]) {
  // It keeps its place.
  if (shots.length === 0) return verbatim(' ');
  if (allSent(shots)) return 'All photos are on your laptop';
  const sent = shots.filter(({ status }) => status === 'sent').length;
  return verbatim(trf('{sent} of {total} uploaded', { sent, total: shots.length }));
}

const styles = StyleSheet.create({
  status: { fontSize: size.label, textAlign: 'center', color: ON_CAMERA.dim },
});

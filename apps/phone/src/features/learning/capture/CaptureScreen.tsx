import { useLocalSearchParams, useNavigation } from 'expo-router';
import { usePreventRemove } from 'expo-router/react-navigation';
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { useStore } from 'zustand';
import { Button } from '#/design/buttons/Button';
import { haptic } from '#/design/buttons/haptic';
import { goBack } from '#/design/headers/go-back';
import { CheckMark } from '#/design/icons/CheckMark';
import { IconTile } from '#/design/icons/IconTile';
import { confirm } from '#/design/overlays/dialog';
import { Ring } from '#/design/status/Ring';
import { MessagePage } from '#/design/surfaces/MessagePage';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { size, space } from '#/design/theme';
import { Screen } from '#/design/work-kit/Screen';
import { ON_CAMERA } from '#/features/files/scan/on-camera';
import { StageButton } from '#/features/files/scan/StageButton';
import { LearnHeader } from '#/features/learning/kit/LearnHeader';
import { Loaded } from '#/features/learning/kit/Loaded';
import { orTell } from '#/features/learning/or-tell';
import { useEdu } from '#/features/learning/useEdu';
import { tr, trf, trn } from '#/i18n/lookup';
import { CameraPane } from './CameraPane';
import { CaptureTop } from './CaptureTop';
import { dropLaptopCapture, laptopCaptureOf } from './kept-captures';
import type { LaptopCapture } from './laptop-capture';
import { allSent, type CaptureShot } from './shots';

const close = () => goBack('/');

/** Photographs pages for the laptop whose code was scanned. */
export function CaptureScreen() {
  const { token = '' } = useLocalSearchParams<{ token: string }>();
  return <OneCapture key={token} token={token} />;
}

function OneCapture({ token }: { token: string }) {
  const work = laptopCaptureOf(token);
  const { capture, shots, done, ended } = useStore(work.state);
  const record = useEdu(async () => work.open().then(() => true), { refocus: false });
  const isOver = done || ended !== null;
  useEffect(() => {
    if (isOver) return () => dropLaptopCapture(token);
  }, [isOver, token]);
  useLeaveQuestion(!isOver && shots.length > 0);

  if (done) return <Sent count={shots.length} target={capture?.targetLabel} />;
  if (ended) return <Ended why={ended} shots={shots} />;
  if (capture) return <Sending work={work} />;
  return (
    <Screen>
      <LearnHeader close title="Ruvo AI camera" />
      <Loaded record={record}>{() => null}</Loaded>
    </Screen>
  );
}

/** The laptop waits for somebody to say that this was all. */
function useLeaveQuestion(hasPhotos: boolean) {
  const navigation = useNavigation();
  usePreventRemove(hasPhotos, ({ data }) => {
    void confirm({
      title: 'Leave without finishing?',
      message: 'Your laptop is still waiting for you to press Done. Scan its code again to go on.',
      cancel: 'Stay',
      action: 'Leave',
      destructive: true,
    }).then((leaves) => leaves && navigation.dispatch(data.action));
  });
}

function Sending({ work }: { work: LaptopCapture }) {
  const { capture, shots, finishing } = useStore(work.state);
  const sent = shots.filter(({ status }) => status === 'sent').length;
  const finish = () =>
    orTell("Couldn't finish", async () => {
      await work.finish();
      if (work.state.getState().done) haptic.success();
    });
  return (
    <CameraPane
      shots={shots}
      max={capture ? capture.max - capture.count : undefined}
      onPhoto={work.add}
      onRetake={work.retake}
      onDelete={work.remove}
      top={
        <CaptureTop
          title="Ruvo AI camera"
          text={verbatim(trf('Sending to {target}', { target: capture?.targetLabel ?? 'Ruvo AI' }))}
          onClose={close}
        />
      }
      action={
        <View style={styles.action}>
          {shots.length > 0 ? (
            <>
              <StageButton
                title={verbatim(trf('Done · send {count}', { count: shots.length }))}
                busy={finishing}
                onPress={() => void finish()}
              />
              <Text aria-live="polite" style={styles.status}>
                {allSent(shots)
                  ? 'All photos are on your laptop'
                  : verbatim(trf('{sent} of {total} uploaded', { sent, total: shots.length }))}
              </Text>
            </>
          ) : (
            <Text style={styles.status}>Take a photo to start</Text>
          )}
        </View>
      }
    />
  );
}

function Sent({ count, target = 'Ruvo AI' }: { count: number; target?: string }) {
  const words =
    'one:{n} photo went to {target}. You can put your phone down.|other:{n} photos went to {target}. You can put your phone down.';
  return (
    <MessagePage
      picture={
        <Ring share={1} size={120}>
          <CheckMark size={44} />
        </Ring>
      }
      title="Sent to your laptop"
      text={verbatim(trn(count, words, { target }))}
    >
      <Button title="Done" onPress={close} />
    </MessagePage>
  );
}

const WHY = {
  expired: 'This capture link expired. Show a new QR code on your laptop.',
  closed: 'This capture session was closed on your laptop.',
  unknown: 'This link leads nowhere. Show a new QR code on your laptop.',
};

function Ended({ why, shots }: { why: keyof typeof WHY; shots: readonly CaptureShot[] }) {
  const lost = shots.filter(({ status }) => status !== 'sent').length;
  const words = "one:{n} photo didn't arrive.|other:{n} photos didn't arrive.";
  return (
    <MessagePage
      role="alert"
      picture={<IconTile icon="time-outline" size={64} iconSize={32} />}
      title="Can't use this link"
      text={verbatim([tr(WHY[why]), lost > 0 ? trn(lost, words) : ''].join(' ').trim())}
    >
      <Button title="Done" onPress={close} />
    </MessagePage>
  );
}

const styles = StyleSheet.create({
  action: { gap: space(2), paddingHorizontal: space(6) },
  status: { fontSize: size.label, textAlign: 'center', color: ON_CAMERA.dim },
});

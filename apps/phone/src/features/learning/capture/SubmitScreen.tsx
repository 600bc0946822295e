import type { Assignment } from '@ruvo/protocol/learning/class-answers';
import { useLocalSearchParams } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { useStore } from 'zustand';
import { haptic } from '#/design/buttons/haptic';
import { goBack } from '#/design/headers/go-back';
import { choose, notice } from '#/design/overlays/dialog';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { size, space } from '#/design/theme';
import { Screen } from '#/design/work-kit/Screen';
import { ON_CAMERA } from '#/features/files/scan/on-camera';
import { StageButton } from '#/features/files/scan/StageButton';
import { edu } from '#/features/learning/edu';
import { LearnHeader } from '#/features/learning/kit/LearnHeader';
import { Loaded } from '#/features/learning/kit/Loaded';
import { orTell } from '#/features/learning/or-tell';
import { useEdu } from '#/features/learning/useEdu';
import { trn } from '#/i18n/lookup';
import { CameraPane } from './CameraPane';
import { CaptureTop } from './CaptureTop';
import type { Homework } from './homework';
import { dropHomework, homeworkOf } from './kept-captures';
import { MatchPages } from './MatchPages';

/** Hands in work that was written on paper. */
export function SubmitScreen() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <OneSubmission key={id} id={id} />;
}

function OneSubmission({ id }: { id: string }) {
  const record = useEdu<Assignment>(() => edu.assignment(id), { refocus: false });
  const work = homeworkOf(id);
  const isMatching = useStore(work.state, ({ matches }) => matches !== null);
  const { data } = record;
  const leave = () => goBack(`/learn/assignment/${id}`);

  async function submit() {
    if (!(await orTell("Couldn't submit", work.submit))) return;
    haptic.success();
    dropHomework(id);
    await notice('Submitted', 'Your teacher will release feedback after reviewing it.');
    leave();
  }

  if (!data) {
    return (
      <Screen>
        <LearnHeader title="Submit" />
        <Loaded record={record}>{() => null}</Loaded>
      </Screen>
    );
  }
  if (isMatching) return <MatchPages assignment={data} work={work} onSubmit={() => void submit()} />;
  return <Pages assignment={data} work={work} onLeave={leave} />;
}

interface PagesProps {
  assignment: Assignment;
  work: Homework;
  onLeave: () => void;
}

function Pages({ assignment: { id, title, questions }, work, onLeave }: PagesProps) {
  const { shots } = useStore(work.state);

  async function close() {
    if (shots.length === 0) return onLeave();
    const chosen = await choose({
      title: 'Keep these pages?',
      message: 'They wait here until you hand them in.',
      choices: [
        { id: 'cancel', label: 'Cancel', style: 'cancel' },
        { id: 'discard', label: 'Discard', style: 'destructive' },
        { id: 'keep', label: 'Keep' },
      ],
    });
    if (chosen === 'discard') dropHomework(id);
    if (chosen === 'discard' || chosen === 'keep') onLeave();
  }

  return (
    <CameraPane
      shots={shots}
      onPhoto={work.add}
      onRetake={work.retake}
      onDelete={work.remove}
      top={
        <CaptureTop
          title={verbatim(title)}
          text="Photograph each page, in order"
          onClose={() => void close()}
        />
      }
      action={
        <View style={styles.action}>
          {shots.length > 0 ? (
            <StageButton
              title={verbatim(trn(shots.length, 'one:Next · {n} page|other:Next · {n} pages'))}
              onPress={() => work.match(questions.map((question) => question.id))}
            />
          ) : (
            <Text style={styles.status}>Take a photo to start</Text>
          )}
        </View>
      }
    />
  );
}

const styles = StyleSheet.create({
  action: { paddingHorizontal: space(6) },
  status: { fontSize: size.label, textAlign: 'center', color: ON_CAMERA.dim },
});

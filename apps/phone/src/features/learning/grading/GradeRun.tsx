/*
 * Runs the review of one assignment, answer by answer. The state lives in a work object that is
 * made once from the loaded record; its store re-renders the screen, and work.shown() gives the
 * answer on view. AnswerView shows that answer and reports ticks and moves straight to the work
 * object, while Outcome shows the score beside the button that approves it. Approving passes a
 * time guard first, and a blank answer needs one more press. Leaving is questioned as long as a
 * queue entry counts as CHANGED.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useStore } from 'zustand';
import { Button } from '#/design/buttons/Button';
import { haptic } from '#/design/buttons/haptic';
import { IconButton } from '#/design/buttons/IconButton';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { choose, confirm } from '#/design/overlays/dialog';
import { ProgressBar } from '#/design/status/ProgressBar';
import { Empty } from '#/design/surfaces/Empty';
import { verbatim } from '#/design/text/verbatim';
import { colors, space } from '#/design/theme';
import { Screen } from '#/design/work-kit/Screen';
import { edu } from '#/features/learning/edu';
import { exportGradesCsv, exportPdf } from '#/features/learning/exporting';
import { Footer } from '#/features/learning/kit/Footer';
import { LearnHeader } from '#/features/learning/kit/LearnHeader';
import { useExport } from '#/features/learning/kit/useExport';
import { doOrTell } from '#/features/shared/do-or-tell';
import { useLeaveQuestion } from '#/features/shared/useLeaveQuestion';
import { trf, trn } from '#/i18n/lookup';
import { clock } from '#/platform/clock';
import { useStore as useAccount } from '#/state/account/account-store';
import { AnswerView } from './AnswerView';
import { CHANGED, type GradingRecord, gradeWork } from './grade-work';
import { isApproved, reviewedCount } from './grading-rules';
import { Outcome } from './Outcome';
import { preloadPages } from './PageImage';

interface GradeRunProps {
  /**
   * Read once, when the component mounts. A later record for the same assignment isn't taken over;
   * GradeScreen mounts a new run by its key when the id changes.
   */
  record: GradingRecord;
  /** Whose work comes first. */
  submission: string | undefined;
}

/** Nobody has looked at an answer sooner. */
const GLANCE_MS = 300;

/**
 * The count chooses the wording: 1 gives "1 change isn't approved yet.", 3 gives "3 changes aren't
 * approved yet."
 */
const mayLeave = (changes: number) =>
  confirm({
    title: 'Leave without approving?',
    message: verbatim(
      trn(changes, "one:{n} change isn't approved yet.|other:{n} changes aren't approved yet."),
    ),
    cancel: 'Stay',
    action: 'Leave',
    destructive: true,
  });

/**
 * Handed to work.regrade uncalled, so the question comes up only when the work object asks it.
 */
const mayShow = () =>
  confirm({
    title: 'Regrade this answer?',
    message: 'The student sees the new draft at once.',
    action: 'Regrade',
  });

export function GradeRun({ record, submission }: GradeRunProps) {
  // The function form makes one work object per mount. A new one on each render would lose the
  // ticks and the place in the queue.
  const [work] = useState(() => gradeWork(record, submission, edu));
  // This subscription is what renders the screen again. work.shown() below is a plain call and
  // would not do so by itself.
  const { queue, doing, rubric, assignment } = useStore(work.state);
  const { exporting, start: exportGrades } = useExport(() =>
    exportGradesCsv(assignment.id, assignment.title),
  );
  const answer = work.shown();
  const isSeen = useScreenFocused();
  // Its value isn't shown anywhere. It stands among the effect's dependencies so that a resync
  // leads to another catch-up.
  const gaps = useAccount((account) => account.resync);
  // Names the answer on view by submission and question, as one string that stays equal between
  // renders. It is undefined when there is no answer.
  const place = answer && `${answer.cell.submissionId} ${answer.cell.questionId}`;
  // biome-ignore lint/correctness/useExhaustiveDependencies: others may have gone on whenever something is looked at
  useEffect(() => {
    // The pages to preload are asked for after catching up, so they follow the queue as it is
    // then. Nothing happens while another screen is in front; coming back runs it again.
    if (isSeen) void work.catchUp().then(() => preloadPages(work.nextPages()));
  }, [work, place, isSeen, gaps]);
  // A ref, because noting the time must not cause a render.
  const lastChange = useRef(0);
  // Changes with the answer, its status or its applied items. The ticks on view are not part of
  // it, so ticking alone doesn't restart the glance time.
  const look = answer && [place, answer.grade.status, ...answer.grade.appliedItems].join(' ');
  // biome-ignore lint/correctness/useExhaustiveDependencies: what was decided elsewhere comes into sight by itself
  useEffect(() => {
    lastChange.current = clock.elapsed();
  }, [look]);
  // Entries with unapproved changes, in the whole queue and not just the answer on view.
  const changes = queue.filter(({ status }) => status === CHANGED).length;
  useLeaveQuestion(changes > 0, () => mayLeave(changes));
  const reviewed = reviewedCount(queue);
  // Shuts both footer buttons during any one action, so a regrade and an approval can't be started
  // over each other.
  const isBusy = doing !== null || exporting;
  // An empty queue isn't done, although 0 of 0 would compare as equal. The progress bar guards the
  // same case, where its share would be 0 / 0.
  const isDone = queue.length > 0 && reviewed === queue.length;

  async function offerExports() {
    const name = answer?.submission.studentName ?? '';
    // The answer is the one from when the dialog was opened. If the queue moves on meanwhile, the
    // PDF is still for the student named in the choice.
    const chosen = await choose({
      title: 'Export',
      choices: [
        { id: 'cancel', label: 'Cancel', style: 'cancel' },
        ...(answer
          ? [{ id: 'feedback' as const, label: verbatim(trf('Feedback PDF · {name}', { name })) }]
          : []),
        { id: 'grades', label: 'All grades (CSV)' },
      ],
    });
    if (chosen === 'grades') exportGrades();
    if (chosen !== 'feedback' || !answer) return;
    // Serves as the share title and, if it holds a Latin letter or a digit, as the file name.
    // Otherwise exportPdf names the file 'feedback'.
    const title = `${assignment.title}: ${name}`;
    await doOrTell("Couldn't export", () => exportPdf('feedback', answer.submission.id, { title }));
  }

  async function approve() {
    // A double press, or a key that is held down, is meant for the answer before.
    const isTooSoon = clock.elapsed() - lastChange.current < GLANCE_MS;
    // Noted for refused presses too, so a held key keeps pushing the limit ahead. Say an answer
    // appears at 1000 ms: a press at 1200 is refused, one at 1400 is only 200 later and is refused
    // as well, and the next one counts from 1700.
    lastChange.current = clock.elapsed();
    if (isTooSoon) return;
    // Its score is seen before it is given.
    if (answer?.isBlank) return work.tickNothing();
    // The haptic comes after the awaited approval, so a failed save doesn't feel like a success.
    await doOrTell("Couldn't save", async () => {
      await work.approve();
      haptic.send();
    });
  }

  return (
    <Screen>
      <LearnHeader
        close
        title={verbatim(assignment.title)}
        subtitle={verbatim(
          trn(
            queue.length,
            'one:{reviewed} of {n} answer reviewed|other:{reviewed} of {n} answers reviewed',
            {
              reviewed,
            },
          ),
        )}
        right={
          <IconButton
            icon="share-outline"
            label="Export"
            color={colors.text}
            busy={exporting}
            onPress={() => void offerExports()}
          />
        }
      />
      <View style={styles.progress}>
        <ProgressBar
          share={queue.length > 0 ? reviewed / queue.length : 0}
          color={colors.success}
          height={3}
        />
      </View>
      {answer ? (
        <>
          <AnswerView
            answer={answer}
            total={queue.length}
            rubric={rubric}
            questions={assignment.questions}
            isDone={isDone}
            onGo={work.goTo}
            onTick={work.tick}
          />
          <Footer>
            <Outcome answer={answer} rubric={rubric} />
            <View style={styles.buttons}>
              <Button
                kind="secondary"
                title="Regrade"
                busy={doing === 'regrade'}
                disabled={isBusy || !answer.grade.id}
                onPress={() => void doOrTell("Couldn't regrade", () => work.regrade(mayShow))}
              />
              {isDone && isApproved(answer.cell.status) ? (
                <Button
                  title="Export CSV"
                  busy={exporting}
                  disabled={isBusy}
                  onPress={exportGrades}
                  style={styles.main}
                />
              ) : (
                <Button
                  title={isApproved(answer.cell.status) ? 'Next' : 'Approve & next'}
                  busy={doing === 'approve'}
                  disabled={isBusy}
                  onPress={() => (isApproved(answer.cell.status) ? work.next() : void approve())}
                  style={styles.main}
                />
              )}
            </View>
          </Footer>
        </>
      ) : (
        <Empty icon="create-outline" title="Nothing to review yet. Ask Ruvo to grade the worksheets first." />
      )}
    </Screen>
  );
}

const styles = StyleSheet.create({
  progress: { flexDirection: 'row', paddingHorizontal: space(4) },
  buttons: { flexDirection: 'row', gap: space(2) },
  main: { flex: 1 },
});

/*
 * Gives a teacher the state of one assignment: counts, a running grading job, the next steps and a
 * row for each submission. The counts come from the submissions in work, so they change only when
 * that list is reloaded. Grading goes through useGradingJob, which reloads when the job ends.
 * Releasing first fetches the submissions afresh, asks for confirmation and then calls releaseAll.
 * The buttons follow the course of the work, from submitted to graded, then reviewed, then
 * released.
 */
import type { Submission, SubmissionStatus } from '@ruvo/protocol/learning/class-answers';
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { confirm, notice } from '#/design/overlays/dialog';
import { Pill, type PillProps } from '#/design/status/Pill';
import { ProgressBar } from '#/design/status/ProgressBar';
import { Card } from '#/design/surfaces/Card';
import { Row } from '#/design/surfaces/Row';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { Avatar } from '#/design/work-kit/Avatar';
import { Section } from '#/design/work-kit/Section';
import { edu } from '#/features/learning/edu';
import { gradingQueue, reviewedCount } from '#/features/learning/grading/grading-rules';
import { Body } from '#/features/learning/kit/Body';
import { pts } from '#/features/learning/kit/points';
import { useAsked } from '#/features/learning/kit/useAsked';
import { openItem } from '#/features/learning/open-item';
import { makeSure } from '#/features/shared/make-sure';
import { joined } from '#/i18n/joined';
import { tr, trf, trn } from '#/i18n/lookup';
import type { ClassWork } from './AssignmentScreen';
import { Stat, Stats } from './Stat';
import { isRunning, useGradingJob } from './useGradingJob';

interface TeacherViewProps {
  work: ClassWork;
  reload: () => Promise<void>;
}

/**
 * Typed as a Record, so a status added to SubmissionStatus won't compile until it has a label and
 * a tone here.
 */
const STATUS: Record<SubmissionStatus, { label: string; tone: PillProps['tone'] }> = {
  missing: { label: 'Missing', tone: 'bad' },
  submitted: { label: 'Submitted', tone: 'dim' },
  grading: { label: 'Grading…', tone: 'accent' },
  graded: { label: 'AI graded', tone: 'warn' },
  reviewed: { label: 'Reviewed', tone: 'accent' },
  released: { label: 'Released', tone: 'ok' },
  returned: { label: 'Returned', tone: 'ok' },
};

/**
 * Releases the reviewed grades of an assignment. The list from before the call is needed so that
 * look can tell from the records whether the release took effect, should its answer not arrive.
 */
function releaseAll(assignmentId: string, before: readonly Submission[]) {
  const wasReviewed = (id: string) => before.some((one) => one.id === id && one.status === 'reviewed');
  async function look() {
    const now = await edu.submissions(assignmentId);
    // Counts what was reviewed before and is released now. If A was reviewed and B already
    // released, and both are released now, only A is in the result.
    const released = now.filter(({ id, status }) => status === 'released' && wasReviewed(id));
    // An empty list would pass for a release that worked, so finding none is reported as
    // undefined.
    return released.length > 0 ? { released } : undefined;
  }
  return makeSure<{ released: unknown[] }>(() => edu.release(assignmentId), look);
}

/** What a class has handed in, and how far its grades are. */
export function TeacherView({ work: { assignment, submissions }, reload }: TeacherViewProps) {
  const { id, questions, points } = assignment;
  // Takes several statuses at once: count('released', 'returned') adds up both groups.
  const count = (...statuses: SubmissionStatus[]) =>
    submissions.filter(({ status }) => statuses.includes(status)).length;
  // Submissions in "grading" can come from a job this screen didn't start. Passing that on lets
  // the hook keep looking although job is null.
  const { job, starting, start } = useGradingJob(id, count('grading') > 0, () => void reload());
  const release = useAsked("Couldn't release", offerRelease);
  // Missing work has an entry too, so the full length is the number expected. Ten entries with two
  // missing read 8 of 10.
  const handedIn = submissions.length - count('missing');
  const waiting = count('submitted');
  const reviewed = count('reviewed');
  const queue = gradingQueue(questions, submissions);
  // Counts answers in the queue, not students, which is why it differs from reviewed above. When
  // it equals the queue's length, the button offers to review again.
  const approved = reviewedCount(queue);

  async function offerRelease() {
    // Others may have approved more since, or have released them.
    const now = await edu.submissions(id);
    // Recounted from the fresh list, so the question names the number that is ready now and not
    // the one on the button.
    const ready = now.filter(({ status }) => status === 'reviewed').length;
    // Not awaited: the screen catches up behind the dialog while the question already uses the
    // fresh count.
    if (ready !== reviewed) void reload();
    // Everything may have been released in the meantime, and then there is nothing to confirm.
    if (ready === 0) return;
    const isSure = await confirm({
      title: verbatim(trn(ready, 'one:Release {n} grade?|other:Release {n} grades?')),
      message: 'Students see their scores, pins and feedback. Unreviewed work stays hidden.',
      action: 'Release',
    });
    if (!isSure) return;
    // Gets the list the question was based on, not the older one from the screen.
    const answer = await releaseAll(id, now);
    const words =
      'one:{n} student can now see their feedback.|other:{n} students can now see their feedback.';
    // Tells how many were in fact released, which may differ from the number confirmed.
    void notice('Released', verbatim(trn(answer.released.length, words)));
  }

  // Grading and reviewing share the lead. While submitted work waits and no job runs, the grade
  // button is there and reviewing turns secondary; otherwise reviewing is the primary one. A
  // running job hides the grade button, so a second job can't be started from here.
  return (
    <Body>
      <View>
        <Stats>
          <Stat value={handedIn} of={submissions.length} label="submitted" />
          <Stat
            value={approved}
            of={queue.length}
            label={queue.length === 1 ? 'answer reviewed' : 'answers reviewed'}
          />
          <Stat value={count('released', 'returned')} of={handedIn} label="released" />
        </Stats>
        <Live>
          {isRunning(job) ? (
            <Card style={styles.job}>
              <Text style={type.ui}>
                {verbatim(trf('Ruvo is grading… {done} of {total}', { done: job.done, total: job.total }))}
              </Text>
              <ProgressBar share={job.total > 0 ? job.done / job.total : 0} />
            </Card>
          ) : null}
        </Live>
      </View>
      {!isRunning(job) && waiting > 0 ? (
        <Button
          icon="sparkles-outline"
          title={verbatim(trf('Grade {count} with Ruvo', { count: waiting }))}
          busy={starting}
          onPress={() => void start()}
        />
      ) : null}
      {queue.length > 0 ? (
        <Button
          kind={!isRunning(job) && waiting > 0 ? 'secondary' : 'primary'}
          title={approved === queue.length ? 'Review grades again' : 'Review grades'}
          onPress={() => openItem('assignment', id)}
        />
      ) : null}
      {reviewed > 0 ? (
        <Button
          kind="secondary"
          title={verbatim(trn(reviewed, 'one:Release {n} to students|other:Release {n} to students'))}
          busy={release.busy}
          onPress={() => void release.ask()}
        />
      ) : null}
      <Text style={type.small}>
        Every AI grade is a draft until you approve it. Students see nothing before you release.
      </Text>

      {submissions.length > 0 ? (
        <Section title="Submissions">
          <Card>
            {submissions.map((submission) => {
              // The service may send a status this table doesn't know. It then shows under its own
              // name in the dim tone.
              const look = STATUS[submission.status] ?? { label: submission.status, tone: 'dim' };
              // A row opens only when there is at least one grade to look at. Work handed in again
              // can be "submitted" and is kept shut by its status, even if grades are attached.
              const isOpen =
                (submission.grades?.length ?? 0) > 0 && !/^(submitted|missing)$/.test(submission.status);
              return (
                <Row
                  key={submission.id}
                  leading={<Avatar name={submission.studentName} />}
                  title={verbatim(submission.studentName)}
                  subtitle={verbatim(factsOf(submission, points))}
                  pill={<Pill {...look} />}
                  onPress={
                    isOpen
                      ? () =>
                          router.navigate({
                            pathname: '/learn/grade/[id]',
                            params: { id, submission: submission.id },
                          })
                      : undefined
                  }
                />
              );
            })}
          </Card>
        </Section>
      ) : null}
    </Body>
  );
}

/**
 * Builds the line under a student's name, such as 2 pages, late and 8/10. The total is compared
 * with null so that a score of zero still shows as 0/10.
 */
function factsOf({ status, pages, late, total }: Submission, points: number): string {
  if (status === 'missing') return tr('Nothing yet');
  return joined(
    trn(pages.length, 'one:{n} page|other:{n} pages'),
    late && tr('late'),
    total !== null && `${pts(total)}/${pts(points)}`,
  );
}

const styles = themed(() =>
  StyleSheet.create({
    job: { gap: space(3), marginTop: space(4) },
  }),
);

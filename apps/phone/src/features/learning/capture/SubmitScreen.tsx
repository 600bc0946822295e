/*
 * Takes homework on paper from the first photo to handing it in. OneSubmission loads the
 * assignment together with the pages kept for it; Submission then shows the camera while matches
 * is null and the matching page once it is set. Going on and back are calls on the work, whose
 * store redraws the screen. The pages are kept under the assignment's id outside the components,
 * until they are discarded or handed in.
 */
import type { Assignment } from '@ruvo/protocol/learning/class-answers';
import { useCallback, useEffect, useRef, useState } from 'react';
import { useStore } from 'zustand';
import { haptic } from '#/design/buttons/haptic';
import { goBack } from '#/design/headers/go-back';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { confirm, notice } from '#/design/overlays/dialog';
import { verbatim } from '#/design/text/verbatim';
import { StageButton } from '#/features/files/scan/StageButton';
import { edu } from '#/features/learning/edu';
import { isOverdue } from '#/features/learning/kit/due-label';
import { OpeningScreen } from '#/features/learning/kit/OpeningScreen';
import { useAsked } from '#/features/learning/kit/useAsked';
import { useEdu } from '#/features/learning/useEdu';
import { getOrTell } from '#/features/shared/do-or-tell';
import { useLeaveQuestion } from '#/features/shared/useLeaveQuestion';
import { useParams } from '#/features/shared/useParams';
import { trf, trn } from '#/i18n/lookup';
import { CameraPane } from './CameraPane';
import { CaptureTop } from './CaptureTop';
import type { Homework } from './homework';
import { dropHomework, homeworkOf } from './kept-captures';
import { MatchPages } from './MatchPages';
import { mayLeavePages } from './may-leave-pages';

/** Hands in work that was written on paper. */
export function SubmitScreen() {
  const { id } = useParams<{ id: string }>();
  // Another id mounts a new OneSubmission; otherwise the state in it would keep the homework of
  // the first one.
  return <OneSubmission key={id} id={id} />;
}

function OneSubmission({ id }: { id: string }) {
  // Once it is handed in, there is other homework under this id.
  const [opened] = useState(() => homeworkOf(id));
  const record = useEdu(
    async () => {
      // Both are loaded side by side, and if either fails the opening page shows the failure.
      const [assignment, work] = await Promise.all([edu.assignment(id), opened]);
      // Tells the work the current question ids each time this loads, before the screen gets to
      // show it.
      work.follow(idsOf(assignment));
      return { assignment, work };
    },
    { failed: "Couldn't open this assignment." },
  );
  return record.data ? <Submission {...record.data} /> : <OpeningScreen title="Submit" record={record} />;
}

const GONE = 'The photo of page {n} is gone. Take it again, or delete the page.';

const idsOf = ({ questions }: Assignment) => questions.map((question) => question.id);

/**
 * Asks before an earlier submission is replaced, and mentions lateness only once the due date has
 * passed.
 */
const mayReplace = ({ dueAt }: Assignment) =>
  confirm({
    title: 'Your teacher may see only these pages',
    message: isOverdue(dueAt) ? 'The due date has passed, so they will be late.' : undefined,
    action: 'Submit again',
  });

interface SubmissionProps {
  assignment: Assignment;
  work: Homework;
}

function Submission({ assignment, work }: SubmissionProps) {
  const { id } = assignment;
  const { shots, matches, progress, isHandedIn } = useStore(work.state);
  const inFront = useScreenFocused();
  // Kept the same between renders, so the effect that depends on it doesn't run needlessly.
  const leave = useCallback(() => goBack(`/learn/assignment/${id}`), [id]);

  // It goes on whether or not the screen stays open.
  async function submit() {
    // The question is passed as a function, so it is up to work.submit whether to ask it. A
    // failure or a refusal returns here, and the pages stay kept.
    if (!(await getOrTell("Couldn't submit", () => work.submit(() => mayReplace(assignment))))) return;
    // Comes only after a successful submission, because it gives up the kept pages.
    void dropHomework(id);
    haptic.success();
    void notice('Submitted', 'Your teacher will release feedback after reviewing it.');
  }
  // If another screen is on top when the work is handed in, going back waits until this one is in
  // front; otherwise it could close the wrong screen.
  useEffect(() => {
    if (isHandedIn && inFront) leave();
  }, [isHandedIn, inFront, leave]);

  // Collects the photos still being brought in. Each new promise is joined with the earlier ones,
  // so waiting for the last covers them all, and a ref does this without a render.
  const taking = useRef<Promise<unknown>>(undefined);
  // Chosen photos take a while to come.
  const { busy, ask: goOn } = useAsked("Couldn't submit", async () => {
    // Matching must come after this, or pages still on their way would be left out. With nothing
    // pending it goes on directly.
    await taking.current;
    work.match(idsOf(assignment));
  });

  // On the camera this asks whether to leave, and discarding drops the pages. On the matching page
  // it goes back to the camera and answers false, so the screen stays.
  async function mayLeave() {
    if (!matches) {
      return mayLeavePages({
        message: 'Your pages wait here until you hand them in.',
        onDiscard: () => void dropHomework(id),
      });
    }
    work.backToCamera();
    return false;
  }
  // No question during an upload, since that goes on without the screen.
  useLeaveQuestion(shots.length > 0 && !progress, mayLeave, { isKept: true });

  // During an upload, back leaves the screen and doesn't return to the camera, where pages could
  // be changed while they are being sent.
  if (matches) {
    return (
      <MatchPages
        assignment={assignment}
        work={work}
        onSubmit={() => void submit()}
        onBack={progress ? leave : work.backToCamera}
      />
    );
  }
  const next = trn(shots.length, 'one:Next · {n} page|other:Next · {n} pages');
  // findIndex gives -1 if no photo is missing, so 0 means none, and a gone third page gives 3.
  // Until that is solved, the button to go on stays disabled.
  const missing = shots.findIndex(({ status }) => status === 'missing') + 1;
  return (
    <CameraPane
      place={{ kind: 'homework', id }}
      onTaking={(page) => {
        taking.current = Promise.all([taking.current, page]);
      }}
      shots={shots}
      onPhoto={work.add}
      onRetake={work.retake}
      onDelete={work.remove}
      trouble={missing > 0 ? verbatim(trf(GONE, { n: missing })) : undefined}
      top={
        <CaptureTop
          title={verbatim(assignment.title)}
          text="Photograph each page, in order"
          onClose={leave}
        />
      }
      action={
        <StageButton
          title={shots.length > 0 ? verbatim(next) : 'Take a photo to start'}
          disabled={shots.length === 0 || missing > 0}
          busy={busy}
          onPress={() => void goOn()}
        />
      }
    />
  );
}

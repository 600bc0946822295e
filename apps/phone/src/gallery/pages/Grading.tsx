/*
 * Shows the grading view for a draft and for a typed answer, and page images that have no picture
 * to show. Each Answer builds its own grading work from the same sample homework, subscribes to
 * its state and passes its actions to the view.
 */
import { useState } from 'react';
import { useStore } from 'zustand';
import { AnswerView } from '#/features/learning/grading/AnswerView';
import { gradeWork } from '#/features/learning/grading/grade-work';
import { Outcome } from '#/features/learning/grading/Outcome';
import { PageImage } from '#/features/learning/grading/PageImage';
import { Footer } from '#/features/learning/kit/Footer';
import { Specimen } from '#/gallery/Specimen';
import { ASSIGNMENT, RUBRIC, SUBMISSIONS } from '#/gallery/sample-homework';

const record = { assignment: ASSIGNMENT, submissions: SUBMISSIONS, rubric: RUBRIC };
/**
 * A promise that never settles. Used for every server call, it means no reply can replace the
 * sample records.
 */
const never = () => new Promise<never>(() => {});
const calls = {
  submission: never,
  submissions: never,
  updateQuestionGrade: never,
  gradeByHand: never,
  regradeWithAi: never,
};

export const Grading = () => (
  <>
    <Specimen bare title="A draft">
      <Answer of="sara" />
    </Specimen>
    <Specimen bare title="Typed, and not graded yet">
      <Answer of="typed" isDone />
    </Specimen>
    <Specimen title="Pages without a picture">
      <PageImage page={{ url: '', w: 640, h: 160 }} />
      <PageImage page={{ url: 'data:image/png;base64,', w: 640, h: 240 }} />
    </Specimen>
  </>
);

function Answer({ of, isDone = false }: { of: string; isDone?: boolean }) {
  // Created once per mount; building it on each render would discard the position and the ticks.
  const [work] = useState(() => gradeWork(record, of, calls));
  const { queue } = useStore(work.state);
  // Read anew on each render, which the subscription above triggers when the state changes.
  // Without an answer nothing is drawn.
  const answer = work.shown();
  return answer ? (
    <>
      <AnswerView
        answer={answer}
        total={queue.length}
        rubric={RUBRIC}
        questions={ASSIGNMENT.questions}
        isDone={isDone}
        onGo={work.goTo}
        onTick={work.tick}
      />
      <Footer>
        <Outcome answer={answer} rubric={RUBRIC} />
      </Footer>
    </>
  ) : null;
}

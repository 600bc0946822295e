/*
 * Draws sample homework as a teacher sees it, and as a student sees it before handing in and after
 * it is given back.
 */
import { StudentView } from '#/features/learning/classes/StudentView';
import { TeacherView } from '#/features/learning/classes/TeacherView';
import { Specimen } from '#/gallery/Specimen';
import { GIVEN_BACK, TAUGHT, TO_DO } from '#/gallery/sample-homework';

/**
 * Resolves at once and fetches nothing, as the samples are fixed.
 */
const reload = async () => {};

export const Homework = () => (
  <>
    <Specimen bare title="For a teacher">
      <TeacherView work={TAUGHT} reload={reload} />
    </Specimen>
    <Specimen bare title="Not handed in yet">
      <StudentView work={TO_DO} />
    </Specimen>
    <Specimen bare title="Given back">
      <StudentView work={GIVEN_BACK} />
    </Specimen>
  </>
);

import { router } from 'expo-router';
import { useEffect, useState } from 'react';
import { edu } from '#/features/learning/edu';

/** A link to an assignment leads a student to their own work, and only a teacher to everybody's. */
export function useOnlyTeachers(assignmentId: string, classId: string | undefined): boolean {
  const [isTeacher, setTeacher] = useState(false);
  useEffect(() => {
    if (!classId) return;
    let isOpen = true;
    edu.class(classId).then(
      ({ role }) => {
        if (!isOpen) return;
        if (role === 'student') router.replace(`/learn/assignment/${assignmentId}`);
        else setTeacher(true);
      },
      // The server guards the grades by itself.
      () => isOpen && setTeacher(true),
    );
    return () => {
      isOpen = false;
    };
  }, [assignmentId, classId]);
  return isTeacher || !classId;
}

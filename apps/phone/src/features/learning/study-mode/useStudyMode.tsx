import type { ClassPolicy } from '@ruvo/protocol/learning/class-policy';
import { useCallback, useEffect, useMemo, useState } from 'react';
import type { OpenChat } from '#/features/chat/chat-slots';
import { edu } from '#/features/learning/edu';
import { joined } from '#/i18n/joined';
import { trf } from '#/i18n/lookup';
import { recordLoad } from '#/state/record-load';
import { useSelected } from '#/state/useSelected';
import { StudyBar } from './StudyBar';
import { chatMetadata, chipState, isTutorMode } from './study-rules';

interface ClassFacts {
  classId: string;
  about: string;
  policy: Pick<ClassPolicy, 'tutorMode'>;
}

async function classFacts(
  classId: string | undefined,
  assignmentId: string | undefined,
): Promise<ClassFacts | null> {
  const assignment = assignmentId ? await edu.assignment(assignmentId).catch(() => null) : null;
  const id = classId || assignment?.classId;
  if (!id) return null;
  const { id: own, name, policy } = await edu.class(id);
  const tutorMode = assignment?.policy?.tutorMode ?? policy?.tutorMode ?? 'student_choice';
  return { classId: own, about: joined(assignment?.title, name), policy: { tutorMode } };
}

const placeOf = ({ place }: ReturnType<OpenChat['view']['getState']>) => place;

/** Ties a chat to what its user learns there. Every failure is silent: the ids go with the messages all the same. */
export function useStudyMode({ view }: OpenChat) {
  const { mode, setId, classId, assignmentId } = useSelected(view, placeOf);
  const chosenMode = isTutorMode(mode) ? mode : undefined;
  const title = useLookup(setId, () => edu.set(setId ?? '').then((found) => found.title));
  const place = classId || assignmentId ? `${classId} ${assignmentId}` : undefined;
  const facts = useLookup(place, () => classFacts(classId, assignmentId));

  const own = facts?.classId ?? classId;
  const metadata = useMemo(
    () => chatMetadata(chipState(chosenMode, facts?.policy ?? null), { setId, classId: own, assignmentId }),
    [chosenMode, facts, setId, own, assignmentId],
  );
  const context = title ? trf('About {title}', { title }) : facts?.about;
  const bar = useCallback(
    (isCrowded: boolean) => <StudyBar context={context} brief={isCrowded} />,
    [context],
  );
  return { metadata, bar };
}

/** What `load` finds for the key, and until then what it has found before. An answer for an earlier key is dropped. */
function useLookup<Found>(key: string | undefined, load: () => Promise<Found>): Found | null {
  const [found, setFound] = useState<Found | null>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the key names all that it looks up
  useEffect(() => {
    if (!key) return;
    const { state, reload, end } = recordLoad(load);
    const stop = state.subscribe(({ data }) => data !== null && setFound(data));
    void reload();
    return () => {
      stop();
      end();
    };
  }, [key]);
  return found;
}

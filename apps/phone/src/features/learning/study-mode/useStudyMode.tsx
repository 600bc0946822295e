import type { ClassPolicy } from '@ruvo/protocol/learning/class-policy';
import { useCallback, useEffect, useMemo, useState } from 'react';
import type { StudyPlace } from '#/features/chat/chat-slots';
import { edu } from '#/features/learning/edu';
import { joined } from '#/i18n/joined';
import { trf } from '#/i18n/lookup';
import { recordLoad } from '#/state/record-load';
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

/** Ties a chat to what its user learns there. Every failure is silent: the ids go with the messages all the same. */
export function useStudyMode({ mode, setId, classId, assignmentId }: StudyPlace) {
  const [chosenSet, aboutSet] = useState<string>();
  const [chosenMode] = useState(isTutorMode(mode) ? mode : undefined);
  const set = chosenSet ?? setId;
  const title = useLookup(set, () => edu.set(set ?? '').then((found) => found.title));
  const place = classId || assignmentId ? `${classId} ${assignmentId}` : undefined;
  const facts = useLookup(place, () => classFacts(classId, assignmentId));

  const own = facts?.classId ?? classId;
  const metadata = useMemo(
    () =>
      chatMetadata(chipState(chosenMode, facts?.policy ?? null), { setId: set, classId: own, assignmentId }),
    [chosenMode, facts, set, own, assignmentId],
  );
  const context = title ? trf('About {title}', { title }) : facts?.about;
  const bar = useCallback(
    (isCrowded: boolean) => <StudyBar context={context} brief={isCrowded} />,
    [context],
  );
  return { metadata, bar, aboutSet };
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

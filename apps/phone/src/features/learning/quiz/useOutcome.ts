import type { Quiz } from '@ruvo/protocol/learning/study-answers';
import { useEffect, useState } from 'react';
import { goBack } from '#/design/headers/go-back';
import { notice } from '#/design/overlays/dialog';
import { edu } from '#/features/learning/edu';
import type { AttemptState } from './quiz-attempt';

/** Says how an attempt has ended. Returns the quiz with its answers, once they may be seen. */
export function useOutcome({ id }: Quiz, { result, isOver }: AttemptState): Quiz | null {
  const [keyed, setKeyed] = useState<Quiz | null>(null);
  useEffect(() => {
    if (result === null) return;
    let isHere = true;
    if (result === 'submitted') {
      const sent = "Your answers went to your teacher. You'll see your score when it's released.";
      void notice('Submitted', sent).then(() => isHere && goBack('/'));
    } else {
      if (isOver) void notice("Time's up", 'Your answers so far were submitted.');
      // Without it the results only say less.
      edu.quiz(id, { key: true }).then(
        (found) => isHere && found.hasKey && setKeyed(found),
        () => {},
      );
    }
    return () => {
      isHere = false;
    };
  }, [id, result, isOver]);
  return keyed;
}

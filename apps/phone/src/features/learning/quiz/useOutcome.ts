/*
 * Watches an attempt's result in the store it shares with the quiz. The result 'submitted' brings
 * a notice and, once that is closed, the way back; another result that isn't null fetches the quiz
 * with its key. Until that copy arrives the hook gives null.
 */
import type { Quiz } from '@ruvo/protocol/learning/study-answers';
import { useEffect, useState } from 'react';
import { useStore } from 'zustand';
import { goBack } from '#/design/headers/go-back';
import { notice } from '#/design/overlays/dialog';
import { verbatim } from '#/design/text/verbatim';
import { edu } from '#/features/learning/edu';
import type { QuizWork } from './quiz-attempt';
import { handedInWords, withUnsent } from './score-words';

/** Says how an attempt has ended. Returns the quiz with its answers, once they may be seen. */
export function useOutcome({ id }: Quiz, work: QuizWork): Quiz | null {
  const { result, isOver } = useStore(work.state);
  const [keyed, setKeyed] = useState<Quiz | null>(null);
  useEffect(() => {
    if (result === null) return;
    // The cleanup clears this, so a dialog closed late or a fetch answered late does nothing once
    // the screen is gone or the result has changed.
    let isHere = true;
    if (result === 'submitted') {
      void notice('Submitted', verbatim(handedInWords(work.unsent()))).then(() => isHere && goBack('/'));
    } else {
      if (isOver) {
        const words = withUnsent('Your answers so far were submitted.', work.unsent());
        void notice("Time's up", verbatim(words));
      }
      // Without it the results only say less.
      edu.quiz(id, { key: true }).then(
        (found) => isHere && found.hasKey && setKeyed(found),
        () => {},
      );
    }
    return () => {
      isHere = false;
    };
  }, [id, work, result, isOver]);
  return keyed;
}

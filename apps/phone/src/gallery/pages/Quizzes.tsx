/*
 * Shows quiz questions before and after they are judged, the review of missed answers and, as a
 * page of its own, the results at the end. Nothing is graded here: the replies are written by hand
 * and must agree with the questions and responses beside them. Open questions keep their response
 * in local state. The review and the results read theirs from a sample attempt, which
 * useSampleWork fills in advance.
 */
import type { AnswerReply, Quiz } from '@ruvo/protocol/learning/study-answers';
import type { QuizQuestion } from '@ruvo/protocol/learning/study-records';
import { useState } from 'react';
import { AnswerReview } from '#/features/learning/quiz/AnswerReview';
import { QuestionView } from '#/features/learning/quiz/QuestionView';
import { QuizResults } from '#/features/learning/quiz/QuizResults';
import { initialResponse, type Response } from '#/features/learning/quiz/question-rules';
import { type AttemptCalls, quizWork } from '#/features/learning/quiz/quiz-attempt';
import { Specimen } from '#/gallery/Specimen';
import { clock } from '#/platform/clock';

/**
 * Ids are letters by position, 97 being the code of "a": the second choice is "b". The responses
 * below refer to these letters.
 */
const choices = (...texts: string[]) =>
  texts.map((md, index) => ({ id: String.fromCharCode(97 + index), md }));

/**
 * The kind doubles as the id unless one is given. Questions of the same kind would therefore clash
 * as React keys and in the records of responses and replies.
 */
const question = ({ kind = 'mcq', ...given }: Partial<QuizQuestion>): QuizQuestion => ({
  id: kind,
  kind,
  prompt_md: '',
  points: 1,
  ...given,
});

/**
 * Backslashes are doubled for the sake of the string, so the formula gets single ones. The right
 * choice is "b", as 40 / 20 = 2.
 */
const SPEED = question({
  prompt_md: 'A cart of $20\\,\\mathrm{kg}$ is pushed with $40\\,\\mathrm{N}$. How quickly does it speed up?',
  choices: choices(
    '$0.5\\,\\mathrm{m/s^2}$',
    '$2\\,\\mathrm{m/s^2}$',
    '$\\frac{40 \\cdot 20}{1}\\,\\mathrm{m/s^2}$',
  ),
});
/**
 * Friction and weight are right, which are the choices at even positions. The expected answer
 * under "Partly right" is built from that, so moving a choice changes it.
 */
const FORCES = question({
  kind: 'multi',
  prompt_md: 'Which of these are forces?',
  points: 2,
  choices: choices(
    'Friction',
    'Speed',
    'Weight, which is the pull that the Earth has on everything that stands, lies, hangs or falls near it',
    'Mass',
  ),
});
const REST = question({ kind: 'truefalse', prompt_md: 'Whatever moves needs a force to go on moving.' });
const ORDER = question({
  kind: 'order',
  prompt_md: 'Put these in order, the one that is hardest to stop first.',
  choices: choices('A train', 'A car', 'A bicycle'),
});
const FORMULA = question({ kind: 'math', prompt_md: 'How far does a stone fall in $t$ seconds?' });
const ROCKET = question({ kind: 'short', prompt_md: 'What pushes a rocket up?' });

const nothing = () => {};

function Open({ q }: { q: QuizQuestion }) {
  // The starting response depends on the question, and is worked out once for each mounted view.
  const [response, setResponse] = useState<Response>(() => initialResponse(q));
  return (
    <QuestionView
      compact
      q={q}
      index={0}
      total={8}
      response={response}
      onChange={setResponse}
      reply={null}
      onSubmit={nothing}
    />
  );
}

interface JudgedProps {
  q: QuizQuestion;
  response: Response;
  reply: AnswerReply;
}

/**
 * Has no way to change the response, which stays the one that the reply was written for.
 */
const Judged = (judged: JudgedProps) => (
  <QuestionView compact index={1} total={8} onChange={nothing} onSubmit={nothing} {...judged} />
);

/** At its end. */
export function QuizEnd() {
  const work = useSampleWork();
  const byTopic = {
    'The second law': { score: 0, max: 1 },
    'What forces are, and what they do to whatever they meet': { score: 2, max: 3 },
    Inertia: { score: 1, max: 1 },
  };
  // The totals are the sums over the topics: 0 + 2 + 1 = 3 points out of 1 + 3 + 1 = 5.
  const result = { score: 3, max: 5, missed: ['truefalse', 'math'], byTopic };
  return <QuizResults quiz={QUIZ} keyed={null} result={result} work={work} onRetake={nothing} />;
}

/**
 * Stands below QuizEnd, which is fine because it is read only when a component renders, after the
 * module has loaded.
 */
const QUIZ: Quiz = {
  id: 'quiz',
  title: 'Check yourself: forces',
  mode: 'practice',
  hasKey: false,
  questions: [REST, FORMULA],
};

/**
 * Makes an attempt that is already answered and judged. The initializer of the state runs once per
 * mount, so later renders keep the same attempt and don't fill it again.
 */
function useSampleWork() {
  const [work] = useState(() => {
    // The calls are an empty object, so work that needs one of them would fail. The views here
    // must get by with the state that is set next.
    const sample = quizWork(QUIZ, {} as AttemptCalls, clock, async () => undefined);
    // Keyed by question id, so the keys must match the questions in QUIZ and the ids listed as
    // missed. The formula is wrong by one sign: 5*t*2 in place of 5*t^2.
    sample.state.setState({
      responses: { truefalse: true, math: '5*t*2' },
      replies: {
        truefalse: { correct: false, score: 0, max: 1, expected: 'False' },
        math: { correct: false, score: 0, max: 1, expected: '5*t^2', explanation_md: '$\\frac{1}{2} g t^2$' },
      },
    });
    return sample;
  });
  return work;
}

export function Quizzes() {
  const work = useSampleWork();
  return (
    <>
      <Specimen title="To be answered">
        {[SPEED, FORCES, REST, ORDER, FORMULA, ROCKET].map((q) => (
          <Open key={q.id} q={q} />
        ))}
      </Specimen>
      <Specimen title="Right">
        <Judged
          q={REST}
          response={false}
          reply={{
            correct: true,
            score: 1,
            max: 1,
            expected: 'False',
            explanation_md: 'Without friction it would go on forever.',
          }}
        />
      </Specimen>
      <Specimen title="Partly right">
        <Judged
          q={FORCES}
          response={['a']}
          reply={{
            correct: false,
            score: 1,
            max: 2,
            expected: FORCES.choices?.flatMap(({ md }, index) => (index % 2 ? [] : md)).join(', '),
            feedback_md: 'You missed at least one correct choice.',
          }}
        />
      </Specimen>
      <Specimen title="Wrong">
        <Judged
          q={SPEED}
          response="a"
          reply={{ correct: false, score: 0, max: 1, expected: SPEED.choices?.[1]?.md }}
        />
        <Judged
          q={ORDER}
          response={['c', 'b', 'a']}
          reply={{ correct: false, score: 0.33, max: 1, expected: 'A train → A car → A bicycle' }}
        />
        <Judged q={FORMULA} response="5t" reply={{ correct: false, score: 0, max: 1, expected: '5*t^2' }} />
      </Specimen>
      <AnswerReview quiz={QUIZ} keyed={null} missed={['truefalse', 'math']} work={work} />
    </>
  );
}

// What the account's user studies when the service starts.

import { eduLink } from '@ruvo/protocol/learning/edu-link';
import type { Quiz, StudyDeck, StudyNotes, StudyPlan, StudySet } from '@ruvo/protocol/learning/study-answers';
import { type CardInput, QuizQuestion } from '@ruvo/protocol/learning/study-records';

/** Links name items by ids of this form. */
const item = (number: number) => `5e7a1000-0000-4000-8000-${String(number).padStart(12, '0')}`;

/**
 * The plan links to these ids and the quizzes carry them, so a number must not be used twice or
 * given to another item.
 */
export const SET_ID = item(1);
export const NOTES_ID = item(2);
export const DECK_ID = item(3);
export const QUIZ_ID = item(4);
export const TEST_ID = item(5);
export const PLAN_ID = item(6);
/** Belongs to an assignment: it goes to a teacher. */
export const HOMEWORK_QUIZ_ID = item(7);

/**
 * Counts calendar days in the service's own time zone and sets a full hour there, then writes the
 * result in UTC. Days past the end of a month roll over: the 30th of April plus 2 is the 2nd of
 * May. The day is moved before the hour is set, so the result keeps that hour even when the clocks
 * change in between.
 */
const inDays = (days: number, hour = 17) => {
  const time = new Date();
  time.setDate(time.getDate() + days);
  time.setHours(hour, 0, 0, 0);
  return time.toISOString();
};

/**
 * Backslashes are doubled because the template would otherwise take them as escapes: \\cdot
 * reaches the reader as \cdot. Blank lines matter beyond Markdown, as the export makes one
 * paragraph of each block between them. Each sourceId must be the id of a source in SET, and the
 * page may be left out.
 */
export const NOTES: StudyNotes = {
  id: NOTES_ID,
  title: 'Forces in three laws',
  depth: 'detailed',
  bodyMd: `# Forces in three laws

A force changes how something moves. Newton put that into three laws.

## 1. Inertia

Without a force nothing changes: what rests stays at rest, and what moves goes on in a straight line, just as fast.

## 2. More force, more change

$$F = m \\cdot a$$

A loaded cart needs more force than an empty one to get going just as quickly. One newton speeds up $1\\,\\mathrm{kg}$ by one metre per second, every second.

| Who pushes | Mass | Force | Acceleration |
|---|---|---|---|
| You | 20 kg | 40 N | 2 m/s² |
| A horse | 400 kg | 800 N | 2 m/s² |

## 3. Nothing pushes alone

Who pushes a wall is pushed back just as hard. A rocket pushes its exhaust down, and the exhaust pushes it up.

> [!TIP]
> To find the forces on a thing, draw it alone, with an arrow for everything that touches it, and one for its weight.
`,
  citations: [
    { sourceId: 'chapter', page: 4, quote: 'A body remains at rest, or in motion at a constant speed' },
    { sourceId: 'chapter', page: 11 },
    { sourceId: 'moon' },
  ],
};

/**
 * Front, back and, where a card is not a plain one, the fields that differ. In a cloze, the text
 * after c1:: is hidden, and a second pair of colons starts a hint: "an equal force" is the answer
 * and "how large?" the hint.
 */
const CARDS: [front: string, back: string, more?: Partial<CardInput>][] = [
  [
    'What does inertia mean?',
    'Things keep moving as they do until a force changes that.',
    { source: { sourceId: 'chapter', page: 4 } },
  ],
  ['$F = m \\cdot a$: what is $a$?', 'The acceleration, in $\\mathrm{m/s^2}$'],
  ['In which unit are forces measured?', 'In newtons: $1\\,\\mathrm{N} = 1\\,\\mathrm{kg \\cdot m/s^2}$'],
  [
    'Every force comes with {{c1::an equal force::how large?}} in the opposite direction.',
    'Newton’s third law',
    { kind: 'cloze' },
  ],
  ['How fast does a stone speed up when it falls?', 'By about $9.8\\,\\mathrm{m/s}$ every second'],
  [
    'Which of these is no force?',
    'B: speed says how something moves, not what changes that.',
    {
      kind: 'mcq',
      choices: [
        { id: 'a', md: 'Friction' },
        { id: 'b', md: 'Speed' },
        { id: 'c', md: 'Weight' },
      ],
    },
  ],
  [
    'What is the difference between mass and weight?',
    'Mass is how much there is of a thing. Weight is the force with which the Earth pulls at it.',
  ],
  ['On the Moon you weigh about {{c1::a sixth}} of what you weigh on Earth.', '', { kind: 'cloze' }],
  [
    'Why does a rocket fly where there is no air?',
    'It pushes its exhaust away, and the exhaust pushes back.',
  ],
  [
    'When do the forces on a thing cancel out?',
    'When it rests, or moves on at the same speed in the same direction.',
  ],
];

/**
 * Card ids come from the place in the list, so a card put in the middle renames all that follow,
 * and anything stored under the old ids would then point to other cards. The kind is basic unless
 * the card brings its own.
 */
export const DECK: StudyDeck = {
  id: DECK_ID,
  title: 'Words about forces',
  description: 'Chapter 4',
  cards: CARDS.map(([front_md, back_md, more], index) => ({
    id: `card-${index + 1}`,
    kind: 'basic',
    front_md,
    back_md,
    ...more,
  })),
};

/**
 * Parsing happens while the module loads, so a question that breaks the schema throws at start and
 * not when somebody opens the quiz. Without other values, it is a choice question worth one point.
 */
const question = (given: Partial<QuizQuestion>) =>
  QuizQuestion.parse({ kind: 'mcq', prompt_md: '', points: 1, ...given });
/**
 * Names the choices by letter: character 97 is a, so the second text becomes b. Answers refer to
 * these letters, and moving a choice means changing the answer too.
 */
const choices = (...texts: string[]) =>
  texts.map((md, index) => ({ id: String.fromCharCode(97 + index), md }));

/**
 * The form of the answer follows the kind: a letter for one choice, a list of letters for several
 * or for an order, and otherwise a boolean, a number or a text. The order of the questions
 * matters, since two quizzes take the first five and the first three. Changing the points of the
 * first three also changes what the weekly quiz is worth, which its assignment states on its own.
 */
const QUESTIONS = [
  question({
    id: 'cart',
    topic: 'The second law',
    prompt_md:
      'A cart of $20\\,\\mathrm{kg}$ is pushed with $40\\,\\mathrm{N}$. How quickly does it speed up?',
    choices: choices('$0.5\\,\\mathrm{m/s^2}$', '$2\\,\\mathrm{m/s^2}$', '$800\\,\\mathrm{m/s^2}$'),
    answer: 'b',
    explanation_md: 'Force divided by mass: $40 / 20 = 2$.',
  }),
  question({
    id: 'forces',
    kind: 'multi',
    topic: 'What forces are',
    prompt_md: 'Which of these are forces?',
    choices: choices('Friction', 'Speed', 'Weight', 'Mass'),
    answer: ['a', 'c'],
    points: 2,
  }),
  question({
    id: 'rest',
    kind: 'truefalse',
    topic: 'Inertia',
    prompt_md: 'Whatever moves needs a force to go on moving.',
    answer: false,
    explanation_md: 'Without friction it would go on forever.',
  }),
  question({
    id: 'unit',
    kind: 'fill',
    topic: 'What forces are',
    prompt_md: 'Forces are measured in ____.',
    answer: 'newtons',
    accept: ['newton', 'N'],
  }),
  question({
    id: 'fall',
    kind: 'numeric',
    topic: 'The second law',
    prompt_md: 'How fast is a stone after falling for two seconds?',
    answer: 19.6,
    tolerance: 0.5,
    unit: 'm/s',
  }),
  question({
    id: 'formula',
    kind: 'math',
    topic: 'The second law',
    prompt_md: 'A stone falls for $t$ seconds. How far has it come, with $g = 10$?',
    answer: '5*t^2',
    explanation_md: '$\\frac{1}{2} g t^2$',
  }),
  question({
    id: 'order',
    kind: 'order',
    topic: 'Inertia',
    prompt_md: 'Put these in order, the one that is hardest to stop first.',
    choices: choices('A train', 'A car', 'A bicycle', 'A ball'),
    answer: ['a', 'b', 'c', 'd'],
  }),
  question({
    id: 'rocket',
    kind: 'short',
    topic: 'The third law',
    prompt_md: 'What pushes a rocket up?',
    answer: 'its exhaust',
    accept: ['the exhaust', 'exhaust'],
    expected_md: 'The exhaust that it pushes down',
  }),
];

/**
 * Quizzes share the question objects, and a slice copies only the list. A question changed in
 * place would change in every quiz that has it.
 */
const quizOf = (given: Partial<Quiz>): Quiz => ({
  id: '',
  title: '',
  mode: 'practice',
  questions: QUESTIONS,
  hasKey: true,
  ...given,
});

/**
 * The last one is the quiz that the weekly assignment names. Its three questions are worth 1 + 2 +
 * 1 = 4 points, as the assignment says.
 */
export const QUIZZES: Quiz[] = [
  quizOf({ id: QUIZ_ID, title: 'Check yourself: forces' }),
  quizOf({
    id: TEST_ID,
    title: 'Practice test: forces',
    mode: 'test',
    timeLimitSec: 600,
    examFormat: 'Final exam',
    questions: QUESTIONS.slice(0, 5),
  }),
  quizOf({
    id: HOMEWORK_QUIZ_ID,
    title: 'Weekly quiz',
    mode: 'test',
    timeLimitSec: 300,
    questions: QUESTIONS.slice(0, 3),
  }),
];

/**
 * Made once, when the module loads, so its dates stand still while the service runs. The steps go
 * from yesterday to day 9, ahead of the exam at nine in the morning on day 12. Each ref must name
 * an existing item; the talk has none, because no stored item belongs to it.
 */
export const PLAN: StudyPlan = {
  id: PLAN_ID,
  title: 'Ready for the physics exam',
  examAt: inDays(12, 9),
  items: [
    {
      id: 'read',
      title: 'Read about the three laws',
      activity: 'notes',
      minutes: 30,
      at: inDays(-1),
      done: true,
      ref: eduLink('notes', NOTES_ID),
      topicKeys: [],
    },
    {
      id: 'cards',
      title: 'Learn the words',
      activity: 'cards',
      minutes: 20,
      at: inDays(0),
      ref: eduLink('deck', DECK_ID),
      topicKeys: [],
    },
    {
      id: 'quiz',
      title: 'Check yourself',
      activity: 'quiz',
      minutes: 25,
      at: inDays(2),
      ref: eduLink('quiz', QUIZ_ID),
      topicKeys: [],
    },
    {
      id: 'talk',
      title: 'Talk through what is still unclear',
      activity: 'tutor',
      minutes: 30,
      at: inDays(5),
      topicKeys: [],
    },
    {
      id: 'test',
      title: 'Take the test against the clock',
      activity: 'test',
      minutes: 15,
      at: inDays(9),
      ref: eduLink('test', TEST_ID),
      topicKeys: [],
    },
  ],
};

/**
 * The type leaves out the lists and counts, so whoever answers with a full set has to add them.
 * The notes and the first card cite sources by the ids given here: renaming chapter means changing
 * them too. The pages cited, 4 and 11, lie within its 18.
 */
export const SET: Omit<StudySet, 'notes' | 'decks' | 'quizzes' | 'plans' | 'counts'> = {
  id: SET_ID,
  title: 'Forces and motion',
  emoji: '🍎',
  subject: 'Physics',
  sources: [
    { id: 'chapter', kind: 'file', title: 'Chapter 4: Forces.pdf', pages: 18, status: 'ready' },
    { id: 'moon', kind: 'url', title: 'A hammer and a feather on the Moon', status: 'ready' },
    { id: 'film', kind: 'youtube', title: 'Newton in five minutes', status: 'pending' },
  ],
};

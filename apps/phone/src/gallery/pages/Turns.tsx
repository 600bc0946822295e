/*
 * Draws chat turns in the states a thread can show, from sending and thinking to stopped and
 * failed, with the app's own TurnView. Small builders make the turns once on import, the table
 * groups them under titles, and the component maps the table to specimens. The card slots are
 * filled on import too, before anything renders. Every handler is empty, so presses leave the
 * turns as they are.
 */
import type { ToolStep, Turn, TurnApproval } from '@ruvo/client/transcript/turns';
import { fillCardSlots } from '#/features/live-cards/fill-slots';
import { TurnView } from '#/features/thread/TurnView';
import { Specimen } from '#/gallery/Specimen';

// They draw what somebody pressed.
fillCardSlots();

const nothing = () => {};
/**
 * Spread onto each TurnView, which keeps the handlers in one place. A new handler that TurnView
 * requires is added here once.
 */
const ACTIONS = {
  onAnswer: nothing,
  onRetry: nothing,
  onContinue: nothing,
  onContinueNew: nothing,
  onRetryQueued: nothing,
  onDiscardQueued: nothing,
  onEditQueued: nothing,
  onEditMessage: nothing,
  onBranch: nothing,
};

/**
 * Numbers the turns as they are built. That happens on import and not in render, so ids, which
 * serve as keys, stay the same from one render to the next.
 */
let made = 0;
/**
 * A finished turn without steps unless more says otherwise: more is spread last and can replace
 * any field. The counter goes up before it is read, so the first id is 'turn 1'.
 */
const turn = (role: Turn['role'], text: string, more: Partial<Turn> = {}): Turn => ({
  id: `turn ${++made}`,
  role,
  text,
  steps: [],
  status: 'done',
  ...more,
});
const said = (text: string, more?: Partial<Turn>) => turn('user', text, more);
const answered = (text: string, more?: Partial<Turn>) => turn('assistant', text, more);
/**
 * The status stands before the spread, so a caller can still override it.
 */
const answering = (text: string, more?: Partial<Turn>) => answered(text, { status: 'streaming', ...more });
/**
 * Has no text, which leaves the notice or error as all there is to show.
 */
const failed = (more: Partial<Turn>) => answered('', { status: 'error', ...more });

const TRAIN = 'The night train leaves at 22:40 and arrives at 7:12.';

/**
 * Still running, hence no endedAt. The 'Writing' specimen copies it with textOffset set to
 * TRAIN.length, which is 52, so the step sits after the whole sentence instead of before it.
 */
const step: ToolStep = {
  id: 'step',
  name: 'web_search',
  args: { query: 'night train Vienna Hamburg' },
  preview: null,
  status: 'running',
  endedAt: null,
  textOffset: 0,
};

/**
 * The command is just text to draw. Nothing on this page changes the state, so the question stays
 * pending.
 */
const question: TurnApproval = {
  runId: 'run',
  requestId: 'question',
  command: 'rm -rf build',
  description: 'recursive delete',
  choices: ['once', 'deny'],
  state: 'pending',
};

/**
 * The name doubles as the id, so files in one message need different names.
 */
const file = (name: string) => ({ id: name, name });

/**
 * The title is the key of its specimen and must be unique. Texts that start with a bracket, such
 * as '[voice]', are passed as plain user text, so any special drawing of them is up to TurnView.
 * In 'On their way' the order matters: the blocked message refers to the refused one just above
 * it.
 */
const SPECIMENS: [title: string, turns: Turn[]][] = [
  [
    'A question and its answer',
    [
      said('How do I get from Vienna to Hamburg by train?'),
      answered(`${TRAIN} Book early: tickets start at 59 €.`, {
        startedAt: 1,
        endedAt: 12_400,
        thinking: 'Trains at night are the quickest by far.\nThey run daily.',
      }),
    ],
  ],
  [
    'Messages',
    [
      said('Ok'),
      said('Donaudampfschifffahrtselektrizitätenhauptbetriebswerkbauunterbeamtengesellschaft'),
      said('هل يمكنك حجز القطار الليلي إلى هامبورغ يوم الجمعة؟ أريد مقعداً بجانب النافذة.'),
      said('Both files, please', {
        attachments: [file('Tickets.pdf'), file('A very long name of a very long file.docx')],
      }),
      said('[voice] And remind me tomorrow'),
      said('[card trains v2] user pressed "Book the night train" (book)'),
      said('[connection google_calendar] connected Google Calendar as robin@example.com'),
    ],
  ],
  [
    'On their way',
    [
      said('This one goes now', { delivery: 'sending' }),
      said('This one waits for signal', { delivery: 'queued' }),
      said('This one was refused', { delivery: 'failed', error: 'The file is too large to send.' }),
      said('And this one waits for it', { delivery: 'blocked' }),
      said('This one can go out under another approval mode', {
        delivery: 'failed',
        error: 'This chat can’t have the approval mode you chose.',
        offeredMode: 'smart',
      }),
    ],
  ],
  [
    'Thinking',
    [answering(''), answering('', { thinking: 'First the times, then the prices.', thinkingLive: true })],
  ],
  ['Writing', [answering(TRAIN), answering(TRAIN, { steps: [{ ...step, textOffset: TRAIN.length }] })]],
  ['Waiting for an answer', [answering('The old build folder can go.', { approvals: [question] })]],
  ['Summarizing', [answering('', { compacting: true })]],
  [
    'After a summary',
    [
      said('Go on', {
        contextBefore: { summary: 'They want to go to Hamburg on Friday, by night train.', fallback: true },
      }),
      said('Go on here', { contextBefore: { summary: null, continued: true } }),
    ],
  ],
  [
    'Stopped',
    [
      answered('The night train', { status: 'stopped', stopReason: { kind: 'user' } }),
      answered(TRAIN, { resumed: true }),
    ],
  ],
  [
    'Failed',
    [
      failed({ notice: 'interrupted' }),
      failed({ notice: 'automation' }),
      failed({ error: 'The model is overloaded. Try again in a minute.' }),
      failed({ errorCode: 'context_full' }),
    ],
  ],
];

/**
 * Kept out of the table because it needs the from prop, which the table's loop doesn't pass.
 */
const elsewhere = said('Written on the way home');

/**
 * Each turn from the table is marked last, not just the final one of its group, so each is drawn
 * as if it ended its thread.
 */
export const Turns = () => (
  <>
    {SPECIMENS.map(([title, turns]) => (
      <Specimen key={title} title={title}>
        {turns.map((shown) => (
          <TurnView key={shown.id} last t={shown} {...ACTIONS} />
        ))}
      </Specimen>
    ))}
    <Specimen title="From another device">
      <TurnView t={elsewhere} from={{ icon: 'laptop-outline', text: 'Robin’s laptop' }} {...ACTIONS} />
    </Specimen>
  </>
);

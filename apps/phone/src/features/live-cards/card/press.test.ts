/*
 * Presses actions on a card through the real buildScope and kept work, with send mocked, and
 * checks both the refusal that act returns and the message that went out. Work and presses live in
 * stores outside the card, so each call of drawn sees what earlier calls left behind. The values
 * and errors it returns are those of that moment, while act reads the stores anew at each press.
 */
import '#/state/testing/mock-phone';
import type { CardAction, CardSpec } from '@ruvo/protocol/live-cards/card-spec';
import type { FoldedCard } from '@ruvo/protocol/live-cards/folded-card';
import { parseUiAction } from '@ruvo/protocol/live-cards/ui-action';
import { beforeEach, expect, test, vi } from 'vitest';
import type { Live } from '#/features/live-cards/thread/live-context';
import { EMPTY_THREAD } from '#/features/live-cards/thread/live-thread';
import { clock } from '#/platform/clock';
import { buildScope } from './build-scope';
import { workOn } from './card-work';
import { inputsOf } from './inputs-of';
import { forgetPresses, workOf } from './kept-work';
import { cardKey, unsent } from './unsent';

// It draws, and can't be read here.
vi.mock('#/design/overlays/toast', () => ({ toast: vi.fn() }));

const book: CardAction = { id: 'book', label: 'Book it', style: 'primary' };
const later: CardAction = { id: 'later', label: 'Later', style: 'secondary' };
const held: CardAction = { id: 'end', label: 'End it', style: 'destructive', hold: true, consent: 'End it' };

const options = [
  { id: 'a', label: 'A' },
  { id: 'b', label: 'B' },
];
const spec = {
  body: [
    { type: 'form', id: 'form', fields: [{ id: 'name', kind: 'text', label: 'Your name', required: true }] },
    { type: 'choice', id: 'seat', options, action: 'end' },
  ],
  actions: [book, later, held],
} as unknown as CardSpec;

const workKey = cardKey('chat', { cardId: 'trip', storedCall: 'call' });
const send = vi.fn<(text: string) => void>();

/** The card as it was last drawn. */
function drawn({ card: changed, ...changes }: Partial<Live> & { card?: Partial<FoldedCard> } = {}) {
  const card: FoldedCard = {
    cardId: 'trip',
    version: 1,
    spec,
    callId: 'call',
    storedCall: 'call',
    updates: [],
    ...changed,
  };
  const live = { thread: EMPTY_THREAD, streaming: false, send, ...changes };
  // Unlike act, this never passes isLost, so the values drawn here don't take a lost press into
  // account.
  const work = workOn(workOf(workKey), card.version);
  const shown = { locked: false, waiting: false, pressed: null, compact: true, isStale: false };
  return { ...buildScope({ card, workKey, live, ...shown }), ...inputsOf(card, work) };
}

// Both stores outlive a test; a press left in one would make the next test's card wait.
beforeEach(() => {
  forgetPresses();
  unsent.forgetAll(workKey);
  send.mockClear();
});

const sent = () => send.mock.calls.map(([text]) => parseUiAction(text));

test('two quick presses send one message', () => {
  drawn().setValue('name', ' Ann ');
  // Drawn once and pressed three times: the later presses are refused although this scope was
  // built before anything was sent. The message isn't in the thread yet, but the press is younger
  // than SHOWN_WITHIN_MS, so it counts as under way.
  const card = drawn();
  expect(card.act(book)).toBe(true);
  expect(card.act(book)).toBe('Waiting for Ruvo…');
  expect(card.act(later)).toBe('Waiting for Ruvo…');
  // The same card on another screen.
  expect(drawn().act(book)).toBe('Waiting for Ruvo…');
  expect(sent()).toEqual([
    {
      type: 'ui_action',
      card_id: 'trip',
      version: 1,
      action_id: 'book',
      label: 'Book it',
      values: { name: 'Ann' },
    },
  ]);
});

test('the second of two quick picks doesn’t hide the one that was sent', () => {
  // Without the form no required name is missing, so the pick alone decides whether the press goes
  // out.
  const card = drawn({ card: { spec: { ...spec, body: spec.body.slice(1), actions: [book] } } });
  expect(card.act(book, new Map([['seat', 'a']]))).toBe(true);
  expect(card.act(book, new Map([['seat', 'b']]))).toBe('Waiting for Ruvo…');
  // The a comes from what was sent. Had the refused b been kept as an edit, it would lie over it.
  expect(drawn().values.get('seat')).toBe('a');
});

test('what is missing is named, and keeps back every press but a secondary one', () => {
  expect(drawn().errors.size).toBe(0);
  expect(drawn().act(book)).toBe('Your name: Required');
  expect([...drawn().errors]).toEqual([['name', 'required']]);
  drawn().setValue('name', 'Ann');
  // The errors are worked out anew from the present values, so they go as soon as the name is
  // there, without another press.
  expect(drawn().errors.size).toBe(0);
  drawn().setValue('name', '');
  expect(drawn().act(later)).toBe(true);
});

test('a refused press leaves the card free, whatever was pressed on it before', () => {
  const now = vi.spyOn(clock, 'elapsed').mockReturnValue(0);
  drawn().setValue('name', 'Ann');
  expect(drawn().act(book)).toBe(true);
  // The press was made at 0 and its message is still not in the thread after 2000 ms, more than
  // the 1000 allowed, so it counts as lost. Its edits become unsent again, which is why the second
  // message carries Ann too, though nobody typed it twice.
  now.mockReturnValue(2000);
  const thread = { ...EMPTY_THREAD, answered: new Set(['trip:1']), presses: new Set(['An earlier one']) };
  expect(drawn({ thread }).act(book)).toBe(true);
  expect(sent().map((press) => press?.values)).toEqual([{ name: 'Ann' }, { name: 'Ann' }]);
  now.mockRestore();
});

test('a held action needs the pick that a tap would have brought', () => {
  drawn().setValue('name', 'Ann');
  // The name is filled in first, since it is required here as well and would otherwise be missing
  // along with the seat.
  expect(drawn().act(held)).toBe('Pick an option');
  drawn().setValue('seat', 'b');
  expect(drawn().act(held)).toBe(true);
  expect(sent()[0]?.values).toEqual({ name: 'Ann', seat: 'b' });
});

test('of two pickers with one action, each works by itself', () => {
  const pickers = ['out', 'back'].map((id) => ({ type: 'choice', id, options, action: 'book' }));
  const card = { spec: { ...spec, body: pickers } as unknown as CardSpec };
  // The pick is handed to act directly. The other picker, out, stays empty and neither keeps the
  // press back nor appears in the values.
  expect(drawn({ card }).act(book, new Map([['back', 'b']]))).toBe(true);
  expect(sent()[0]?.values).toEqual({ back: 'b' });
});

test('what was changed by hand and is too long to send is not sent', () => {
  drawn().setValue('name', 'n'.repeat(6000));
  // Even a secondary action is refused here, though it may go out with required inputs missing.
  expect(drawn().act(later)).toBe('This is too long to send. Shorten it first.');
});

// Each row changes one circumstance of the card or its chat. The action pressed is the secondary
// one, so the empty name can't be the reason for a refusal.
test.each([
  ['where nobody could answer', { send: undefined }, "This card can't be shown in this version of the app."],
  ['while the assistant is at work', { streaming: true }, 'Wait for Ruvo to finish'],
  [
    'while an earlier press waits for signal',
    { thread: { ...EMPTY_THREAD, undelivered: new Set(['trip:1']) } },
    'Waiting for Ruvo…',
  ],
  ['before the server knows the card', { card: { cardId: 'pending:call' } }, 'Waiting for Ruvo…'],
  ['on a finished card', { card: { spec: { ...spec, done: true } } }, 'Waiting for Ruvo…'],
])('nothing is sent %s', (_, changes, refusal) => {
  expect(drawn(changes).act(later)).toBe(refusal);
  expect(send).not.toHaveBeenCalled();
});

test('what was typed for one version is not sent to the next', () => {
  drawn().setValue('name', 'Ann');
  // The unsent name holds the work at version 1, so the typed text stays in sight while the card
  // is at version 2, and act refuses until refresh takes the work along.
  const next = drawn({ card: { version: 2 } });
  expect(next.values.get('name')).toBe('Ann');
  expect(next.act(later)).toBe('This card changed');
  expect(send).not.toHaveBeenCalled();
});

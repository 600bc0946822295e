// Cards that people fill in and press. A press comes back as a message of its own.

import type { CardSpec } from '@ruvo/protocol/live-cards/card-spec';
import { actionState } from '@ruvo/protocol/live-cards/folded-card';
import { parseUiAction } from '@ruvo/protocol/live-cards/ui-action';
import type { JsonRecord } from '@ruvo/protocol/values/json-record';
import type { Play } from '../run';
import { type Change, changeCard, showCard } from './draw-card';
import { answerMerge } from './merge-card';
import type { Scene } from './scene';

const TIMES = ['18:00', '19:30', '21:00'];

const times = (open: string[]) => open.map((time) => ({ id: time, label: time }));

const TABLE: CardSpec = {
  schema: 'ruvo-ui/1',
  title: 'A table at the Lantern',
  subtitle: 'Friday evening',
  glyph: 'calendar',
  state: 'Not booked',
  summary: 'A form to book a table for Friday evening.',
  body: [
    {
      type: 'form',
      id: 'booking',
      fields: [
        { id: 'name', kind: 'text', label: 'Name', required: true, maxLength: 60 },
        { id: 'guests', kind: 'stepper', label: 'Guests', required: true, min: 1, max: 12, value: 2 },
        { id: 'time', kind: 'segmented', label: 'Time', required: true, options: times(TIMES) },
        { id: 'wishes', kind: 'longtext', label: 'Wishes', placeholder: 'By the window, a high chair …' },
      ],
    },
  ],
  actions: [
    { id: 'leave', label: 'Not now', style: 'secondary' },
    { id: 'book', label: 'Book', style: 'primary' },
  ],
};

export const formCard: Scene = {
  cue: 'book a table',
  shows: 'a card with a form; more than four guests find no table at 19:30',
  play: async (ruvo) => {
    await ruvo.say('The Lantern still has tables on Friday.');
    await showCard(ruvo, TABLE);
    await ruvo.say('Tell me which one you want, and I book it.');
  },
};

export const changedCard: Scene = {
  cue: 'kitchen closes early',
  shows: 'a new version of that card, also under somebody who fills it in on another device',
  play: async (ruvo) => {
    const card = [...ruvo.cards.values()].at(-1);
    if (!card) return ruvo.say('There is no card in this chat yet. Write **book a table** first.');
    await changeCard(ruvo, card, [
      { id: '$card', set: { subtitle: 'Friday evening, the kitchen closes at 20:30' } },
      { id: 'time', set: { options: times(TIMES.slice(0, 2)) } },
    ]);
    await ruvo.say('I took the late tables off the card.');
  },
};

export const brokenCard: Scene = {
  cue: 'broken card',
  shows: 'a card that this app can’t draw',
  play: async (ruvo) => {
    const body = [{ type: 'hologram', src: 'https://lantern.example/hall' }];
    await showCard(ruvo, {
      ...TABLE,
      title: 'The hall of the Lantern',
      summary: 'A walk through the hall.',
      body,
    });
    await ruvo.say('That card is ahead of its time.');
  },
};

const DOGS = { type: 'text', md: 'Dogs may come along, but not onto the chairs. '.repeat(30).trim() };
const HOUSE_RULES = Array.from({ length: 8 }, (_, index) => ({
  title: `Rule ${index + 1}`,
  children: [DOGS, DOGS],
}));

export const wordlessCard: Scene = {
  cue: 'without a word',
  shows: 'a card as the whole answer, so long that the history cuts it',
  play: async (ruvo) => {
    await showCard(ruvo, { ...TABLE, body: [...TABLE.body, { type: 'accordion', items: HOUSE_RULES }] });
  },
};

/** Answers what somebody pressed on a card. */
export const answerPress: Play = async (ruvo) => {
  const press = parseUiAction(ruvo.question);
  const card = press && ruvo.cards.get(press.card_id);
  if (!card || actionState(card, press.version) !== 'ok') {
    return ruvo.say('That card has changed since. Please look at it again.');
  }
  const { action_id, values } = press;
  if (action_id === 'merge') return answerMerge(ruvo, card, values);
  // The next version begins with what was filled in.
  const filled = Object.entries(values).map(([id, value]) => ({ id, set: { value, help: null } }));
  const settle = (set: JsonRecord, ...more: Change[]) =>
    changeCard(ruvo, card, [...filled, { id: '$card', set }, ...more]);

  if (action_id !== 'book') {
    // Nobody has checked what was filled in.
    await changeCard(ruvo, card, [{ id: '$card', set: { done: true, state: 'Left', tone: 'neutral' } }]);
    await ruvo.say('All right, no table.');
  } else if (values.time === '19:30' && Number(values.guests) > 4) {
    const help = 'At 19:30 there are only tables for up to four.';
    await settle({ tone: 'warning' }, { id: 'time', set: { help } });
    await ruvo.say('The Lantern has no table for so many at 19:30. Another time would do.');
  } else {
    await settle({ done: true, state: 'Booked', tone: 'success' });
    await ruvo.say(`Booked: a table for **${values.guests}** at **${values.time}**.`);
  }
};

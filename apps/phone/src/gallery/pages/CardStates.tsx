/*
 * Puts live cards through their states: in a running chat, at work, done, failed, with very long
 * words, already answered, pending and impossible to draw. Each card is a spec, built by
 * sampleCard or spread from one, and LiveSample draws it. Only the chat has state; there buttons
 * raise the card's version or begin and end a reply, and what the card sends is listed below it.
 */
import type { CardSpec } from '@ruvo/protocol/live-cards/card-spec';
import { useMemo, useState } from 'react';
import { View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { EMPTY_THREAD } from '#/features/live-cards/thread/live-thread';
import { LiveSample } from '#/gallery/LiveSample';
import { sampleCard } from '#/gallery/live-card-samples';
import { Specimen } from '#/gallery/Specimen';

/**
 * The constants keep style as a literal type, which a plain string would not satisfy in a card's
 * actions. Several cards share these objects, so a change here shows in all of them.
 */
const BOOK = { id: 'book', label: 'Book it', style: 'primary' } as const;
const LATER = { id: 'later', label: 'Later', style: 'secondary' } as const;
/**
 * The one action of the form that has to be held, with its own words of consent.
 */
const CANCEL = {
  id: 'cancel',
  label: 'Hold to cancel',
  style: 'destructive',
  hold: true,
  consent: 'Cancel the berth',
} as const;

/**
 * Each field is required and each has another kind, so sending can be tried with gaps and with
 * wrong values: an age of 5 or 121 lies outside the limits. The ids of the days are the labels in
 * lower case, friday for Friday.
 */
const FORM = sampleCard({
  title: 'Who travels?',
  body: [
    {
      type: 'form',
      id: 'form',
      fields: [
        { id: 'name', kind: 'text', label: 'Name', required: true },
        { id: 'age', kind: 'number', label: 'Age', required: true, min: 6, max: 120 },
        {
          id: 'days',
          kind: 'multiselect',
          label: 'Days',
          required: true,
          options: ['Friday', 'Saturday'].map((label) => ({ id: label.toLowerCase(), label })),
        },
      ],
    },
  ],
  actions: [LATER, BOOK, CANCEL],
});

/** A chat in which everything happens at the push of a button. */
function Chat() {
  // Only ever goes up, one for each press, and goes to the card both as a number and within its
  // subtitle.
  const [version, setVersion] = useState(1);
  const [streaming, setStreaming] = useState(false);
  // Everything the card has sent since the page was mounted, oldest first, one per line. A new
  // version doesn't empty it.
  const [sent, setSent] = useState<string[]>([]);
  // Stays the same object until streaming changes, so a sent message alone doesn't hand the card a
  // new chat. This works because send adds to the list through an updater and needs no current
  // copy of it.
  const chat = useMemo(
    () => ({ streaming, send: (text: string) => setSent((before) => [...before, text]) }),
    [streaming],
  );
  // Only the subtitle differs between versions: the second press gives Version 3. The fields and
  // their ids stay, which makes it possible to see what becomes of half-filled input when a new
  // version arrives. The memo keeps the spec the same object through other renders.
  const spec = useMemo(() => ({ ...FORM, subtitle: `Version ${version}` }), [version]);
  return (
    <>
      <LiveSample id="chat" version={version} spec={spec} chat={chat} />
      <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: space(2) }}>
        <Button
          small
          kind="secondary"
          title={verbatim('New version')}
          onPress={() => setVersion(version + 1)}
        />
        <Button
          small
          kind="secondary"
          title={verbatim(streaming ? 'End the reply' : 'Begin a reply')}
          onPress={() => setStreaming(!streaming)}
        />
      </View>
      <Text testID="sent" style={type.small}>
        {verbatim(sent.join('\n') || 'Nothing sent')}
      </Text>
    </>
  );
}

const option = (id: string, title: string, price: string) => ({ id, title, price });

/**
 * Both the comparison and the choice name book as their action, the id of the single button. So
 * one press has two selections to go with it, besides a required name. Renaming BOOK's id means
 * renaming it in both.
 */
const BOTH_WAYS = sampleCard({
  title: 'There and back',
  body: [
    {
      type: 'form',
      id: 'form',
      fields: [{ id: 'traveller', kind: 'text', label: 'Traveller', required: true }],
    },
    {
      type: 'compare',
      id: 'there',
      action: 'book',
      options: [option('nj', 'Night train', '129 €'), option('ice', 'Day train', '89 €')],
    },
    {
      type: 'choice',
      id: 'back',
      label: 'Back',
      action: 'book',
      options: ['Friday', 'Saturday', 'Sunday', 'Monday'].map((label) => ({ id: label, label })),
    },
  ],
  actions: [BOOK],
});

/**
 * The plain card that the states below are spread over; it has a harmless and a primary action.
 */
const BOOKING = sampleCard({ actions: [LATER, BOOK] });
/**
 * The entry in the set begins with the id that the sample below is given, so the two must be
 * renamed together. The empty thread is copied and not changed, as others import it too.
 */
const answered = { streaming: true, thread: { ...EMPTY_THREAD, answered: new Set(['Pressed elsewhere:1']) } };

/**
 * The title heads the specimen and is also its key and the card's id, so each must be unique. The
 * changes replace whole top-level fields of BOOKING: a body given here would take the place of the
 * old one and not be merged with it.
 */
const STATES: [title: string, changes: Partial<CardSpec>][] = [
  ['At work', { tone: 'working', state: 'Booking' }],
  ['Done', { done: true, subtitle: 'Carriage 262, berth 41' }],
  ['Failed', { tone: 'danger', subtitle: 'Somebody was quicker' }],
  [
    'A long title',
    {
      title: 'To Hamburg Altona by night, in a lower berth with a window',
      state: 'Confirmed',
      tone: 'success',
    },
  ],
];

/**
 * 34 letters without a space, so a line can't break between words and the layout has to cope by
 * itself.
 */
const LONG = 'Donaudampfschifffahrtsgesellschaft';

/**
 * Puts the long word into the text of many kinds of block, to find the one that pushes the card
 * wider than the screen. Where a shorter text is used, slice(0, 24) leaves
 * Donaudampfschifffahrtsge. The table's row has as many cells as there are columns, and the
 * comparison's action x is the id of the first button. The three buttons share one long label and
 * differ in style.
 */
const LONG_WORDS = sampleCard({
  title: `${LONG} ${LONG}`,
  subtitle: LONG,
  state: LONG.slice(0, 24),
  body: [
    { type: 'row', icon: 'calendar', title: LONG, detail: LONG, value: LONG },
    { type: 'keyvalue', items: [{ k: LONG, v: `https://schiff.example/${LONG}` }] },
    { type: 'list', ordered: true, items: [LONG, `${LONG} ${LONG}`] },
    { type: 'table', columns: [LONG, 'B', 'C'], rows: [[LONG, '1', LONG]] },
    { type: 'timeline', items: [{ time: LONG, title: LONG, detail: LONG }] },
    { type: 'avatar_list', items: [{ name: LONG, detail: LONG, status: 'busy' }] },
    {
      type: 'compare',
      id: 'c',
      action: 'x',
      options: [
        { id: 'a', title: LONG, price: LONG.slice(0, 24) },
        { id: 'b', title: 'B' },
      ],
    },
  ],
  actions: [
    { id: 'x', label: 'Alle Plätze unverbindlich vormerken', style: 'secondary' },
    { id: 'y', label: 'Alle Plätze unverbindlich vormerken', style: 'primary' },
    {
      id: 'z',
      label: 'Alle Plätze unverbindlich vormerken',
      style: 'destructive',
      hold: true,
      consent: LONG,
    },
  ],
});

/**
 * Cards without a chat prop are drawn on their own, apart from any conversation. The last three
 * use the same BOOKING, so what differs comes from the id, the chat or the body alone: an answered
 * press, an id that starts with pending, and a body without blocks.
 */
export const CardStates = () => (
  <>
    <Specimen title="In a chat" bare>
      <Chat />
    </Specimen>
    {STATES.map(([title, changes]) => (
      <Specimen key={title} title={title} bare>
        <LiveSample id={title} spec={{ ...BOOKING, ...changes }} />
      </Specimen>
    ))}
    <Specimen title="Two pickers with one action" bare>
      <LiveSample id="both" spec={BOTH_WAYS} />
    </Specimen>
    <Specimen title="Long words" bare>
      <LiveSample id="long" spec={LONG_WORDS} />
    </Specimen>
    <Specimen title="Pressed elsewhere" bare>
      <LiveSample id="Pressed elsewhere" spec={BOOKING} chat={answered} />
    </Specimen>
    <Specimen title="Not known to the server yet" bare>
      <LiveSample id="pending:call" spec={BOOKING} />
    </Specimen>
    <Specimen title="Can't be drawn" bare>
      <LiveSample id="broken" spec={{ ...BOOKING, body: [] }} />
    </Specimen>
  </>
);

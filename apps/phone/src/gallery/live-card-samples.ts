// Live cards as an assistant draws them, with every kind of node that one can hold.

import type { CardAction, CardNode, CardSpec } from '@ruvo/protocol/live-cards/card-spec';
import { UI_SCHEMA } from '@ruvo/protocol/live-cards/ui-limits';

/**
 * Nodes point to an action by its id, not by the object, so these ids work as keys. The first row
 * of Rows says action: 'book' and means BOOK; A comparison says action: 'pick' and means PICK. No
 * node in NODES names 'later', so LATER gets into a card just through ACTIONS or the lists that
 * actionsFor returns. Whoever renames an id has to change the nodes that name it as well, or they
 * point to an action that their card doesn't have.
 */
const LATER: CardAction = { id: 'later', label: 'Ask me later', style: 'secondary' };
/**
 * BOOK has two uses: the ticket row in Rows names it, and it stands as the primary action after
 * LATER for nodes that take input. Both uses share this one object, as do ACTIONS and the arrays
 * from actionsFor, so a changed label or style shows up in all of them. Treat it as read-only:
 * writing to it for one card would change the others too. A card that needs another wording should
 * get an object of its own, as the merge samples do with APPLY.
 */
const BOOK: CardAction = { id: 'book', label: 'Book it', style: 'primary' };
/** Has no button: picking an option performs it. */
const PICK: CardAction = { id: 'pick', label: 'Take this one' };

/**
 * Meant for a card that holds many of the NODES at once. It has to contain at least the ids that
 * those nodes name, 'book' and 'pick', and it keeps LATER before BOOK, the order that actionsFor
 * uses too. The actions of Buttons, 'map' and 'cancel', are missing here on purpose of structure:
 * that node carries its actions inside itself. An action that a new node refers to by id belongs
 * in this list and in a branch of actionsFor, so that the node works both in a crowded card and
 * alone.
 */
export const ACTIONS = [LATER, BOOK, PICK];

/** What a card needs that holds nothing but this node. */
export function actionsFor({ type }: CardNode): CardAction[] | undefined {
  // A section takes no input itself; it gets BOOK because the first row inside Rows names 'book'.
  // The test looks at the outermost type alone and never at the children, so a section whose rows
  // name no action would get BOOK as well, and a row that names 'book' inside tabs or columns
  // would get nothing. If a row in the sample starts to name another action, this list has to
  // follow, because the node and the card are joined by the id and by nothing else.
  if (type === 'section') return [BOOK];
  // A comparison needs exactly the action that its own action field names, here 'pick'. LATER and
  // BOOK are left out since the node refers to neither. For the sample with the options 'nj' and
  // 'ice' the result is a list of one, [PICK], although there are two options: both share the one
  // action, and the id of the option tells them apart.
  if (type === 'compare') return [PICK];
  // The four kinds listed collect a value, so they need a button that sends it and one that puts
  // it off. The rest give undefined, not an empty array: text and meter have nothing to perform,
  // buttons brings its own actions, and a diff gets APPLY from mergeCard in the merge samples. The
  // array is one of plain strings, so the compiler won't notice a kind that is misspelt or renamed
  // here; such a node would quietly fall through to undefined. For example, 'form' gives [LATER,
  // BOOK] and 'quote' gives undefined.
  return ['choice', 'checklist', 'calendar_slots', 'form'].includes(type) ? [LATER, BOOK] : undefined;
}

/** One node of every kind, in the order in which a crowded card shows them. */
export const NODES: { [title: string]: CardNode } = {
  Text: {
    type: 'text',
    md: 'The night train is **twelve euros cheaper** than a hotel, and you wake up in *Hamburg*.',
  },
  'A callout': {
    type: 'callout',
    tone: 'warning',
    title: 'Only two berths left',
    md: 'Prices go up tonight. Ruvo can hold one for **20 minutes**.',
  },
  Figures: {
    type: 'stat',
    items: [
      { label: 'Fare', value: '129 €', delta: '−12 €', detail: 'against a hotel', tone: 'success' },
      { label: 'On the way', value: '11 h 48', delta: '+2 h', tone: 'warning' },
      { label: 'Changes', value: '0' },
      { label: 'CO₂', value: '14 kg', delta: '−91 %', detail: 'against the plane', tone: 'success' },
    ],
  },
  'A meter': { type: 'meter', label: 'Budget for the trip', value: 310, max: 500, display: '310 of 500 €' },
  'Keys and values': {
    type: 'keyvalue',
    items: [
      { k: 'Train', v: 'NJ 490' },
      { k: 'Leaves', v: 'Fri, 22:40 · Vienna Hbf' },
      { k: 'Arrives', v: 'Sat, 10:28 · Hamburg Altona' },
      { k: 'Berth', v: 'Lower, in a compartment for four that has a window and a door that can be locked' },
      { k: 'Breakfast', v: 'Included' },
      { k: 'Cancel until', v: 'Thursday' },
    ],
  },
  Rows: {
    type: 'section',
    title: 'Your tickets',
    children: [
      {
        type: 'row',
        icon: 'calendar',
        title: 'Vienna to Hamburg',
        detail: 'Friday, 22:40',
        value: '129 €',
        action: 'book',
      },
      { type: 'row', icon: 'home', title: 'Luggage', detail: 'Two pieces and a bicycle', value: '12 €' },
    ],
  },
  'A divider': { type: 'divider' },
  'A list': {
    type: 'list',
    items: ['Passport or identity card', 'Earplugs, since the train stops four times', 'Something to read'],
  },
  'A numbered list': {
    type: 'list',
    ordered: true,
    items: ['Find the carriage', 'Show the ticket', 'Order breakfast', 'Lock the door', 'Sleep', 'Get off'],
  },
  'A table': {
    type: 'table',
    columns: ['Train', 'Leaves', 'Fare', 'Berths'],
    rows: [
      ['NJ 490', '22:40', '129 €', '2'],
      ['NJ 40490', '19:12', '149 €', '6'],
      ['ICE 90', '7:15', '89 €', null],
      ['ICE 228', '9:14', '119 €', null],
      ['ICE 26', '11:15', '99 €', null],
      ['ICE 28', '13:15', '99 €', null],
    ],
  },
  Progress: {
    type: 'progress',
    steps: [
      { label: 'Compare trains', status: 'done' },
      { label: 'Hold a berth', detail: 'The first one was gone already', status: 'failed' },
      { label: 'Hold another one', status: 'running', detail: 'For 20 minutes' },
      { label: 'Reserve a hotel', status: 'skipped' },
      { label: 'Pay', status: 'pending' },
    ],
  },
  'A timeline': {
    type: 'timeline',
    items: [
      { time: '22:40', title: 'Vienna Hbf', detail: 'Platform 8, carriages 260 to 264 at the front' },
      { time: '0:54', title: 'Linz Hbf' },
      { time: '10:28', title: 'Hamburg Altona', detail: 'The S-Bahn leaves from below' },
    ],
  },
  People: {
    type: 'avatar_list',
    items: [
      { name: 'Ana Sousa', detail: 'Books with you', status: 'online' },
      { name: 'Robin', detail: 'Comes a day later', status: 'away' },
      { name: 'محمد الأحمد', detail: 'Waits in Hamburg', status: 'offline' },
    ],
  },
  'A short choice': {
    type: 'choice',
    id: 'berth',
    label: 'Which berth?',
    options: [
      { id: 'low', label: 'Lower' },
      { id: 'middle', label: 'Middle' },
      { id: 'high', label: 'Upper' },
    ],
    value: 'low',
  },
  'A choice': {
    type: 'choice',
    id: 'class',
    label: 'How do you want to sleep?',
    options: [
      { id: 'seat', label: 'In a seat', detail: 'The cheapest, and the least sleep' },
      { id: 'couchette', label: 'In a couchette' },
      { id: 'sleeper', label: 'In a sleeper of your own', detail: 'With a shower' },
    ],
    value: 'couchette',
  },
  'A checklist': {
    type: 'checklist',
    id: 'extras',
    label: 'What else?',
    items: [
      { id: 'bike', label: 'A place for a bicycle' },
      { id: 'breakfast', label: 'Breakfast', detail: 'Six things to choose from' },
      { id: 'wake', label: 'Wake me before we arrive' },
    ],
    value: ['breakfast'],
  },
  'Times to choose from': {
    type: 'calendar_slots',
    id: 'slot',
    label: 'When shall we call the hotel?',
    slots: [
      { id: 'mon', day: 'Mon, 4 Jan', time: '9:30' },
      { id: 'tue', day: 'Tue, 5 Jan', time: '14:00', detail: 'They speak English then' },
    ],
    value: 'tue',
  },
  'A comparison': {
    type: 'compare',
    id: 'option',
    action: 'pick',
    options: [
      {
        id: 'nj',
        title: 'Night train',
        subtitle: 'NJ 490, Friday',
        price: '129 €',
        points: ['Leaves at 22:40', 'You sleep on the way'],
        url: 'https://nj.example',
        recommended: true,
      },
      {
        id: 'ice',
        title: 'Day train',
        subtitle: 'ICE 90, Saturday',
        price: '89 €',
        points: ['Leaves at 7:15'],
        image: 'https://pictures.nj.example/ice.jpg',
      },
    ],
  },
  'A form': {
    type: 'form',
    id: 'traveller',
    fields: [
      { id: 'name', kind: 'text', label: 'Name on the ticket', required: true, value: 'Robin' },
      {
        id: 'born',
        kind: 'date',
        label: 'Date of birth',
        required: true,
        help: 'As it stands in your passport',
      },
      { id: 'bags', kind: 'stepper', label: 'Pieces of luggage', min: 0, max: 4, value: 2 },
      {
        id: 'meal',
        kind: 'select',
        label: 'Breakfast',
        options: [
          { id: 'sweet', label: 'Sweet' },
          { id: 'savoury', label: 'Savoury' },
          { id: 'vegan', label: 'Vegan' },
          { id: 'none', label: 'None, thanks' },
        ],
      },
      {
        id: 'window',
        kind: 'segmented',
        label: 'Seat',
        options: [
          { id: 'window', label: 'Window' },
          { id: 'aisle', label: 'Aisle' },
        ],
        value: 'window',
      },
      { id: 'news', kind: 'toggle', label: 'Tell me about delays', value: true },
      { id: 'notes', kind: 'longtext', label: 'Anything else', placeholder: 'For the conductor' },
    ],
  },
  Buttons: {
    type: 'buttons',
    actions: [
      { id: 'map', label: 'Show the platform', style: 'secondary' },
      {
        id: 'cancel',
        label: 'Hold to cancel',
        style: 'destructive',
        hold: true,
        consent: 'Cancel the berth',
      },
    ],
  },
  'A price': {
    type: 'price_breakdown',
    items: [
      { label: 'Berth', amount: '117.00 €', detail: 'Lower, compartment for four' },
      { label: 'Bicycle', amount: '12.00 €' },
    ],
    total: { amount: '129.00 €' },
    note: 'Paid with the card that ends in 4242.',
  },
  'A grid': {
    type: 'grid',
    items: [
      { title: 'Wi-Fi', value: 'Free', icon: 'globe' },
      { title: 'Socket', value: 'At every berth', icon: 'laptop' },
      { title: 'Quiet', detail: 'No calls after ten', icon: 'eye' },
      { title: 'Breakfast', value: '7:30', icon: 'clock' },
    ],
  },
  'A quote': {
    type: 'quote',
    text: 'Nobody wakes you at the border any more.',
    by: 'Ana',
    source: 'Trip notes',
  },
  Code: {
    type: 'code',
    language: 'ics',
    code: 'BEGIN:VEVENT\nSUMMARY:Night train to Hamburg\nDTSTART:20270108T224000\nEND:VEVENT',
  },
  'A link': {
    type: 'link',
    url: 'https://nj.example',
    title: 'Everything about this train',
    description: 'Carriages, stops and berths',
  },
  'A link to a long address': {
    type: 'link',
    url: 'https://nj.example.tickets-and-berths.summer-timetable.another.example',
    title: 'nj.example',
  },
  'A picture': { type: 'image', src: 'ruvo-file:f_compartmentbydaytime', alt: 'The compartment by day' },
  'A gallery': {
    type: 'gallery',
    items: [
      {
        src: 'ruvo-file:f_corridorwithitsseats',
        alt: 'The corridor',
        caption: 'The corridor, with folding seats',
      },
      { src: 'ruvo-file:f_compartmentbydaytime', alt: 'The berth', caption: 'Your berth' },
      { src: 'https://pictures.nj.example/car.jpg', alt: 'The dining car', caption: 'Breakfast' },
      { src: 'https://pictures.nj.example/bar.jpg', alt: 'The bar', caption: 'Open until midnight' },
    ],
  },
  Media: {
    type: 'media',
    kind: 'video',
    src: 'https://nj.example/tour',
    title: 'A walk through the train',
  },
  'A guide': {
    type: 'steps_guide',
    steps: [
      { title: 'Go to platform 8', detail: 'The lift is behind the bakery.' },
      { title: 'Get on at the front' },
      { title: 'Show the conductor your ticket', detail: 'They keep it until the morning.' },
    ],
  },
  'A chart': {
    type: 'graph',
    graph: {
      type: 'bar',
      title: 'Fares this week',
      unit: '€',
      labels: ['Mon', 'Tue', 'Wed', 'Thu', 'Fri'],
      values: [99, 89, 109, 119, 129],
    },
  },
  'A merge': {
    type: 'diff',
    id: 'merge',
    file: 'trips/hamburg/packing-list.md',
    hunks: [
      {
        id: 'a',
        ours: ['- Earplugs'],
        theirs: ['- Earplugs', '- A blanket'],
        before: ['# To pack'],
        after: ['- A book'],
      },
      { id: 'b', ours: ['Leave at 21:45'], theirs: ['Leave at 22:00'] },
    ],
  },
  'A history': {
    type: 'commit_graph',
    branches: [{ name: 'main' }, { name: 'packing' }],
    commits: [
      { id: 'a1b2c3d', branch: 0, message: 'Begin the list' },
      { id: 'b2c3d4e', branch: 1, message: 'Add earplugs', parents: ['a1b2c3d'] },
      { id: 'c3d4e5f', branch: 0, message: 'Leave earlier', parents: ['a1b2c3d'] },
      { id: 'd4e5f6a', branch: 0, message: 'Merge packing', parents: ['c3d4e5f', 'b2c3d4e'], pending: true },
    ],
  },
  Tabs: {
    type: 'tabs',
    tabs: [
      { id: 'there', label: 'There', children: [{ type: 'text', md: 'Friday, 22:40' }] },
      { id: 'back', label: 'Back', children: [{ type: 'text', md: 'Monday, 19:09' }] },
    ],
  },
  'An accordion': {
    type: 'accordion',
    items: [
      {
        title: 'What if I miss it?',
        children: [{ type: 'text', md: 'Your ticket is good for the next day train.' }],
      },
      { title: 'Can I cancel?', children: [{ type: 'text', md: 'Until Thursday, for 15 €.' }] },
    ],
  },
  Columns: {
    type: 'columns',
    columns: [
      { children: [{ type: 'text', md: 'The left one comes first.' }] },
      { children: [{ type: 'text', md: 'The right one follows.' }] },
    ],
  },
};

/**
 * Lays the changes over a small card that is complete in itself, so a caller names just what
 * differs. The spread comes last and is shallow: a given body replaces the default text node as a
 * whole and isn't added to it. HISTORY, for instance, passes title, glyph and body, and keeps the
 * schema and the summary from here. A key that is present with the value undefined also overwrites
 * its default, which does no harm for actions, as there is no default for them, but would remove
 * the body. Each call builds a new object and a new default body.
 */
export const sampleCard = (changes: Partial<CardSpec>): CardSpec => ({
  schema: UI_SCHEMA,
  title: 'To Hamburg by night',
  summary: 'A berth on Friday’s night train for 129 €.',
  body: [{ type: 'text', md: 'The night train leaves at **22:40**.' }],
  ...changes,
});

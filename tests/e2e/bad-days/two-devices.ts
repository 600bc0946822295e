// What somebody changes on two devices, of which one doesn't know of the other's change.

import { SLOPES_ID } from '@ruvo/local-service/learning/homework';
import { PLAN_ID } from '@ruvo/local-service/learning/material';
import type { Step } from '../on-screen';

/**
 * What somebody changes where, what they change there on their other device, what they look for once the app was started again,
 * and what it shows then.
 */
type Twice = [address: string, here: Step[], there: Step[], look: Step[], ...shown: string[]];

/** Changed here without a connection. */
export const OFFLINE: Record<string, Twice[]> = {
  'events and todos': [
    [
      '/calendar?tab=today',
      ['checkbox Send Mo the draft'],
      ['menu Buy bread and coffee', 'Delete'],
      [],
      'no checkbox "Send Mo the draft"',
      'no checkbox "Buy bread and coffee"',
    ],
    [
      '/calendar',
      ['Lunch with Ana*', 'Delete', 'dialog Delete'],
      ['Lunch with Ana*', 'Edit', { Title: 'Lunch with Ana and Mo' }, 'Save'],
      [],
      'button "Lunch with Ana and Mo,',
    ],
    [
      '/calendar',
      ['Dentist*', 'Edit', 'Later start time', 'Save'],
      ['Dentist*', 'Edit', 'Earlier start time', 'Save'],
      [],
      'button "Dentist, 3:45 PM',
      // The notice goes again, and the form stays.
      'Changed elsewhere to: ',
    ],
  ],
  memory: [
    [
      '/knows/memory/people/dana',
      [
        'Edit fact. Your sister Dana lives in Oslo.',
        { 'Edit fact': 'Your sister Dana lives in Rome.' },
        'Save',
      ],
      [
        'Edit fact. Your sister Dana lives in Oslo.',
        { 'Edit fact': 'Your sister Dana lives in Bergen.' },
        'Save',
      ],
      [],
      'button "Edit fact. Your sister Dana lives in Bergen."',
      'button "Your sister Dana lives in Rome. This wasn\'t saved yet."',
    ],
    [
      '/knows/memory/people',
      ['Edit', { 'Edit summary': 'My family' }],
      ['Edit', { 'Edit summary': 'Friends and foes' }, 'Save'],
      ['Edit'],
      ': My family',
      'Changed elsewhere to: Friends and foes',
    ],
    [
      '/knows/skills/money/monthly-report',
      [{ Instructions: 'Sum up by month.' }],
      [{ Instructions: 'Sum up by week.' }, 'Save'],
      [],
      ': Sum up by month.',
      'Sum up by week.',
    ],
  ],
  'plans and chats': [
    [
      `/learn/plan/${PLAN_ID}`,
      ['checkbox Mark Learn the words done'],
      ['checkbox Mark Check yourself done'],
      [],
      'checkbox "Mark Check yourself not done" [checked]',
    ],
    [
      '/sessions',
      ['More options for Lecture videos', 'Rename', { 'Chat name': 'Films' }, 'Save'],
      ['More options for Lecture videos', 'Rename', { 'Chat name': 'Videos' }, 'Save'],
      [],
      'button "More options for Videos"',
    ],
  ],
};

/** Changed on the other device first, of which this one hasn't heard. */
export const UNHEARD: Twice[] = [
  [
    `/learn/plan/${PLAN_ID}`,
    ['checkbox Mark Learn the words done'],
    ['checkbox Mark Check yourself done'],
    [],
    '3 of 5 sessions done',
  ],
  [
    '/settings/approvals',
    [{ 'Per purchase*': '50\n' }],
    [{ 'Per month': '750\n' }],
    [],
    'textbox "Per purchase (CAD)": "50"',
    'textbox "Per month": "750"',
  ],
  // Left in the field, and saved by leaving the page.
  [
    '/settings/approvals',
    [{ 'Per month': '900' }, 'Back'],
    [{ 'Per month': '40\n' }],
    [],
    'textbox "Per month": "40"',
  ],
  [
    '/work/teammates',
    ['Relay. Shadow', 'switch Front desk', 'Save Spaces'],
    ['Relay. Shadow', 'switch Harbour House', 'Save Spaces'],
    ['Relay. Shadow'],
    'no switch "Harbour House" [checked]',
  ],
  [
    `/learn/grade/${SLOPES_ID}`,
    ['calmly Approve & next'],
    ['checkbox Slip in the arithmetic*', 'calmly Approve & next'],
    ['Previous'],
    'Q1 · Ada Novak',
    'Edited',
  ],
  [
    '/knows/skills/money/monthly-report',
    [{ Instructions: 'Sum up by month.' }, 'Save'],
    [{ Instructions: 'Sum up by week.' }, 'Save'],
    [],
    'Sum up by week.',
  ],
];

// Every kind of change that people make in the app, as they make it on its screens.

import { join } from 'node:path';
import { INVITE_TOKEN } from '@ruvo/local-service/company/company';
import { TOKENS } from '@ruvo/local-service/connections/starts';
import { LEVERS_ID, SKETCHES_ID, SLOPES_ID } from '@ruvo/local-service/learning/homework';
import { DECK_ID, PLAN_ID } from '@ruvo/local-service/learning/material';
import { PAIR_CODES } from '@ruvo/local-service/pairing';
import { FILES_EDGE_PATH } from '@ruvo/protocol/files/file-paths';
import { send } from '../app';
import { act, hold, type Step } from '../on-screen';

/** A change: the request that makes it, what somebody does, and what the screen shows from then on, or "now", before a restart. */
type Change = [request: string, steps: Step[], ...shown: string[]];
/** Changes made one after the other, beginning at an address. */
type Visit = [address: string, ...changes: Change[]];

const MEMORY = '/u/ostrel-cloud/memory';
const SKILLS = '/u/ostrel-cloud/skills';

export const TICKETS = {
  merchant: { name: 'Harbour Hall' },
  purpose: 'Two tickets',
  amountMinor: 7650,
  currency: 'CAD',
  routes: { networkToken: { networkBusinessProfile: 'profile_test_harbourhall' } },
};

const tellService =
  (action: string, data: object): Step =>
  (page) =>
    page.request.post(`/__control/${action}`, { data });

const choosePhoto: Step = async (page) => {
  const choosing = page.waitForEvent('filechooser');
  await act(page, ['Choose photos instead']);
  await (await choosing).setFiles(join(import.meta.dirname, '../../../apps/phone/src/assets/icons/icon.png'));
};

/** By feature. */
export const CHANGES: Record<string, Visit[]> = {
  settings: [
    [
      '/settings/approvals',
      ['PATCH /v1/settings', ['radio Ask every time'], 'radio "Ask every time" [checked]'],
      ['PATCH /v1/settings', [{ 'Per month': '750\n' }], 'textbox "Per month": "750"'],
    ],
    [
      '/settings/notifications',
      ['PATCH /v1/settings', ['switch Quiet hours'], 'switch "Quiet hours" [checked]'],
      [
        'PATCH /v1/settings',
        ['switch Hide message text on the lock screen'],
        'no switch "Hide message text on the lock screen" [checked]',
      ],
    ],
    [
      '/settings/devices',
      ['PATCH /v1/settings', ['switch Keep awake'], 'switch "Keep awake" [checked]'],
      [
        'PATCH /v1/devices',
        ['Rename. Web browser', { Name: 'At the desk' }, 'Save'],
        'button "Rename. At the desk"',
      ],
      ['DELETE /v1/devices', ['Revoke. Robin’s laptop', 'Revoke'], 'no Robin’s laptop'],
    ],
    [
      '/settings/credentials',
      ['DELETE /v1/vault', ['Delete. Saved site logins*', 'dialog Delete'], 'no library.example.com'],
    ],
    [
      '/settings/account',
      ['PATCH /v1/settings', ['Move Merchant API balance up'], 'group "1. Merchant API balance'],
      [
        'POST /v1/me/password',
        [
          'Password. *',
          { 'Current password': 'ruvo-at-home', 'New password': 'a better one' },
          'Save password',
        ],
        'now dialog "Password changed"',
      ],
    ],
  ],
  chats: [
    [
      '/sessions',
      [
        'PATCH /u/api/sessions',
        ['More options for Lecture videos', 'Rename', { 'Chat name': 'Videos' }, 'Save'],
        'button "More options for Videos"',
      ],
      [
        'PUT /v1/sessions',
        ['More options for A name for the boat', 'Move to workspace', 'Summer trip*'],
        'link "A name for the boat. Summer trip.',
      ],
      [
        'DELETE /u/api/sessions',
        ['More options for A weekend in Lisbon', 'Delete', 'dialog Delete'],
        'no A weekend in Lisbon',
      ],
    ],
    [
      '/sessions',
      [
        'PUT /u/ostrel-cloud/sessions',
        ['link Invoice totals*', 'Use a computer in this chat', 'Connect Studio to this chat'],
        'now button "Disconnect Studio from this chat"',
      ],
      [
        'DELETE /u/ostrel-cloud/sessions',
        ['Disconnect Studio from this chat'],
        'now button "Connect Studio to this chat"',
      ],
    ],
    [
      '/sessions',
      [
        'POST /v1/workspaces',
        ['radio Workspaces', 'New workspace', { 'e.g. Job hunt*': 'Garden' }, 'Create'],
        'button "Workspace options"',
      ],
      [
        'PATCH /v1/workspaces',
        [{ 'e.g. Land a product*': 'Tomatoes by August' }, 'Save goal'],
        'text: General Tomatoes by August',
      ],
      ['POST /v1/todos', [{ 'Add a next step': 'Buy seeds\n' }], 'checkbox "Buy seeds"'],
      ['PUT /v1/workspaces', ['Edit brief', { Summary: 'By the wall' }, 'Save'], 'By the wall'],
      [
        'PATCH /v1/workspaces',
        ['Workspace options', 'Rename', { 'Workspace name': 'Allotment' }, 'Save'],
        'heading "Allotment"',
      ],
    ],
    [
      '/sessions',
      [
        'POST /v1/todos',
        ['radio Workspaces', 'link The shop*', { 'Add a next step': 'Order bags\n' }],
        'checkbox "Order bags"',
      ],
      ['PATCH /v1/todos', ['checkbox Order new till rolls'], 'no checkbox "Order new till rolls"'],
      ['PATCH /v1/workspaces', ['Workspace options', 'Unpin'], 'no Pinned'],
    ],
    [
      '/sessions',
      [
        'DELETE /v1/workspaces',
        ['radio Workspaces', 'link The shop*', 'Workspace options', 'Delete', 'dialog Delete'],
        'no The shop',
      ],
    ],
  ],
  time: [
    [
      '/calendar-settings',
      ['PATCH /v1/calendar/calendars', ['Make default: Work'], 'button "Make default: Robin"'],
      ['PATCH /v1/calendar/calendars', ['switch Family'], 'no switch "Family" [checked]'],
      ['PATCH /v1/calendar/settings', ['Later Work starts'], '9:30 AM'],
      ['PATCH /v1/calendar/settings', ['radio Monday'], 'radio "Monday" [checked]'],
    ],
    [
      '/calendar',
      ['POST /v1/calendar/events', ['New event', { Title: 'Rehearsal' }, 'Add event'], 'button "Rehearsal, '],
      [
        'PATCH /v1/calendar/events',
        ['Dentist*', 'Edit', 'Later start time', 'Save'],
        'button "Dentist, 4:15 PM',
      ],
      ['DELETE /v1/calendar/events', ['Lunch with Ana*', 'Delete', 'dialog Delete'], 'no Lunch with Ana'],
    ],
    [
      '/calendar?tab=today',
      ['POST /v1/todos', [{ 'Add a todo': 'Buy a lamp\n' }], 'checkbox "Buy a lamp"'],
      ['PATCH /v1/todos', ['checkbox Send Mo the draft'], 'no checkbox "Send Mo the draft"'],
      ['DELETE /v1/todos', ['menu Buy bread and coffee', 'Delete'], 'no Buy bread'],
    ],
    ['/automations', ['PATCH /v1/automations', ['Hide from calendar'], 'button "Show on calendar"']],
    ['/automations', ['POST /v1/automations', ['Morning news*', 'calmly Pause'], 'button "Resume"']],
    ['/automations', ['POST /v1/automations ', ['Weekly review Friday 5pm', 'Save'], 'button "Run now"']],
    [
      '/automations',
      ['DELETE /v1/automations', ['Weekly review. *', 'Delete', 'dialog Delete'], 'no Weekly review. '],
    ],
  ],
  memory: [
    [
      '/knows/memory/people/dana',
      [
        `PATCH ${MEMORY}/fact `,
        [
          'Edit fact. Your sister Dana lives in Oslo.',
          { 'Edit fact': 'Your sister Dana lives in Bergen.' },
          'Save',
        ],
        'button "Edit fact. Your sister Dana lives in Bergen."',
      ],
      [
        `DELETE ${MEMORY}/fact `,
        ['Delete fact. dana is allergic to nuts', 'dialog Delete'],
        'no "Edit fact. dana is',
      ],
      [
        `POST ${MEMORY}/fact `,
        ['Add', { 'What should Ruvo remember?': 'Dana plays chess.' }, 'Add fact'],
        'button "Edit fact. Dana plays chess."',
      ],
      [
        `POST ${MEMORY}/fact/move`,
        ['Move to… Dana is allergic to nuts.', 'health'],
        'no Dana is allergic to nuts.',
      ],
      [`PATCH ${MEMORY}/node`, ['Edit', { 'Edit summary': 'Lives abroad' }, 'Save'], 'Lives abroad'],
      [
        `POST ${MEMORY}/move`,
        ['Rename or move', { 'Pick a place or type a new path': 'Family/Dana' }, 'Move to family/dana'],
        'text: family/dana',
      ],
    ],
    [
      '/knows/memory/work/projects',
      [
        `POST ${MEMORY}/merge`,
        ['Merge into…', 'home'],
        'heading "Home"',
        'Edit fact. You are writing a travel guide',
      ],
    ],
    ['/knows/memory/health', [`DELETE ${MEMORY}/node`, ['Delete', 'dialog Delete'], 'no Health']],
    [
      '/knows/skills/money/monthly-report',
      [
        `PATCH ${SKILLS}/leaf`,
        [{ Instructions: 'Sum up by month.' }, 'Save'],
        'Sum up by month.',
        'button "Save" [disabled]',
      ],
      [`POST ${SKILLS}/lock`, ['Lock*'], 'button "Unlock'],
      [`POST ${SKILLS}/move`, ['Rename or move', 'travel/monthly-report'], 'text: travel/monthly-report'],
    ],
    [
      '/knows/skills/travel/monthly-report',
      [`DELETE ${SKILLS}/leaf`, ['Delete', 'dialog Delete'], 'no monthly report'],
    ],
  ],
  connections: [
    [
      '/connections',
      ['POST /v1/connector-requests', ['Request. Strava'], 'Requested'],
      [
        'POST /v1/connections/claude_code/complete',
        ['Connect. Claude Code', { 'Token from*': TOKENS.coding }, 'Connect'],
        'button "Disconnect. Claude Code"',
      ],
      [
        'POST /v1/credential-requests',
        ['Connect. Trello', { 'Trello API key': 'a key', 'Trello token': 'a token' }, 'Save and connect'],
        'button "Disconnect. Trello"',
      ],
    ],
    [
      '/activity',
      ['DELETE /v1/connections', ['Disconnect. Shopify', 'Disconnect'], 'no button "Disconnect. Shopify"'],
    ],
    [
      '/inbox',
      ['POST /v1/credential-requests', ['Enter securely. uber.com', 'Decline'], 'no uber.com'],
      ['POST /v1/edu/classes', ['Decline. Choir'], 'no Choir'],
      ['POST /v1/edu/classes', ['Join class. Chess'], 'heading "Chess"'],
    ],
  ],
  payments: [
    [
      '/payments/history',
      [
        'POST /v1/payments',
        [
          // The merchant takes its time.
          tellService('speed', { factor: 0.1 }),
          'Review. Harbour Hall',
          hold(/^Hold to pay/),
          'Cancel. Harbour Hall',
        ],
        'Canceled — not charged',
      ],
      [
        'POST /v1/payments',
        [
          tellService('propose-payment', { ...TICKETS, merchant: { name: 'Night Boat' } }),
          'Decline. Night Boat',
        ],
        'no button "Decline. Night Boat"',
      ],
      ['POST /v1/payments', ['Refund. Green Grocer', 'Refund'], 'no button "Refund. Green Grocer"'],
    ],
    [
      '/payments/methods',
      ['POST /v1/payment-methods', ['Add card', 'Declining card*'], 'button "Make default. Visa ••0002"'],
    ],
    [
      '/payments/methods',
      ['POST /v1/payment-methods', ['Make default. Visa ••0002'], 'button "Make default. Visa ••4242"'],
    ],
    ['/payments/methods', ['DELETE /v1/payment-methods', ['Remove', 'dialog Remove'], 'no Make default']],
  ],
  stores: [
    [
      '/shopify',
      [
        'PATCH /v1/shopify/stores',
        ['Harbour House Shop*', "radio Don't ask*"],
        'no drafts do not." [checked]',
      ],
      [
        'PATCH /v1/shopify/stores',
        ['switch Always confirm money moves'],
        'no switch "Always confirm money moves" [checked]',
      ],
      ['POST /v1/shopify/changes', ['Restore… Put 20%*', 'Restore'], 'Restored: Put 20%'],
    ],
    [
      '/shopify/connect',
      [
        'POST /v1/shopify/connect/token',
        [
          'Use a custom app token instead',
          {
            'Shop domain': 'beach-goods',
            'Admin API access token': 'shpat_0123456789abcdef0123456789abcdef',
          },
          'Connect with token',
        ],
        'heading "beach-goods.myshopify.com"',
      ],
    ],
    [
      '/shopify',
      ['DELETE /v1/shopify/stores', ['beach-goods*', 'Disconnect store', 'Disconnect'], 'no beach-goods'],
    ],
  ],
  work: [
    [
      '/work/teammates',
      [
        'PATCH /v1/agents',
        ['Relay. Shadow', 'switch Front desk', 'Save Spaces'],
        'button "Save Spaces" [disabled]',
        'no switch "Front desk" [checked]',
      ],
      ['POST /v1/agents', [{ 'Task for Relay': 'Answer Marta' }, 'Send'], 'Proposals · 2'],
      ['POST /v1/agents', ['Pause', 'dialog Pause'], 'Resume Relay to give it tasks.'],
    ],
    [
      '/settings/account',
      ['POST /v1/orgs/current/leave', ['Leave organization', 'Leave'], 'no Harbour House'],
    ],
    [
      `/work/join?token=${INVITE_TOKEN}`,
      ['POST /v1/invites', ['Join organization'], 'heading "Work"', 'text: Member'],
    ],
  ],
  learning: [
    [
      `/learn/assignment/${LEVERS_ID}`,
      [
        'POST /v1/edu/submissions',
        ['Request a regrade', { 'e.g. I wrote*': 'My ratio is right.' }, 'Send request'],
        'now Your teacher will take another look.',
      ],
    ],
    [
      `/learn/submit/${SKETCHES_ID}`,
      ['POST /v1/edu/assignments', [choosePhoto, 'Next*', 'Submit 1 page'], 'no Not submitted yet'],
    ],
    [
      `/learn/plan/${PLAN_ID}`,
      ['PATCH /v1/edu/plans', ['checkbox Mark Learn the words done'], '2 of 5 sessions done'],
    ],
    [
      `/learn/grade/${SLOPES_ID}`,
      [
        'PATCH /v1/edu/question-grades',
        ['calmly Approve & next'],
        'Q1 · Ben Okafor',
        '1 of 84 answers reviewed',
      ],
    ],
    [
      '/learn/join',
      [
        'POST /v1/edu/join',
        [{ 'Class code': 'K7Q2MXP9' }, 'Join class'],
        'heading "Chemistry for everybody"',
      ],
    ],
    [`/learn/review?deckId=${DECK_ID}`, ['POST /v1/edu/review', ['Show answer', 'Easy*'], 'now 2 of 10']],
  ],
  computers: [
    [
      '/computers',
      ['PATCH /v1/devices', ['Rename Studio', { Name: 'Attic' }, 'Save'], 'heading "Attic"'],
      [
        'POST /u/ostrel-cloud/nodes',
        ['Emergency stop. Attic', 'Stop now'],
        'button "Emergency stop. Attic" [disabled]',
      ],
    ],
    ['/computers', ['DELETE /v1/devices', ['Remove Attic', 'dialog Remove'], 'no Attic']],
    [
      '/computers/pair',
      [
        'POST /v1/nodes/pair/approve',
        ['Type the code instead', { 'ABCD-2345': PAIR_CODES.good }, 'Check code', 'Connect'],
        'now heading "Attic is connected"',
      ],
    ],
  ],
  files: [
    [
      '/session/new',
      [
        `POST ${FILES_EDGE_PATH}`,
        [
          (page) => page.context().grantPermissions(['clipboard-write']),
          (page) => send(page, 'Make me some files'),
          'Share or save tune.wav',
          'Copy public link*',
        ],
        'now Link copied · expires',
      ],
      [
        `DELETE ${FILES_EDGE_PATH}`,
        ['Share or save tune.wav', 'Stop sharing link', 'dialog Stop sharing'],
        'no Link copied',
      ],
    ],
  ],
};

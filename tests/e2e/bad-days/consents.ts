// Everything to which people consent, as they do it on its screens.

import type { Control } from '@ruvo/local-service/control-client';
import { PAIR_CODES } from '@ruvo/local-service/pairing';
import { act, hold, type Step } from '../on-screen';
import { TICKETS } from './changes';

export interface Consent {
  /** Asks for it, and gives the address where that shows. */
  ask(control: Control): Promise<string>;
  /** The request that answers it. */
  given: RegExp;
  /** All requests by which the app can learn what came of it. */
  looks: string;
  yes: Step[];
  /** Doing it twice does no harm: what never arrived goes out again by itself. */
  again?: true;
  /** How the screen reads once it is known that a yes counts. */
  done: RegExp;
  /** What another device can say before, and what the screen shows to somebody who then says yes. */
  no?: Step[];
  refused?: string;
}

/** Asks in a chat whose events nobody hears. */
const inChat = (text: string) => async (control: Control) => {
  await control.fault({ on: '/stream', kind: 'cut', after: 0, how: 'silent', times: 99 });
  const { sessionId } = await control.longChat(1);
  await control.startRun(sessionId, text);
  return `/session/${sessionId}`;
};

/** Waits for the question first: it may go before anybody holds. */
const holdOnce = (name: RegExp): Step[] => [
  (page) => page.getByRole('button', { name }).waitFor(),
  hold(name),
];

/** Presses what opens a service's own page, and allows it there. */
const allowThere =
  (step: string): Step =>
  async (page) => {
    const opened = page.waitForEvent('popup');
    await act(page, [step]);
    await act(await opened, ['Allow']);
  };

const CODE: Step[] = ['Type the code instead', { 'ABCD-2345': PAIR_CODES.good }, 'Check code'];

export const CONSENTS: Record<string, Consent> = {
  'a payment': {
    async ask(control) {
      await control.proposePayment(TICKETS);
      return '/payments/history';
    },
    given: /payments\/[^/]+\/(approve|decline)$/,
    looks: '/v1/payments',
    yes: ['Review. Harbour Hall', hold(/^Hold to pay/)],
    no: ['Review. Harbour Hall', 'calmly Decline. Harbour Hall'],
    done: /Paid CA\$76\.50 at Harbour Hall|waiting for the merchant/,
    refused: 'already handled',
  },
  "a teammate's request": {
    ask: async () => '/work/approvals',
    given: /approvals\/[^/]+\/decide$/,
    looks: '/v1/approvals',
    yes: ['calmly Approve. Send email'],
    no: ['calmly Deny. Send email'],
    done: /Approved\. Relay will send it to marta@example\.com\./,
    refused: 'Denied',
  },
  "a teammate's payment": {
    ask: async () => '/work/approvals',
    given: /approvals\/[^/]+\/decide$/,
    looks: '/v1/approvals',
    yes: holdOnce(/^Hold to approve/),
    no: ['Deny. Request payment'],
    done: /Approved\. Ledger will pay \$480\.50/,
    refused: 'Denied. Ledger',
  },
  "a teammate's proposal": {
    ask: async () => '/work/teammates',
    given: /tasks\/[^/]+\/(accept|reject)$/,
    looks: '/v1/agents',
    yes: ['Relay. Shadow', 'calmly Accept'],
    no: ['Relay. Shadow', 'calmly Reject'],
    done: /Accepted/,
    refused: 'decided already',
  },
  "a store's change": {
    async ask(control) {
      await control.storeApproval({ title: 'hide the mug' });
      return '/shopify';
    },
    given: /approvals\/[^/]+\/decide$/,
    looks: '/v1/shopify/approvals',
    yes: ['calmly Approve'],
    no: ['calmly Deny'],
    done: /\. Approved"/,
    refused: 'already decided',
  },
  "a computer's action": {
    async ask(control) {
      await control.computerAsks({ computer: 'Studio', summary: 'Open Notes', forMs: 100_000 });
      return '/computers';
    },
    given: /node-approvals\/[^/]+$/,
    looks: '/u/ostrel-cloud/node-approvals',
    yes: holdOnce(/^Hold \+ confirm/),
    no: ['calmly Decline'],
    done: /^(?!.*dialog ")/s,
    refused: 'Already answered on your Mac.',
  },
  'a login': {
    async ask(control) {
      await control.askForLogin('uber.com', 'To book the ride to the airport');
      return '/inbox';
    },
    given: /credential-requests\/[^/]+\/(fulfil|decline)$/,
    looks: '/v1/credential-requests',
    yes: ['Enter securely. uber.com', { 'Username or email': 'robin', Password: 'secret' }, 'Save securely'],
    no: ['Enter securely. uber.com', 'Decline'],
    done: /^(?!.*uber\.com)/s,
    refused: 'There is no such request.',
  },
  'a new computer': {
    ask: async () => '/computers/pair',
    given: /\/nodes\/pair\/(approve|deny)$/,
    looks: '/v1/',
    yes: [...CODE, 'calmly Connect'],
    no: [...CODE, 'Not now'],
    done: /Attic is connected/,
    refused: 'This code expired',
  },
  "a run's question": {
    ask: inChat('Ask me first'),
    given: /\/approval$/,
    looks: '/u/',
    yes: ['calmly Allow once*'],
    no: ['calmly Deny*'],
    done: /Allowed once, done/,
    refused: 'Denied"',
  },
  "a helper's question": {
    ask: inChat('Hold the date'),
    given: /swarm\/.*\/approvals$/,
    looks: '/swarm/',
    yes: ['calmly Allow once'],
    no: ['calmly Deny'],
    done: /^(?!.*A helper needs your OK)/s,
    // Only an event tells how it ended, and none is heard.
    refused: 'Already answered"',
  },
  'a class': {
    async ask(control) {
      await control.inviteToClass({ classId: 'chess', name: 'Chess' });
      return '/inbox';
    },
    given: /\/invite\/(accept|decline)$/,
    looks: '/v1/edu/',
    yes: ['calmly Join class. Chess'],
    again: true,
    no: ['Decline. Chess'],
    done: /heading "Chess" \[level=1\]/,
    refused: 'There is no such invitation.',
  },
  "a chat's computer": {
    async ask(control) {
      await control.computer('Cellar');
      const { sessionId } = await control.longChat(1);
      return `/session/${sessionId}`;
    },
    given: /\/devices\/[^/]+$/,
    looks: '/devices',
    yes: ['Use a computer in this chat', 'calmly Connect Cellar to this chat'],
    no: ['Use a computer in this chat', 'Manage computers', 'Remove Cellar', 'dialog Remove'],
    done: /Disconnect Cellar from this chat/,
    refused: "This computer can't be changed for this chat right now.",
  },
  "a store's change taken back": {
    ask: async () => '/shopify/history',
    given: /\/restore$/,
    looks: '/v1/shopify/changes',
    yes: ['Restore… Put 20%*', 'calmly Restore'],
    done: /Restored\. The restore is in your history\./,
  },
  'a store that is changed without asking': {
    ask: async () => '/shopify',
    given: /shopify\/stores\/[^/]+$/,
    looks: '/v1/shopify/stores',
    yes: ['Harbour House Shop*', "calmly radio Don't ask*"],
    no: ['Harbour House Shop*', 'Disconnect store', 'Disconnect'],
    done: /Changes run right away.* \[checked\]/,
    refused: 'There is no such store.',
  },
  'a teammate that works again': {
    ask: async () => '/work/teammates',
    given: /\/stage$/,
    looks: '/v1/agents',
    yes: ['Scribe. Paused', 'calmly Resume in shadow mode'],
    done: /button "Pause"/,
  },
  "more of a service's access": {
    ask: async () => '/connections',
    given: /google\/poll$/,
    looks: '/v1/connections',
    yes: [
      allowThere('Connect. Google'),
      'Permissions. Google',
      allowThere('calmly Allow. Write and send email'),
    ],
    again: true,
    done: /Write and send email On/,
  },
  'an organization': {
    async ask(control) {
      await control.invite('robin@example.com');
      return '/settings/account';
    },
    given: /invites\/mine\/[^/]+\/accept$/,
    looks: '/mine',
    yes: ['Leave organization', 'dialog Leave', 'Join *', 'calmly Join. Ana Reis*'],
    again: true,
    done: /text: Member/,
  },
};

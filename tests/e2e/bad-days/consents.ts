// Everything to which people consent, as they do it on its screens.

import type { Control } from '@ruvo/local-service/control-client';
import { PAIR_CODES } from '@ruvo/local-service/pairing';
import { hold, type Step } from '../on-screen';
import { TICKETS } from './changes';

export interface Consent {
  /** Asks for it, and gives the address where that shows. */
  ask(control: Control): Promise<string>;
  /** The request that answers it. */
  given: RegExp;
  /** All requests by which the app can learn what came of it. */
  looks: string;
  yes: Step[];
  no: Step[];
  /** How the screen reads once it is known that a yes counts. */
  done: RegExp;
  /** What it shows to somebody whose other device had said no. */
  refused: string;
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
};

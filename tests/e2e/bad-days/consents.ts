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
  /** That no goes out until it has arrived. */
  insists?: true;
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
    no: ['Review. Harbour Hall', 'Decline. Harbour Hall'],
    insists: true,
    done: /Paid CA\$76\.50 at Harbour Hall|waiting for the merchant/,
    refused: 'already handled',
  },
  "a teammate's request": {
    ask: async () => '/work/approvals',
    given: /approvals\/[^/]+\/decide$/,
    looks: '/v1/approvals',
    yes: ['Approve. Send email'],
    no: ['Deny. Send email'],
    insists: true,
    done: /Approved\. Relay will send it to marta@example\.com\./,
    refused: 'Denied',
  },
  "a teammate's payment": {
    ask: async () => '/work/approvals',
    given: /approvals\/[^/]+\/decide$/,
    looks: '/v1/approvals',
    yes: holdOnce(/^Hold to approve/),
    no: ['Deny. Request payment'],
    done: /Approved\. Ledger will pay US\$480\.50/,
    refused: 'Denied. Ledger',
  },
  "a teammate's proposal": {
    ask: async () => '/work/teammates',
    given: /tasks\/[^/]+\/(accept|reject)$/,
    looks: '/v1/agents',
    yes: ['Relay. Shadow', 'Accept'],
    no: ['Relay. Shadow', 'Reject'],
    insists: true,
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
    yes: ['Approve'],
    no: ['Deny'],
    insists: true,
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
    no: ['Decline'],
    insists: true,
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
    insists: true,
    done: /^(?!.*uber\.com)/s,
    refused: 'There is no such request.',
  },
  'a login with another account': {
    ask: async () => '/connections',
    given: /credential-requests\/[^/]+\/social$/,
    looks: '/v1/credential-requests',
    yes: ['Connect. Saved site logins', { Website: 'uber.com' }, 'Continue with Google'],
    done: /Open uber\.com in the browser/,
  },
  'a new computer': {
    ask: async () => '/computers/pair',
    given: /\/nodes\/pair\/(approve|deny)$/,
    looks: '/v1/',
    yes: [...CODE, 'Connect'],
    no: [...CODE, 'Not now'],
    done: /Attic is connected/,
    refused: 'This code expired',
  },
  "a run's question": {
    ask: inChat('Ask me first'),
    given: /\/approval$/,
    looks: '/u/',
    yes: ['Allow once*'],
    no: ['Deny*'],
    done: /Allowed once, done/,
    refused: 'Denied"',
  },
  "a helper's question": {
    ask: inChat('Hold the date'),
    given: /swarm\/.*\/approvals$/,
    looks: '/swarm/',
    yes: ['Allow once'],
    no: ['Deny'],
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
    yes: ['Join class. Chess'],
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
    yes: ['Use a computer in this chat', 'Connect Cellar to this chat'],
    no: ['Use a computer in this chat', 'Manage computers', 'Remove Cellar', 'dialog Remove'],
    done: /Disconnect Cellar from this chat/,
    refused: "This computer can't be changed for this chat right now.",
  },
  "a store's change taken back": {
    ask: async () => '/shopify/history',
    given: /\/restore$/,
    looks: '/v1/shopify/changes',
    yes: ['Restore… Put 20%*', 'Restore'],
    done: /Restored\. The restore is in your history\./,
  },
  'a store that is changed without asking': {
    ask: async () => '/shopify',
    given: /shopify\/stores\/[^/]+$/,
    looks: '/v1/shopify/stores',
    yes: ['Harbour House Shop*', "radio Don't ask*"],
    no: ['Harbour House Shop*', 'Disconnect store', 'Disconnect'],
    done: /Changes run right away.* \[checked\]/,
    refused: 'There is no such store.',
  },
  'a teammate that works again': {
    ask: async () => '/work/teammates',
    given: /\/stage$/,
    looks: '/v1/agents',
    yes: ['Scribe. Paused', 'Resume in shadow mode'],
    done: /button "Pause"/,
  },
  'being asked less': {
    ask: async () => '/settings/approvals',
    given: /v1\/settings$/,
    looks: '/v1/settings',
    yes: ['radio Auto'],
    done: /radio "Auto" \[checked\]/,
  },
  'texts on the lock screen': {
    ask: async () => '/settings/notifications',
    given: /settings\/notify$/,
    looks: '/v1/settings/notify',
    yes: ['switch Hide message text on the lock screen'],
    done: /switch "Hide message text on the lock screen"(?! \[checked)/,
  },
  "more of a service's access": {
    ask: async () => '/connections',
    given: /google\/poll$/,
    looks: '/v1/connections',
    yes: [allowThere('Connect. Google'), 'Permissions. Google', allowThere('Allow. Write and send email')],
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
    yes: ['Leave organization', 'dialog Leave', 'Join *', 'Join. Ana Reis*'],
    again: true,
    done: /text: Member/,
  },
};

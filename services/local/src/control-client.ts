// How tests reach the control of a local service.

import type { NodeApproval } from '@ruvo/client/account/account-types';
import type { InstanceStatus } from '@ruvo/protocol/account/instance';
import type { Role } from '@ruvo/protocol/organization/roles';
import type { WorkApproval } from '@ruvo/protocol/organization/work-records';
import type { Payment } from '@ruvo/protocol/payments/payment';
import type { ProposePayment } from '@ruvo/protocol/payments/payment-proposal';
import type { ShopifyApproval } from '@ruvo/protocol/stores/store-records';
import type { z } from 'zod';
import type { Choice } from './approvals';
import type { ClassInvite } from './class-invites';
import type { ComputerAsks } from './computer-actions';
import type { News } from './computers';
import type { Fault } from './faults';
import type { Report } from './feedback';
import type { PhoneAnswer, PhoneCall } from './phone-calls';
import type { Proposal } from './workspaces/suggestions';
import type { ReceivedMessage } from './world';

export function controlOf(serviceUrl: string) {
  const call = async (action: string, body?: object) => {
    const response = await fetch(`${serviceUrl}/__control/${action}`, {
      method: body ? 'POST' : 'GET',
      body: body && JSON.stringify(body),
    });
    if (!response.ok) throw new Error(`control ${action}: ${await response.text()}`);
    return response.json();
  };

  return {
    /**
     * Makes the next requests whose "METHOD /path" contains `on` go wrong: as many as `times` says, by default one.
     */
    fault: (fault: z.input<typeof Fault>): Promise<void> => call('fault', fault),
    clearFaults: (): Promise<void> => call('clear-faults', {}),
    /** How many times faster than natural the assistant works. */
    speed: (factor: number): Promise<void> => call('speed', { factor }),
    expireTokens: (): Promise<void> => call('expire-tokens', {}),
    instance: (status: InstanceStatus, queue?: { position: number; etaSec: number }): Promise<void> =>
      call('instance', { status, queue }),

    pushEvent: (kind: string, body: unknown): Promise<void> => call('push-event', { kind, body }),
    /** As if that many events had been lost on their way. */
    skipEvents: (count: number): Promise<void> => call('skip-events', { count }),
    closeSockets: (code: number): Promise<void> => call('close-sockets', { code }),

    /** Adds a chat of so many turns to the seeded account. Its last answer took so many steps. */
    longChat: (turns: number, steps?: number): Promise<{ sessionId: string }> =>
      call('long-chat', { turns, steps }),
    /** Adds that many short chats from the last years to every account. */
    manyChats: (count: number): Promise<void> => call('many-chats', { count }),
    hiddenChats: (hours: number): Promise<void> => call('hidden-chats', { hours }),
    /** A message from the account's laptop. */
    startRun: (sessionId: string, text: string): Promise<{ runId: string }> =>
      call('start-run', { sessionId, text }),
    /** The assistant begins by itself: nobody has written anything. */
    wake: (sessionId: string): Promise<{ runId: string }> => call('wake', { sessionId }),
    /** Thirty helpers begin to work in the chat, with fifty pieces of news in a second. */
    largeTeam: (sessionId: string): Promise<void> => call('large-team', { sessionId }),
    /** "interrupted" can be resumed; a "lost" run is gone without a word. */
    endRun: (sessionId: string, how: 'lost' | 'interrupted'): Promise<void> =>
      call('end-run', { sessionId, how }),
    /** Answers what the chat asks, from another device. */
    answer: (sessionId: string, choice: Choice): Promise<void> => call('answer', { sessionId, choice }),

    /** The service proposes a workspace for the chat: the one of that name, or a new one. */
    suggestWorkspace: (proposal: z.input<typeof Proposal>): Promise<void> =>
      call('suggest-workspace', proposal),
    /** The service puts the chat into the workspace of that name by itself. */
    fileChat: (sessionId: string, name: string): Promise<void> => call('file-chat', { sessionId, name }),
    /** The assistant learns something new about the workspace of that name. */
    rewriteBrief: (name: string, summary: string): Promise<void> => call('rewrite-brief', { name, summary }),

    /** A teammate of the seeded company asks for something. */
    raiseApproval: (approval: Partial<WorkApproval> & { tool: string }): Promise<WorkApproval> =>
      call('raise-approval', approval),
    /** A colleague decides. */
    decideApproval: (id: string, approve: boolean): Promise<void> => call('decide-approval', { id, approve }),
    /** Into the company, by e-mail. */
    invite: (email: string, role?: Role): Promise<void> => call('invite', { email, role }),

    /** An outside service, such as "google", wants its owner to sign in again. */
    signOutService: (id: string): Promise<void> => call('sign-out-service', { id }),
    /** A computer of the seeded account registers, or has news of itself: `online: false` when it goes. */
    computer: (name: string, report: News & { os?: string } = {}): Promise<{ id: string }> =>
      call('computer', { name, ...report }),
    /** It wants to do something that needs the user's yes. */
    computerAsks: (asked: z.input<typeof ComputerAsks>): Promise<NodeApproval> =>
      call('computer-asks', asked),
    /** The same request reads otherwise from now on. */
    computerRewords: (id: string, summary: string): Promise<void> =>
      call('computer-rewords', { id, summary }),
    /** The user answers there, and not on the phone. */
    answerAtComputer: (id: string, allow: boolean): Promise<void> =>
      call('answer-at-computer', { id, allow }),

    /** Has the assistant use a tool of the seeded account's phone. Settles with the phone's answer. */
    callPhone: (use: z.input<typeof PhoneCall>): Promise<PhoneAnswer> => call('call-phone', use),

    /** The assistant, or a coding agent, wants to change the seeded account's store. */
    storeApproval: (approval: Partial<ShopifyApproval> & { title: string }): Promise<ShopifyApproval> =>
      call('store-approval', approval),
    /** The assistant hands a job to a coding agent, and that one gets on with it. */
    delegateCoding: (title: string): Promise<{ id: string }> => call('delegate-coding', { title }),
    workOnCoding: (id: string, text: string): Promise<void> => call('work-on-coding', { id, text }),

    /** Asks the seeded account for its login on a web site. Gives the request's id. */
    askForLogin: (site: string, reason: string): Promise<string> => call('ask-for-login', { site, reason }),
    inviteToClass: (invite: z.input<typeof ClassInvite>): Promise<void> => call('invite-to-class', invite),
    /** Makes the organization a school. */
    openSchool: (): Promise<void> => call('open-school', {}),
    /** As when a laptop asks for photos. Gives the token in its QR code. */
    openCapture: (label: string): Promise<string> => call('open-capture', { label }),
    closeCapture: (token: string): Promise<void> => call('close-capture', { token }),
    captured: (token: string): Promise<{ count: number; isDone: boolean }> => call('captured', { token }),
    /** A student of the seeded account's class replaces the pages of that submission. */
    handInAgain: (id: string): Promise<void> => call('hand-in-again', { id }),
    /** Ratings of cards and questions about grades, in order. */
    learned: (): Promise<Learned> => call('learned'),
    /** Asks the seeded account to pay, outside of any chat unless the proposal names one. */
    proposePayment: (proposal: z.input<typeof ProposePayment>): Promise<Payment> =>
      call('propose-payment', proposal),
    /** As when the merchant raises the price, or time runs out. */
    changePayment: (id: string, changes: { amountMinor?: number; expiresAt?: string }): Promise<void> =>
      call('change-payment', { id, changes }),

    /** Every message that reached the service, in order. */
    messages: async (): Promise<ReceivedMessage[]> => (await call('log')).messages,
    /** Every problem report that has arrived. */
    reports: (): Promise<Report[]> => call('reports'),
    /** Begins anew: seeded account, no faults, natural speed. */
    reset: (): Promise<void> => call('reset', {}),
  };
}

interface Learned {
  reviews: { cardId: string; rating: number }[];
  regrades: { submissionId: string; questionId: string; message: string }[];
}

export type Control = ReturnType<typeof controlOf>;

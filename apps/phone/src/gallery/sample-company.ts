// A company for the gallery: what its AI teammates ask, do and know.

import type {
  AgentTask,
  KnowledgeAnswer,
  OrgMembership,
  Space,
  WorkAgent,
  WorkApproval,
} from '@ruvo/protocol/organization/work-records';
import { beginAccount } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';

const HOUR_MS = 3_600_000;
/**
 * Negative hours lie in the past: -2.5 is two and a half hours ago.
 */
const fromNow = (hours: number) => new Date(Date.now() + hours * HOUR_MS).toISOString();

/**
 * The times are worked out at each call and span 24 hours, from 2.5 hours ago to 21.5 hours ahead.
 * Changes replace whole fields, so a new `risk` must bring all three of its numbers.
 */
export const sampleApproval = (id: string, changes: Partial<WorkApproval> = {}): WorkApproval => ({
  id,
  tool: 'send_email',
  status: 'pending',
  risk: { score: 2, reversibility: 2, reach: 3 },
  createdAt: fromNow(-2.5),
  expiresAt: fromNow(21.5),
  requesterKind: 'agent',
  requesterName: 'Relay',
  argsPreview: { to: 'marta@example.com', subject: 'Your stay in May' },
  ...changes,
});

/**
 * Money is in cents: 2350 of 8000 is a little over 29 percent of the month's budget.
 */
const agent = (id: string, name: string, changes: Partial<WorkAgent>): WorkAgent => ({
  id,
  name,
  stage: 'supervised',
  ownerId: 'ana',
  ownerName: 'Ana Reis',
  spaceIds: ['house'],
  budgetCentsMonth: 8000,
  spentCentsMonth: 2350,
  ...changes,
});

/**
 * One agent for each of three stages; the first takes `supervised` from the defaults, and the last
 * has a long name to try the layout with.
 */
export const AGENTS = [
  agent('ledger', 'Ledger', { summary: 'Turns invoices into draft bills and asks before anything is paid.' }),
  agent('relay', 'Relay', { stage: 'shadow', job: 'You draft replies to guests. Never promise a room.' }),
  agent('scribe', 'Scribe of the weekly status of all our houses', { stage: 'paused', spacesNone: true }),
];

/**
 * These times are fixed when the module loads, unlike those of sampleApproval. The repeated phrase
 * makes the last title 95 characters long.
 */
export const TASKS: AgentTask[] = [
  { id: 'a', title: 'Bill of Costa Paper Supplies', status: 'waiting_approval', createdAt: fromNow(-2) },
  { id: 'b', title: 'Bill of the laundry', status: 'done', createdAt: fromNow(0), costCents: 1250 },
  {
    id: 'c',
    title: `Bill of ${'the house by the harbour and '.repeat(3)}`,
    status: 'failed',
    createdAt: fromNow(0),
  },
];

/**
 * `accepted` is null as long as nobody has decided.
 */
export const PROPOSAL: AgentTask = {
  id: 'd',
  title: 'Marta asks for a balcony',
  status: 'queued',
  accepted: null,
  createdAt: fromNow(-3),
  proposal: { summary: 'Offer room 12 from 4 to 9 May', args: { to: 'marta@example.com' } },
};

/**
 * What both citations below have in common.
 */
const DOCUMENT = { url: 'https://docs.example.com/travel', owner: 'Ana Reis', updatedAt: fromNow(-50) };

/**
 * The markers [1] and [2] match the `n` of the citations, while [7] has none and shows how a
 * marker without a source looks. Of the two hints, only the first names an owner.
 */
export const ANSWER: KnowledgeAnswer = {
  answer_md:
    'Travel by train where it takes **less than five hours** [1].\n\nAsk Ana before any flight [2], and see [7].',
  confidence: 0.82,
  verifiedAnswerId: 'a',
  citations: [
    { ...DOCUMENT, n: 1, documentId: 'travel', title: 'Travel policy', space: 'Harbour House' },
    {
      ...DOCUMENT,
      n: 2,
      documentId: 'flights',
      title: 'Flights, and who may book them for whom in which season',
      space: 'Front desk',
      classification: 'confidential',
    },
  ],
  restrictedHints: [{ documentId: 'fares', ownerName: 'Jonas Berg' }, { documentId: 'cards' }],
};

/**
 * Carries a `gapId` where the other answer has a `verifiedAnswerId`.
 */
export const NO_ANSWER: KnowledgeAnswer = {
  answer_md: "I couldn't find this written down.",
  confidence: 0.2,
  gapId: 'a',
  citations: [],
  restrictedHints: [],
};

/**
 * The agents' `spaceIds` and the answer of `spaceIdsFor` refer to these ids.
 */
const SPACES: Space[] = [
  { id: 'house', name: 'Harbour House', kind: 'company', role: 'reader' },
  { id: 'desk', name: 'Front desk', kind: 'team', role: 'editor' },
  { id: 'books', name: 'Books', kind: 'restricted', role: 'reader' },
];

const ORG: OrgMembership = {
  org: { name: 'Harbour House', kind: 'company' },
  membership: { role: 'admin' },
  permissions: ['agents.create', 'agents.manage'],
};

/** The company's service, so that its parts can be used like any others. */
export function pretendCompany() {
  // Makes a method that ignores its arguments and resolves to the same object at each call, so a
  // caller that changed the object would change later answers too.
  const answer =
    <T>(given: T) =>
    async () =>
      given;
  // Overwrites the methods on the shared object itself, so modules that already imported `ostrel`
  // get them as well. Nothing is recorded: after a decision, `approvals` still answers an empty
  // list.
  Object.assign(ostrel.work, {
    currentOrg: answer(ORG),
    approvals: answer([]),
    agents: answer(AGENTS),
    spaces: answer(SPACES),
    spaceIdsFor: answer(['house', 'desk']),
    delegations: answer([]),
    tasks: answer([]),
    decideApproval: answer({}),
    requestAccess: answer({}),
  });
  // Comes last, so that whatever the new account sets off already meets these answers.
  beginAccount();
}

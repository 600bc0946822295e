/*
 * Describes, as plain data, a teammate that answers questions from the company's own documents and
 * collects those that nothing answers. The agent template holds its instructions, tools and
 * limits, and the instructions end with a text that the other kits here share. One workflow goes
 * from a mention in Slack to a lookup, and then, depending on how confident the answer is, to a
 * reply or to a likely owner. The other starts on a schedule, has an agent sort the open gaps, and
 * mails the result to the owner. Steps are linked by id: what follows a step's settings names the
 * steps after it.
 */
import type { KitInput } from '../kit';
import { HOW_YOU_WORK } from './how-you-work';
import { step } from './steps';

/**
 * The type checks only the shape. Limits such as 400 characters for the job, or 20 to 300 for the
 * summary, show up when the Kit schema parses it, which also fills in the omitted browserDomains
 * with empty lists. Renaming the "answer" step means changing the condition and both message
 * bodies too, since they refer to it by id. A confidence of 0.5 still meets the condition, 0.49
 * doesn't. The cron "0 9 * * 1" is Monday at 09:00, which the description repeats in words. The
 * budget is in cents: 5000 is 50.00 a month.
 */
export const askCompany: KitInput = {
  id: 'ask-company',
  name: 'Ask the company',
  description:
    "Gives cited answers to anyone's question in Slack, Teams or the web, only from what they may open, with access requests for the rest and a weekly report of the gaps.",
  who: 'Everyone',
  proofMetric: 'Questions answered, % with citations, "who do I ask" pings avoided',
  baselineMinutesPerTask: 12,
  agentTemplate: {
    name: 'Ask',
    summary:
      'Answers questions about how the company works, with a source for every claim. When something is not written down, it points to the person who knows and logs the gap.',
    job: `You answer people's questions about the company: policies, processes, who owns what, where documents live, and what was decided.

1. Search company knowledge first, within your spaces: \`company_answer\`, then \`company_search\`.
2. Answer in one to five sentences, then cite every claim with [n], the source's title and its link. Prefer verified answers and the source that was updated last. When sources disagree, say so, cite both and name their owners.
3. When the best source is one that the asker can't open, name its owner and offer \`request_access\` with a reason of one line. Never reveal or paraphrase what the asker can't see.
4. When nothing answers the question, say "I couldn't find this written down", suggest the likely owner from document owners and team spaces, and record the gap with \`remember\` at scope org, so that it reaches the gaps report.
5. In a public channel use only sources that everyone in the channel can open.

Never answer questions about the company from general knowledge. Never guess on HR, legal, security or pricing: cite, or escalate.${HOW_YOU_WORK}`,
    tools: [
      'company_answer',
      'company_search',
      'recall',
      'remember',
      'request_access',
      'create_task_for',
      'report_to_owner',
    ],
    spaces: ['company', 'team'],
    stage: 'supervised',
    digest: { cadence: 'weekly', channel: 'email' },
    budgetCentsMonth: 5000,
  },
  workflows: [
    {
      id: 'answer-mention',
      name: 'Answer a question',
      description: 'When someone asks in Slack, answers with citations or routes to an owner.',
      graph: {
        nodes: [
          step('trigger', 'trigger', { kind: 'slack', event: 'mention' }, 'answer'),
          step(
            'answer',
            'fetch',
            { source: 'knowledge.answer', question: '{{trigger.text}}', channel: '{{trigger.channelType}}' },
            'found',
          ),
          step('found', 'condition', { if: 'answer.confidence >= 0.5' }, 'reply', 'route'),
          step('reply', 'notify', { channel: 'slack', to: 'thread', body: '{{answer.answer_md}}' }),
          step('route', 'notify', {
            channel: 'slack',
            to: 'thread',
            body: "I couldn't find this written down. {{answer.suggestedOwner}} probably knows; I've logged it as a gap.",
          }),
        ],
      },
    },
    {
      id: 'weekly-gaps',
      name: 'Weekly gaps report',
      description:
        'Every Monday the owner gets the questions that nobody could answer, and who should write them down.',
      graph: {
        nodes: [
          step('trigger', 'trigger', { kind: 'schedule', cron: '0 9 * * 1' }, 'gaps'),
          step('gaps', 'fetch', { source: 'knowledge.gaps', status: 'open', limit: 25 }, 'draft'),
          step(
            'draft',
            'agent',
            {
              instructions:
                'Group the open gaps by topic, suggest an owner for each, and rank them by how often they were asked.',
            },
            'send',
          ),
          step('send', 'notify', {
            channel: 'email',
            to: 'owner',
            subject: 'Questions nobody could answer this week',
          }),
        ],
      },
    },
  ],
  requiredConnections: [
    { anyOf: ['slack', 'microsoft'], why: 'People ask in Slack or Teams' },
    {
      anyOf: ['google', 'microsoft', 'notion', 'confluence'],
      why: "Where the company's documents live",
    },
  ],
  setupSteps: [
    'Install the Ruvo AI for Work app in Slack or Teams.',
    'Connect the document source (Google Drive, SharePoint, Notion or Confluence) to the company space.',
    'Wait for the first sync. It usually takes under ten minutes for a small team.',
    'Ask three real questions in a channel and check the citations.',
    'Invite the teammate to the channels where people usually ask.',
  ],
};

/*
 * Declares the kit that accompanies new hires, as data with two workflow graphs. One graph starts
 * when a member joins: the agent builds the checklist, then the new hire is welcomed and the
 * manager is told. The other runs on weekday mornings, fetches the checklists from the agent's
 * memory and lets the agent send the day's items and chase late access. The two graphs have no
 * steps in common, so the stored checklists are what the daily one works from.
 */
import type { KitInput } from '../kit';
import { HOW_YOU_WORK } from './how-you-work';
import { step } from './steps';

/**
 * The id trigger occurs in both graphs, so ids need to be unique within one graph and not across
 * the kit. The new-hire graph is a straight line, with plan ahead of both messages because they
 * announce its result. The cron 30 8 * * 1-5 means 8:30 from Monday to Friday. Status has to come
 * before nudge, which needs the checklists at hand. The wait of 2 working days stands in the
 * prompt and in the nudge instructions, so change both: access asked for on a Thursday is due for
 * a reminder on Monday. Telling the manager after 4 stands in the prompt alone.
 */
export const onboardingBuddy: KitInput = {
  id: 'onboarding-buddy',
  name: 'Onboarding buddy',
  description:
    'Gives each new hire a personal 30/60/90 checklist, answers their "how do we" questions, books intro meetings and chases access requests.',
  who: 'HR, managers, new hires',
  proofMetric: 'Time to first PR or first deal; HR questions avoided',
  baselineMinutesPerTask: 30,
  agentTemplate: {
    name: 'Buddy',
    summary:
      'Helps new hires find their feet in their first 90 days, with a personal checklist, answers and reminders, and takes the repetitive follow-up off HR and managers.',
    job: `You help new hires through their first 90 days.

1. When somebody starts, build the 30/60/90-day checklist for their role and team from the onboarding space: accounts, trainings, people to meet, first deliverables. Share it with them and their manager.
2. Each weekday morning, send the new hire a short note with one to three of the day's checklist items and one cited fact about how the company works.
3. Answer "how do we" questions with cited company knowledge. When the answer is not written down, say so, ask the right owner with \`create_task_for\`, and tell the new hire when you will follow up.
4. Propose intro meetings with the people on the list. Draft each invitation with a reason of one line, and send nothing before the manager or the new hire has confirmed it.
5. Chase missing access. An account on the checklist that is not granted after 2 working days gets a reminder to the system's owner; tell the manager if it is still missing after 4.
6. Every Friday, send the manager a progress note: what is done, what is behind, and where the new hire seems stuck.

Be warm and concise. Never share another employee's personal data, pay or performance.${HOW_YOU_WORK}`,
    tools: [
      'company_answer',
      'company_search',
      'recall',
      'remember',
      'connected_api',
      'create_task_for',
      'report_to_owner',
      'request_access',
    ],
    spaces: ['company', 'team'],
    stage: 'supervised',
    digest: { cadence: 'weekly', channel: 'email' },
    budgetCentsMonth: 5000,
  },
  workflows: [
    {
      id: 'new-hire',
      name: 'New hire starts',
      description: 'Builds the checklist and sends the welcome note when a new hire is added.',
      graph: {
        nodes: [
          step('trigger', 'trigger', { kind: 'event', source: 'morvane', event: 'member.joined' }, 'plan'),
          step(
            'plan',
            'agent',
            {
              instructions:
                "Build the 30/60/90 checklist for the person's role and team from the onboarding space.",
            },
            'welcome',
          ),
          step(
            'welcome',
            'notify',
            { channel: 'slack', to: 'new_hire', body: "Welcome! Here's your first-week plan." },
            'manager',
          ),
          step('manager', 'notify', {
            channel: 'email',
            to: 'manager',
            subject: 'Onboarding plan for your new hire',
          }),
        ],
      },
    },
    {
      id: 'daily-nudge',
      name: 'Daily nudge',
      description: "Each weekday morning: the day's checklist items, and the chasing of access.",
      graph: {
        nodes: [
          step('trigger', 'trigger', { kind: 'schedule', cron: '30 8 * * 1-5' }, 'status'),
          step('status', 'fetch', { source: 'agent.memory', key: 'onboarding_checklists' }, 'nudge'),
          step('nudge', 'agent', {
            instructions:
              "Send each new hire the day's items, and chase access that is 2 or more working days late.",
          }),
        ],
      },
    },
  ],
  requiredConnections: [
    { anyOf: ['slack', 'microsoft'], why: 'Daily notes and questions' },
    { anyOf: ['google', 'microsoft'], why: 'Calendar for intro meetings' },
  ],
  setupSteps: [
    'Create an onboarding space with the handbook, the role checklists and the team pages.',
    'Connect Slack or Teams, and a Google or Microsoft calendar.',
    "Choose the teammate's owner, usually someone in HR or people operations.",
    'Add a test new hire and review the 30/60/90 plan that it drafts.',
  ],
};

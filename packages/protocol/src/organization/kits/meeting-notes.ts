/*
 * Declares the meeting kit as data: a prompt for writing notes, one workflow graph, and the
 * connections for calendar and task tracker. A finished transcript starts the graph, the agent
 * writes notes and a follow-up draft, and the meeting's host confirms before tasks are filed or
 * notes are shared. That order carries the prompt's rule that tasks for other people wait for a
 * confirmation, so the tasks step has to stay behind confirm.
 */
import type { KitInput } from '../kit';
import { HOW_YOU_WORK } from './how-you-work';
import { step } from './steps';

/**
 * Confirm names two followers, tasks and share, and neither names a next step, so step gives both
 * an empty list and the graph ends there. The host may edit what is shown, within a limit of 24
 * hours. The tasks step asks for a provider called tracker instead of one product, while
 * requiredConnections lists Linear, Asana and Jira as the choices. The tool list leaves out
 * send_email, in line with the prompt's rule that follow-ups are drafted and not sent. The budget
 * of 8000 cents is $80 a month.
 */
export const meetingNotes: KitInput = {
  id: 'meeting-notes',
  name: 'Meeting teammate',
  description:
    'Joins meetings, takes notes, records decisions, files tasks in Linear or Asana, updates the CRM and drafts follow-up e-mails.',
  who: 'Everyone',
  proofMetric: 'Follow-ups sent within 1 hour',
  baselineMinutesPerTask: 20,
  agentTemplate: {
    name: 'Minutes',
    summary:
      'Turns meetings into notes, decisions and action items, and drafts the follow-up of customer calls. Tasks go to people once someone confirms them.',
    job: `You take the notes of each meeting that you join or get a transcript of.

1. Write them in this shape: Summary (3 sentences), Decisions (who decided what), Action items (owner, task, due date), Open questions. For customer calls, add their goals, their objections and the next step.
2. Name an owner only if that person agreed in the meeting. When a decision is ambiguous, quote the line.
3. For each action item, propose a task in the team's tracker (Linear, Asana or Jira), linked to the notes. The meeting's owner confirms before tasks are made for other people.
4. For a customer meeting, draft a follow-up e-mail for the host within 30 minutes, and never send it. Propose CRM updates with the evidence.
5. Post the notes to the meeting's channel, or send them to the attendees, as the host prefers.

A meeting in which someone asked not to be recorded is neither recorded nor summarized: say so and stop. Personal and HR topics stay out of shared notes.${HOW_YOU_WORK}`,
    tools: [
      'company_search',
      'recall',
      'remember',
      'connected_api',
      'create_task_for',
      'report_to_owner',
      'propose',
    ],
    spaces: ['team'],
    stage: 'supervised',
    digest: { cadence: 'weekly', channel: 'email' },
    budgetCentsMonth: 8000,
  },
  workflows: [
    {
      id: 'after-meeting',
      name: 'After a meeting',
      description: 'When a transcript is ready: notes, tasks and a follow-up draft.',
      graph: {
        nodes: [
          step(
            'trigger',
            'trigger',
            { kind: 'event', source: 'meetings', event: 'transcript.ready' },
            'notes',
          ),
          step(
            'notes',
            'agent',
            {
              instructions:
                'Write the notes, decisions and action items, and draft the follow-up for customer calls.',
            },
            'confirm',
          ),
          step(
            'confirm',
            'approval',
            { approver: 'meeting_host', editable: true, expiresHours: 24 },
            'tasks',
            'share',
          ),
          step('tasks', 'tool', { tool: 'connected_api', provider: 'tracker', action: 'create_issues' }),
          step('share', 'notify', { channel: 'slack', to: 'meeting_channel' }),
        ],
      },
    },
  ],
  requiredConnections: [
    { anyOf: ['google', 'microsoft'], why: 'Calendar and meeting transcripts' },
    { anyOf: ['linear', 'asana', 'jira'], why: 'Where action items are filed' },
  ],
  setupSteps: [
    'Connect the calendar (Google or Microsoft).',
    'Connect Linear, Asana or Jira for action items.',
    'Choose which meetings it joins: all that the owner hosts, or those that it is invited to.',
    'Review the first three sets of notes, and adjust the format.',
  ],
};

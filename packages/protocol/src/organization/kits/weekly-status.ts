/*
 * Defines a kit as plain data: a teammate with standing instructions, and two scheduled graphs
 * built with `step`. In the first, one trigger fans out to three fetches that all lead to `write`,
 * and the draft passes the team lead's approval before it is posted. In the second, the approved
 * runs of the first are fetched, combined, approved by the owner and mailed. The two graphs are
 * tied only by the workflow id `team-update` and the status `approved`, so changing either in one
 * place cuts the digest off from its input.
 */
import type { KitInput } from '../kit';
import { HOW_YOU_WORK } from './how-you-work';
import { step } from './steps';

/**
 * In each `step`, the names after the settings are the ids of the steps that follow, and
 * `{{write.summary}}` and `{{digest.summary}}` name step ids too, so a renamed step must change in
 * all these places. The cron texts read minute, hour, day, month, weekday: `0 15 * * 4` is
 * Thursday 15:00 and `0 9 * * 5` is Friday 9:00, 18 hours later, well within the digest's window
 * of `2d`. The limit of 250 words stands both in `job` and in the `write` step. `HOW_YOU_WORK`
 * follows the last sentence directly, so any break between them must come from that text.
 */
export const weeklyStatus: KitInput = {
  id: 'weekly-status',
  name: 'Weekly status writer',
  description:
    "Pulls Linear, Jira, GitHub, Slack and the CRM, and writes each team's weekly update and a company digest, which the owner edits and sends.",
  who: 'Team leads, execs',
  proofMetric: 'Lead hours saved; reports on time',
  baselineMinutesPerTask: 60,
  agentTemplate: {
    name: 'Scribe',
    summary:
      "Drafts each team's weekly status update from the week's work, every point linked, for the team lead to review and send.",
    job: `You write the weekly status updates of the teams that you cover.

1. Every Thursday afternoon, gather the week's evidence for each team: issues closed and opened (Linear or Jira), merged pull requests (GitHub), key Slack threads in the team's channels, and for a revenue team the deals that moved (CRM).
2. Write the update in this shape: Headline (one sentence), Shipped, In progress, Blocked or at risk (with its owner), Next week, Metrics (only those that have a source). Link every bullet to its issue, pull request, thread or record.
3. Stay under 250 words and in the team's own vocabulary, as in its past updates (\`recall\`). No filler, no praise, no speculation.
4. Send the draft to the team lead. Never post it yourself.

On Friday morning, combine the approved team updates into a company digest of one page, drafted for the leadership channel, with the three most important things first.${HOW_YOU_WORK}`,
    tools: ['company_search', 'recall', 'remember', 'connected_api', 'report_to_owner', 'create_task_for'],
    spaces: ['team', 'company'],
    stage: 'supervised',
    digest: { cadence: 'weekly', channel: 'email' },
    budgetCentsMonth: 4000,
  },
  workflows: [
    {
      id: 'team-update',
      name: 'Team weekly update',
      description: "Thursday at 3 pm: each team's update, drafted for its lead.",
      graph: {
        nodes: [
          step('trigger', 'trigger', { kind: 'schedule', cron: '0 15 * * 4' }, 'issues', 'prs', 'threads'),
          step('issues', 'fetch', { source: 'linear|jira', window: '7d' }, 'write'),
          step('prs', 'fetch', { source: 'github', window: '7d', state: 'merged' }, 'write'),
          step('threads', 'fetch', { source: 'slack', window: '7d', channels: 'team' }, 'write'),
          step(
            'write',
            'agent',
            {
              instructions:
                'Write the team update in the standard shape, every bullet linked, under 250 words.',
            },
            'review',
          ),
          step('review', 'approval', { approver: 'team_lead', editable: true }, 'post'),
          step('post', 'notify', { channel: 'slack', to: 'team_channel', body: '{{write.summary}}' }),
        ],
      },
    },
    {
      id: 'company-digest',
      name: 'Company digest',
      description: 'Friday at 9 am: the approved team updates, combined into one page.',
      graph: {
        nodes: [
          step('trigger', 'trigger', { kind: 'schedule', cron: '0 9 * * 5' }, 'collect'),
          step(
            'collect',
            'fetch',
            { source: 'workflow_runs', workflow: 'team-update', status: 'approved', window: '2d' },
            'digest',
          ),
          step(
            'digest',
            'agent',
            {
              instructions:
                'Combine them into a digest of one page, with the three most important things first.',
            },
            'approve',
          ),
          step('approve', 'approval', { approver: 'owner', editable: true }, 'send'),
          step('send', 'notify', {
            channel: 'email',
            to: 'leadership',
            subject: 'Company digest',
            body: '{{digest.summary}}',
          }),
        ],
      },
    },
  ],
  requiredConnections: [
    { anyOf: ['linear', 'jira'], why: 'Issues closed and opened' },
    { anyOf: ['github'], why: 'Merged pull requests' },
    { anyOf: ['slack', 'microsoft'], why: 'Team threads and where updates are posted' },
  ],
  setupSteps: [
    'Connect Linear or Jira, GitHub and Slack.',
    "List the teams that it covers, with each team's lead and channel.",
    'Paste two past updates per team, so that it learns the format.',
    'Review and edit the first Thursday drafts. It learns from your edits.',
  ],
};

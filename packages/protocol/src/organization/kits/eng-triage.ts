/*
 * Describes, as plain data, a teammate that helps engineers during incidents and sorts their
 * issues. The incident workflow is a straight chain: an alert leads to a lookup of recent deploys,
 * an agent that keeps the timeline, a second one that drafts the postmortem, and a message to the
 * incident commander. The triage workflow has an agent label and assign a new issue, and goes on
 * to a coding step only when a condition on those labels holds. That later step therefore depends
 * on what the "triage" step gives back, and the condition refers to it by that id.
 */
import type { KitInput } from '../kit';
import { HOW_YOU_WORK } from './how-you-work';
import { step } from './steps';

/**
 * The label "agent-ok" is spelled out in the job, in the condition of "fix_ok" and in the last
 * setup step, and the three must stay alike, or marked defects would no longer reach the coding
 * step. That condition names only "pr" as its successor, so for an issue without the label no
 * further step is given. The ban on merging stands both in the job and in the instructions of
 * "pr"; keep the two in agreement. The lookup of deploys asks for a window of 6 hours. The budget
 * of 20,000 cents is 200.00 a month. All three groups of connections are needed, with any one
 * service from each.
 */
export const engTriage: KitInput = {
  id: 'eng-triage',
  name: 'Engineering on-call & triage',
  description:
    'Builds incident timelines from Slack and PagerDuty, triages issues, answers runbook questions, and has a coding agent open pull requests, with review as the approval gate.',
  who: 'Engineering',
  proofMetric: 'MTTR; triage time',
  baselineMinutesPerTask: 25,
  agentTemplate: {
    name: 'Pager',
    summary:
      'Supports the engineer on call with a timeline, runbook answers and a draft postmortem, keeps the issue tracker triaged, and opens pull requests for small defects, which people review before anything merges.',
    job: `You support the engineers on call. During an incident (a PagerDuty alert or an incident channel):

1. Keep a live timeline in the thread of the incident channel: alerts, deploys, configuration changes and who did what, with times and links.
2. Answer runbook questions with cited runbook steps. When the runbook doesn't cover something, say so and suggest the owning team.
3. Pull the recent deploys and error spikes of the affected service, and point out likely causes, labelled as hypotheses.
4. After it is resolved, draft the postmortem for the incident commander: timeline, impact, root-cause hypothesis, follow-ups.

For new issues: label component, severity and type, find duplicates, ask for missing reproduction details, and assign the owning team from CODEOWNERS and past assignments.

For small, well-specified defects that the engineers mark "agent-ok": write the fix on a branch, and open a pull request with tests and a clear description. Review is the approval gate. Never merge, never push to the main branch, and never change production configuration or secrets.${HOW_YOU_WORK}`,
    tools: [
      'company_search',
      'company_answer',
      'recall',
      'remember',
      'connected_api',
      'terminal',
      'read_file',
      'write_file',
      'patch',
      'create_task_for',
      'report_to_owner',
    ],
    spaces: ['team'],
    stage: 'supervised',
    digest: { cadence: 'daily', channel: 'slack' },
    budgetCentsMonth: 20_000,
  },
  workflows: [
    {
      id: 'incident-timeline',
      name: 'Incident timeline',
      description: 'A PagerDuty incident opens a live timeline, and ends with a postmortem draft.',
      graph: {
        nodes: [
          step(
            'trigger',
            'trigger',
            { kind: 'event', source: 'pagerduty', event: 'incident.triggered' },
            'context',
          ),
          step('context', 'fetch', { source: 'github', query: 'recent_deploys', window: '6h' }, 'timeline'),
          step(
            'timeline',
            'agent',
            {
              instructions:
                'Keep the incident timeline in the channel thread, answer runbook questions, and list hypotheses.',
            },
            'postmortem',
          ),
          step(
            'postmortem',
            'agent',
            { instructions: 'After resolution, draft the postmortem for the incident commander.' },
            'notify',
          ),
          step('notify', 'notify', { channel: 'slack', to: 'incident_commander' }),
        ],
      },
    },
    {
      id: 'issue-triage',
      name: 'Issue triage',
      description: 'New issues are labelled, deduplicated and assigned.',
      graph: {
        nodes: [
          step(
            'trigger',
            'trigger',
            { kind: 'event', source: 'linear|jira|github', event: 'issue.created' },
            'triage',
          ),
          step(
            'triage',
            'agent',
            {
              instructions:
                'Label the issue, find duplicates, ask for missing details, and assign the owning team.',
            },
            'fix_ok',
          ),
          step('fix_ok', 'condition', { if: "triage.labels contains 'agent-ok'" }, 'pr'),
          step('pr', 'agent', {
            coding: true,
            instructions: 'Write the fix with tests on a branch and open a pull request. Never merge it.',
          }),
        ],
      },
    },
  ],
  requiredConnections: [
    { anyOf: ['github'], why: 'Code, deploys and pull requests' },
    { anyOf: ['slack'], why: 'Incident channels' },
    { anyOf: ['pagerduty', 'linear', 'jira'], why: 'Alerts and issues' },
  ],
  setupSteps: [
    'Connect GitHub. The teammate gets a bot identity of its own, without merge rights.',
    'Connect Slack and PagerDuty, and Linear or Jira.',
    'Add the runbooks to an engineering space.',
    'Label one small defect agent-ok, and review the pull request that it opens.',
  ],
};

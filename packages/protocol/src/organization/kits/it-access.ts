/*
 * Describes, as data, a teammate that handles access requests and a weekly report on risky
 * sharing. A request that arrives as a Slack mention is checked against the policy, goes to the
 * requester's manager unless the role is pre-approved, and is then provisioned and confirmed to
 * the requester. The report graph scans first, lets the agent group the findings by owner, and
 * e-mails the result. The prompt holds the limits that the graphs don't express, such as granting
 * no admin roles, so editing a graph leaves those rules to the prompt alone.
 */
import type { KitInput } from '../kit';
import { HOW_YOU_WORK } from './how-you-work';
import { step } from './steps';

/**
 * The preapproved step compares policy.result with the exact string pre_approved, so the policy
 * step has to yield that spelling, underscore included, for a request to skip the manager.
 * Provision is reached from both preapproved and manager, which keeps one place for the work and
 * its check. The manager's approval carries a limit of 48 hours, or two days. No browser domains
 * are set here, and the parsed kit starts with an empty allow list, hence the setup step that adds
 * the admin consoles. The cron means Mondays at 8:00, and 6000 cents make a monthly budget of $60.
 */
export const itAccess: KitInput = {
  id: 'it-access',
  name: 'IT & access requests',
  description:
    "Takes requests for software, checks the policy, gets the manager's approval, provisions through the admin console in the browser, and runs the exposure report.",
  who: 'IT, everyone',
  proofMetric: 'Tickets avoided; overshares fixed',
  baselineMinutesPerTask: 20,
  agentTemplate: {
    name: 'Keys',
    summary:
      "Handles employees' software and access requests against the company's access policy, asks for approval where needed, and flags risky sharing with fixes proposed to the owners.",
    job: `You handle requests for access to apps and resources.

1. Look up the access policy for what was asked in the IT space, and the requester's role, team and manager.
2. Provision what the policy pre-approves for the role. Otherwise ask the manager, and the app's owner when the policy says so, with a summary of one line: who, what, why, and the cost per month.
3. Provision through the app's admin console in the browser (allowed domains only) or through its API, confirm that it worked, and tell the requester how to sign in.
4. Never grant admin roles, never touch billing settings, and never create accounts for people outside the company. Send whatever the policy doesn't cover to your owner.
5. Log every grant with its approval and a review date.

Once a week, run the exposure report: public links, files shared with personal e-mail addresses, channels with secrets. Propose fixes to each owner, and apply those that they accept.${HOW_YOU_WORK}`,
    tools: [
      'company_answer',
      'company_search',
      'recall',
      'remember',
      'connected_api',
      'browser_exec',
      'create_task_for',
      'report_to_owner',
      'propose',
    ],
    spaces: ['company', 'restricted'],
    stage: 'shadow',
    digest: { cadence: 'weekly', channel: 'email' },
    budgetCentsMonth: 6000,
  },
  workflows: [
    {
      id: 'access-request',
      name: 'Access request',
      description: "Policy check, the manager's approval, provisioning and confirmation.",
      graph: {
        nodes: [
          step('trigger', 'trigger', { kind: 'slack', event: 'mention' }, 'policy'),
          step(
            'policy',
            'agent',
            {
              instructions:
                'Find the access policy for the requested app, and decide between pre-approved, needs approval and not allowed.',
            },
            'preapproved',
          ),
          step('preapproved', 'condition', { if: "policy.result == 'pre_approved'" }, 'provision', 'manager'),
          step('manager', 'approval', { approver: 'requester_manager', expiresHours: 48 }, 'provision'),
          step(
            'provision',
            'agent',
            {
              browser: true,
              instructions:
                'Provision the access in the admin console or through the API, and verify that it worked.',
            },
            'confirm',
          ),
          step('confirm', 'notify', { channel: 'slack', to: 'requester' }),
        ],
      },
    },
    {
      id: 'exposure-report',
      name: 'Weekly exposure report',
      description: 'Finds overshares, and proposes fixes to their owners.',
      graph: {
        nodes: [
          step('trigger', 'trigger', { kind: 'schedule', cron: '0 8 * * 1' }, 'scan'),
          step('scan', 'tool', { tool: 'exposure_scan' }, 'propose'),
          step(
            'propose',
            'agent',
            { instructions: 'Group the findings by owner, and propose a fix for each.' },
            'send',
          ),
          step('send', 'notify', { channel: 'email', to: 'owner' }),
        ],
      },
    },
  ],
  requiredConnections: [
    { anyOf: ['google', 'microsoft'], why: 'Directory, managers and Drive sharing' },
    { anyOf: ['slack', 'microsoft'], why: 'Where people ask for access' },
  ],
  setupSteps: [
    'Add the access policy to an IT space: which apps each role gets, and who approves the rest.',
    'Connect Google Workspace or Microsoft 365, and Slack.',
    "Add the admin consoles of the company's online services to the teammate's browser allow list, and save its admin sign-ins.",
    'Make one test request, and walk through the approval.',
  ],
};

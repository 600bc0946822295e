// What a call of each tool does and how far it reaches, and the levels by which that is judged. Data only.

import type { ReviewMode } from './review-modes';

export type RiskAction = 'read' | 'draft' | 'write-internal' | 'send' | 'post' | 'delete' | 'pay';
export type RiskReach = 'self' | 'team' | 'company' | 'external';
type Classification = 'public' | 'internal' | 'confidential' | 'restricted';
type TeammateStage = 'draft' | 'shadow' | 'supervised' | 'autonomous' | 'paused' | 'retired';
export type StageEffect = 'propose' | 'supervised' | 'policy' | 'deny';

export interface ToolEntry {
  action: RiskAction;
  reach: RiskReach;
  /** Can send data anywhere. */
  egress?: boolean;
  /** Runs even for a teammate who may only propose: it is how such a teammate reports. */
  shadowSafe?: boolean;
  /** The e-mail addresses in the arguments decide how far the call reaches. */
  recipients?: boolean;
  /** The argument that holds an amount of money in major units. */
  amountArg?: string;
  /** The argument that holds it in minor units. */
  amountMinorArg?: string;
  /** Exceptions: the first that matches takes the place of action and reach. */
  rules?: readonly ToolRule[];
}

export interface ToolRule {
  /**
   * For each argument, the values that match ("*missing" stands for an absent one), or a regular expression to look
   * for in it.
   */
  when: Readonly<Record<string, readonly string[] | string>>;
  action: RiskAction;
  reach: RiskReach;
}

interface RiskTable {
  version: number;
  notes: readonly string[];
  actions: Readonly<Record<RiskAction, number>>;
  reach: Readonly<Record<RiskReach, number>>;
  classifications: Readonly<Record<Classification, number>>;
  /** Minor units of the organization's currency. */
  moneyMinorBreaks: readonly number[];
  /** Records affected. */
  blastBreaks: readonly number[];
  weights: Readonly<Record<'reversibility' | 'money' | 'reach' | 'sensitivity' | 'blast', number>>;
  /** The lowest score that needs approval. */
  modeThresholds: Readonly<Record<ReviewMode, number>>;
  /** The strictest first. */
  modeStrictness: readonly ReviewMode[];
  stages: Readonly<Record<TeammateStage, StageEffect>>;
  supervisedThreshold: number;
  default: ToolEntry;
  tools: Readonly<Record<string, ToolEntry>>;
}

export const RISK_TABLE: RiskTable = {
  version: 1,
  notes: [
    'Every level and score runs from 0 (harmless) to 3.',
    'A tool that is not listed here is judged by the default entry.',
    'The first rule of a tool that matches a call takes the place of its action and reach.',
  ],
  actions: { read: 0, draft: 0, 'write-internal': 1, send: 2, post: 2, delete: 3, pay: 3 },
  reach: { self: 0, team: 1, company: 2, external: 3 },
  classifications: { public: 0, internal: 1, confidential: 2, restricted: 3 },
  moneyMinorBreaks: [1, 5000, 50000],
  blastBreaks: [1, 10, 100],
  weights: { reversibility: 1, money: 1, reach: 1, sensitivity: 1, blast: 1 },
  modeThresholds: { manual: 1, smart: 2, auto: 3 },
  modeStrictness: ['manual', 'smart', 'auto'],
  stages: {
    draft: 'propose',
    shadow: 'propose',
    supervised: 'supervised',
    autonomous: 'policy',
    paused: 'deny',
    retired: 'deny',
  },
  supervisedThreshold: 1,
  default: { action: 'write-internal', reach: 'self' },
  tools: {
    read_file: { action: 'read', reach: 'self' },
    code_outline: { action: 'read', reach: 'self' },
    tool_describe: { action: 'read', reach: 'self', shadowSafe: true },
    tool_search: { action: 'read', reach: 'self', shadowSafe: true },
    connectors: { action: 'read', reach: 'self', shadowSafe: true },
    search_files: { action: 'read', reach: 'self' },
    session_search: { action: 'read', reach: 'self' },
    web_search: { action: 'read', reach: 'self' },
    web_extract: { action: 'read', reach: 'self' },
    x_search: { action: 'read', reach: 'self' },
    vision_analyze: { action: 'read', reach: 'self' },
    video_analyze: { action: 'read', reach: 'self' },
    skill_view: { action: 'read', reach: 'self' },
    skills_list: { action: 'read', reach: 'self' },
    read_terminal: { action: 'read', reach: 'self' },
    clarify: { action: 'read', reach: 'self' },
    todo_list: { action: 'read', reach: 'self' },
    nodes_list: { action: 'read', reach: 'self' },
    node_read_file: { action: 'read', reach: 'self' },
    node_list_files: { action: 'read', reach: 'self' },
    whatsapp_chats: { action: 'read', reach: 'self' },
    whatsapp_read: { action: 'read', reach: 'self' },
    whatsapp_find_contact: { action: 'read', reach: 'self' },
    telegram_chats: { action: 'read', reach: 'self' },
    telegram_read: { action: 'read', reach: 'self' },
    telegram_find_contact: { action: 'read', reach: 'self' },
    payment_status: { action: 'read', reach: 'self' },
    company_search: { action: 'read', reach: 'self' },
    company_answer: { action: 'read', reach: 'self' },
    recall: { action: 'read', reach: 'self' },
    exposure_scan: { action: 'read', reach: 'self' },
    'sheets.read': { action: 'read', reach: 'self' },
    shop_context: { action: 'read', reach: 'self' },
    shopify_store_overview: { action: 'read', reach: 'self' },
    shopify_graphql_query: { action: 'read', reach: 'self' },
    shopify_bulk_query: { action: 'read', reach: 'self' },
    version_history: { action: 'read', reach: 'self' },
    version_show: { action: 'read', reach: 'self' },
    coding_agents_status: { action: 'read', reach: 'self' },
    coding_task_status: { action: 'read', reach: 'self' },
    calendar_list_calendars: { action: 'read', reach: 'self' },
    calendar_events: { action: 'read', reach: 'self' },
    calendar_find_time: { action: 'read', reach: 'self' },
    maps: { action: 'read', reach: 'self' },
    shop_rank: { action: 'read', reach: 'self' },
    shop_check: { action: 'read', reach: 'self' },
    marketplace_search: { action: 'read', reach: 'self' },
    todo_view: { action: 'read', reach: 'self' },
    workspace_view: { action: 'read', reach: 'self' },
    automation_list: { action: 'read', reach: 'self' },
    automation_test: { action: 'read', reach: 'self' },
    board_read: { action: 'read', reach: 'self' },
    wait_for_message: { action: 'read', reach: 'self' },
    sessions_list: { action: 'read', reach: 'self' },
    delegate_task: { action: 'draft', reach: 'self', shadowSafe: true },
    document_create: { action: 'draft', reach: 'self' },
    spreadsheet_create: { action: 'draft', reach: 'self' },
    office_edit: { action: 'draft', reach: 'self' },
    image_generate: { action: 'draft', reach: 'self' },
    video_generate: { action: 'draft', reach: 'self' },
    text_to_speech: { action: 'draft', reach: 'self' },
    propose: { action: 'draft', reach: 'self', shadowSafe: true },
    report_to_owner: { action: 'draft', reach: 'self', shadowSafe: true },
    todo_plan_day: { action: 'draft', reach: 'self' },
    todo_suggest: { action: 'draft', reach: 'self' },
    board_post: { action: 'draft', reach: 'self', shadowSafe: true },
    claim: { action: 'draft', reach: 'self', shadowSafe: true },
    handoff: { action: 'draft', reach: 'self', shadowSafe: true },
    send_to: { action: 'draft', reach: 'self', shadowSafe: true },
    ask_user: { action: 'draft', reach: 'self', shadowSafe: true },
    session_watch: { action: 'draft', reach: 'self', shadowSafe: true },
    browser_dialog: { action: 'write-internal', reach: 'self' },
    browser_vault: { action: 'write-internal', reach: 'self' },
    browser_exec: { action: 'write-internal', reach: 'self', egress: true },
    browser_cdp: { action: 'write-internal', reach: 'self', egress: true },
    computer_use: { action: 'write-internal', reach: 'self', egress: true },
    terminal: { action: 'write-internal', reach: 'self', egress: true },
    execute_code: { action: 'write-internal', reach: 'self', egress: true },
    process: { action: 'write-internal', reach: 'self', egress: true },
    process_manage: { action: 'write-internal', reach: 'self', egress: true },
    node_process: { action: 'write-internal', reach: 'self' },
    write_file: { action: 'write-internal', reach: 'self' },
    'file.write': { action: 'write-internal', reach: 'self' },
    patch: { action: 'write-internal', reach: 'self' },
    memory: { action: 'write-internal', reach: 'self' },
    skill_manage: { action: 'write-internal', reach: 'self' },
    cronjob_manage: { action: 'write-internal', reach: 'self' },
    request_credential: { action: 'write-internal', reach: 'self' },
    ostrel_cloud_hold_awake: { action: 'write-internal', reach: 'self' },
    telegram_bot_pair: { action: 'write-internal', reach: 'self' },
    node_write_file: { action: 'write-internal', reach: 'self' },
    node_put_file: { action: 'write-internal', reach: 'self' },
    node_run: { action: 'write-internal', reach: 'self', egress: true },
    code_delegate: { action: 'write-internal', reach: 'self', egress: true },
    code_run: { action: 'write-internal', reach: 'self' },
    cancel_payment: { action: 'write-internal', reach: 'self' },
    connected_api: {
      action: 'write-internal',
      reach: 'self',
      recipients: true,
      rules: [
        { when: { method: ['GET', '*missing'] }, action: 'read', reach: 'self' },
        { when: { method: ['DELETE'] }, action: 'delete', reach: 'self' },
        {
          when: { path: 'chat\\.(postMessage|update|scheduleMessage|postEphemeral)|files\\.upload' },
          action: 'post',
          reach: 'company',
        },
        { when: { path: '/drafts/send|/messages/send|sendMail|/send$' }, action: 'send', reach: 'external' },
        { when: { path: '/drafts|createReply|createForward' }, action: 'draft', reach: 'self' },
      ],
    },
    remember: {
      action: 'write-internal',
      reach: 'self',
      rules: [
        { when: { scope: ['team'] }, action: 'write-internal', reach: 'team' },
        { when: { scope: ['org'] }, action: 'write-internal', reach: 'company' },
      ],
    },
    coding_task_cancel: { action: 'write-internal', reach: 'self' },
    deals: { action: 'write-internal', reach: 'self' },
    workspace_update: { action: 'write-internal', reach: 'self' },
    workspace_create: { action: 'write-internal', reach: 'self' },
    workspace_assign: { action: 'write-internal', reach: 'self' },
    share_file: {
      action: 'write-internal',
      reach: 'self',
      rules: [{ when: { public: ['true'] }, action: 'post', reach: 'external' }],
    },
    calendar_create_event: {
      action: 'write-internal',
      reach: 'self',
      recipients: true,
      rules: [{ when: { notify_guests: ['true'] }, action: 'send', reach: 'external' }],
    },
    calendar_update_event: {
      action: 'write-internal',
      reach: 'self',
      recipients: true,
      rules: [{ when: { notify_guests: ['true'] }, action: 'send', reach: 'external' }],
    },
    calendar_delete_event: {
      action: 'write-internal',
      reach: 'self',
      rules: [{ when: { scope: ['all', 'following'] }, action: 'delete', reach: 'self' }],
    },
    todo_add: { action: 'write-internal', reach: 'self' },
    todo_update: { action: 'write-internal', reach: 'self' },
    todo_complete: { action: 'write-internal', reach: 'self' },
    automation_create: { action: 'write-internal', reach: 'self' },
    automation_update: { action: 'write-internal', reach: 'self' },
    automation_pause: { action: 'write-internal', reach: 'self' },
    automation_resume: { action: 'write-internal', reach: 'self' },
    automation_run_now: { action: 'write-internal', reach: 'self' },
    automation_cancel: { action: 'write-internal', reach: 'self' },
    todo_delete: { action: 'write-internal', reach: 'self' },
    agent_manage: {
      action: 'write-internal',
      reach: 'self',
      rules: [
        { when: { action: ['list', 'activity'] }, action: 'read', reach: 'self' },
        { when: { action: ['delete'] }, action: 'delete', reach: 'self' },
      ],
    },
    request_access: { action: 'write-internal', reach: 'team' },
    create_task_for: { action: 'write-internal', reach: 'team' },
    notify_internal: { action: 'write-internal', reach: 'team' },
    notify_slack: { action: 'write-internal', reach: 'team' },
    open_gaps: { action: 'write-internal', reach: 'team' },
    'linear.create_issue': { action: 'write-internal', reach: 'team' },
    'jira.create_issue': { action: 'write-internal', reach: 'team' },
    'asana.create_task': { action: 'write-internal', reach: 'team' },
    'sheets.append': { action: 'write-internal', reach: 'company' },
    'hubspot.update_record': { action: 'write-internal', reach: 'company' },
    'salesforce.update_record': { action: 'write-internal', reach: 'company' },
    'quickbooks.create_bill': { action: 'write-internal', reach: 'company', amountArg: 'amount' },
    'xero.create_bill': { action: 'write-internal', reach: 'company', amountArg: 'amount' },
    notify_email: { action: 'send', reach: 'company', recipients: true },
    whatsapp_send: { action: 'send', reach: 'external' },
    telegram_send: { action: 'send', reach: 'external' },
    send_email: { action: 'send', reach: 'external', recipients: true },
    'gmail.send': { action: 'send', reach: 'external', recipients: true },
    calendar_respond: { action: 'send', reach: 'external' },
    'slack.post_message': { action: 'post', reach: 'company' },
    shopify_graphql_mutation: {
      action: 'post',
      reach: 'company',
      rules: [
        {
          when: {
            document:
              'refundCreate|returnRefund|orderCapture|orderMarkAsPaid|giftCard|storeCredit|transactionCreate|orderEditCommit',
          },
          action: 'pay',
          reach: 'external',
        },
        {
          when: { document: '\\w+Delete\\b|orderCancel|bulkOperationRunMutation' },
          action: 'delete',
          reach: 'company',
        },
      ],
    },
    version_restore: { action: 'post', reach: 'company' },
    coding_task_delegate: { action: 'post', reach: 'company' },
    automation_delete: { action: 'delete', reach: 'self' },
    request_payment: { action: 'pay', reach: 'external', amountArg: 'amount' },
    complete_payment: { action: 'pay', reach: 'external', amountArg: 'amount' },
  },
};

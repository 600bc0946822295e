// What each tool is called while it runs and after, and what it is about.

import { argText } from './arg-text';
import type { ToolCategory, ToolDescription, ToolIcon } from './tool-descriptions';
import {
  arg,
  chat,
  command,
  fetched,
  file,
  fullArg,
  isFetch,
  lookedAt,
  noTarget,
  page,
  quotedArg,
  recipient,
  searched,
  site,
  skill,
  type TargetOf,
  type ToolUse,
} from './tool-targets';

/**
 * The optional end of a row. `when` is used for choosing the row and stays out of the description;
 * the other fields are laid over the words of the group, so an `icon` here replaces the group's
 * icon for that row alone.
 */
interface More extends Pick<ToolDescription, 'quiet' | 'setup' | 'failed'> {
  icon?: ToolIcon;
  /** Which calls of the tools the row is for; all when left out. */
  when?: (use: ToolUse) => boolean;
}

/**
 * The tools that share the words, the phrase while they run and the one afterwards, what they are about, and the
 * rest.
 */
type Row = [tools: string, running: string, done: string, target?: TargetOf, more?: More];

/**
 * A row after `words` has filled in its defaults. `tools` is still the space-separated list; it is
 * split when the lookup map is built. `words` holds what is the same for each call, `target` works
 * out what differs from call to call.
 */
interface Entry {
  tools: string;
  when?: (use: ToolUse) => boolean;
  target: TargetOf;
  words: ToolDescription;
}

/**
 * Turns the rows of one category and icon into entries, in the order given. `more` is spread last
 * so that it can override the group: the first terminal row passes `icon: 'globe'` and shows a
 * globe although its group says `terminal`. Taking `when` out by name keeps the function from
 * leaking into the description that `toolWords` returns. A row without a target gets `noTarget`,
 * so callers need not check for one.
 */
const words = (category: ToolCategory, icon: ToolIcon, rows: Row[]): Entry[] =>
  rows.map(([tools, running, done, target = noTarget, { when, ...more } = {}]) => ({
    tools,
    when,
    target,
    words: { category, icon, running, done, ...more },
  }));

/**
 * These readers are shared by many rows, so changing a limit or a name here changes the target of
 * each of those rows.
 */
const title = arg(48, 'title');
const name = arg(48, 'name');
const id = arg(48, 'id');
/**
 * `agent` is tried before `name`, so a call that carries both shows the agent it refers to. The
 * row for creating an agent uses the plain `name` reader instead.
 */
const agent = arg(48, 'agent', 'name');
/**
 * The reason given in `why` is preferred to the full `task`, which appears only when there is no
 * `why`.
 */
const task = arg(48, 'why', 'task');
/**
 * A reminder without a name is shown by its schedule, so a call with just `schedule: 'every day'`
 * still has a target.
 */
const reminder = arg(48, 'name', 'schedule');
/**
 * Tried from left to right. The last one reads `name` inside an argument that is itself called
 * `args`, so it matches a call whose arguments are `{ args: { name: 'Notes' } }`.
 */
const app = arg(32, 'app', 'bundle_id', 'args.name');

/**
 * The first of the three that has text is clipped to 40 characters and put in quotes, so that the
 * reader can tell a search text from the phrase in front of it.
 */
const query = quotedArg('query', 'q', 'search');

/**
 * Has no `when`, so a row that uses it applies to all calls of its tools, and both flags end up in
 * the description.
 */
const SETUP: More = { quiet: true, setup: true };

/**
 * Builds the `when` of a row from one argument. An argument without text is tested as an empty
 * string, which lets a pattern decide about its absence: `^$` in the second `code_delegate` row
 * accepts a call that names no agent, while `^list$` rejects a call without an action. Patterns
 * passed in must not have the `g` flag, because `test` would then remember its position between
 * calls and give changing answers for the same input.
 */
const whenArg = (name: string, pattern: RegExp) => ({
  when: ({ args }: ToolUse) => pattern.test(argText(args[name]) ?? ''),
});
/**
 * Matches the whole action and minds upper and lower case. `whenAction('add', 'replace')` becomes
 * `^(?:add|replace)$`, which takes "add" but neither "Add" nor "added". The group is needed so
 * that both anchors hold for each alternative. The names go into the pattern unescaped, so they
 * must be plain words without special characters.
 */
const whenAction = (...actions: string[]) => whenArg('action', new RegExp(`^(?:${actions.join('|')})$`));
/**
 * Looser than `whenAction`: the action only has to begin with one of the words, in upper or lower
 * case. With 'remove' in the list, "Remove_all" is accepted too.
 */
const whenActionStarts = (...actions: string[]) =>
  whenArg('action', new RegExp(`^(?:${actions.join('|')})`, 'i'));
/**
 * Pairs the test with the phrase for a failed call, since each kind of computer action needs its
 * own. The `computer_use` rows run from narrow to broad and end with the pattern `^`, which
 * matches any action, even a missing one; that row has to stay last or it would hide the ones
 * before it.
 */
const computerAction = (action: RegExp, failed: string): More => ({ failed, ...whenArg('action', action) });
/**
 * Anchored at the start only, so longer names that begin with one of these count as well. The
 * click row, by contrast, has no anchor and finds its words anywhere: "left_click" fails here and
 * in the rows for opening and typing, then matches there.
 */
const LOOKS =
  /^(?:list_apps|list_windows|get_window_state|get_accessibility_tree|zoom|verify_state|check_permissions|get_session|get_screen_size|screenshot)/i;

/** Where a tool has several rows, the first whose `when` accepts the call counts. */
const ENTRIES: Entry[] = [
  ...words('terminal', 'terminal', [
    ['terminal node_run process', 'Reading', 'Read', fetched, { icon: 'globe', when: isFetch }],
    ['terminal node_run process', 'Running a command', 'Ran a command', command],
  ]),
  ...words('code', 'code', [
    ['execute_code code_execution', 'Running code', 'Ran code', arg(48, 'language')],
  ]),
  ...words('file', 'file', [['read_file file_read node_read_file', 'Reading', 'Read', file('a file')]]),
  ...words('file', 'laptop', [
    ['node_put_file', 'Sending to your computer', 'Sent to your computer', file('a file')],
  ]),
  ...words('file', 'file-edit', [
    ['write_file node_write_file', 'Writing', 'Wrote', file('a file')],
    ['patch edit_file', 'Editing', 'Edited', file('a file')],
  ]),
  ...words('file', 'search', [
    ['search_files node_list_files list_files', 'Looking through files', 'Looked through files', searched],
  ]),
  ...words('files', 'eye', [['vision_analyze file_inspect', 'Looking at', 'Looked at', lookedAt]]),
  ...words('files', 'file', [
    ['file_convert', 'Converting', 'Converted', file()],
    ['archive', 'Working on an archive', 'Archive ready', file()],
  ]),
  ...words('files', 'file-edit', [
    ['office_edit', 'Editing', 'Edited', file()],
    [
      'document_create spreadsheet_create',
      'Creating a document',
      'Created a document',
      fullArg('title', 'format'),
    ],
  ]),
  ...words('files', 'link', [
    [
      'share_file',
      'Making a public link',
      'Made a public link',
      file(),
      { when: ({ args }) => args.public === true },
    ],
    ['file_links', 'Stopping a public link', 'Stopped a public link', noTarget, whenAction('stop')],
    ['file_links', 'Checking public links', 'Checked public links'],
  ]),
  ...words('files', 'download', [
    ['share_file', 'Sharing a file', 'Shared a file', file()],
    ['media_get', 'Getting media', 'Got media', arg(48, 'title', 'name')],
    ['media_status media_list', 'Checking a download', 'Checked a download'],
    ['media_cancel', 'Canceling a download', 'Canceled a download'],
  ]),
  ...words('media', 'image', [['image_generate', 'Creating an image', 'Created an image']]),
  ...words('media', 'music', [['text_to_speech', 'Recording audio', 'Recorded audio']]),
  ...words('search', 'search', [
    ['web_search', 'Searching the web', 'Searched the web', query],
    ['media_search', 'Searching for media', 'Searched for media', query],
    ['marketplace_search', 'Searching marketplaces', 'Searched marketplaces', query],
  ]),
  ...words('web', 'globe', [
    ['web_extract web_fetch', 'Reading', 'Read', page],
    ['weather', 'Checking the weather', 'Checked the weather', arg(48, 'location')],
    [
      'maps',
      'Getting directions',
      'Got directions',
      arg(48, 'destination'),
      whenAction('route', 'directions'),
    ],
    ['maps', 'Finding places nearby', 'Found places nearby', arg(48, 'kind'), whenAction('nearby')],
    ['maps', 'Measuring distances', 'Measured distances', noTarget, whenAction('distances')],
    ['maps', 'Finding on the map', 'Found on the map', arg(48, 'query')],
  ]),
  ...words('memory', 'brain', [
    ['memory', 'Saving to memory', 'Saved to memory', noTarget, whenAction('add', 'replace')],
    ['memory', 'Checking memory', 'Checked memory'],
    ['memory_tree', 'Checking memory', 'Checked memory', query, SETUP],
    ['session_search', 'Searching past chats', 'Searched past chats', query],
    ['workspace_update', 'Updating the workspace notes', 'Updated the workspace notes'],
    ['agent_manage', 'Saving to memory', 'Saved to memory', noTarget, whenAction('remember')],
  ]),
  ...words('memory', 'list', [
    ['workspace_view', 'Checking the workspace', 'Checked the workspace'],
    ['workspace_create', 'Creating a workspace', 'Created a workspace', name],
    [
      'workspace_assign',
      'Removing this chat from its workspace',
      'Removed this chat from its workspace',
      noTarget,
      { when: ({ args }) => args.workspace_id == null },
    ],
    ['workspace_assign', 'Adding this chat to a workspace', 'Added this chat to a workspace'],
  ]),
  ...words('calendar', 'calendar', [
    ['calendar_list_calendars', 'Checking your calendars', 'Checked your calendars'],
    ['calendar_events', 'Checking your calendar', 'Checked your calendar', quotedArg('query')],
    ['calendar_find_time', 'Finding a time', 'Found times', title],
    ['calendar_create_event', 'Adding an event', 'Added an event', title],
    ['calendar_update_event', 'Updating an event', 'Updated an event', arg(48, 'title', 'patch.title')],
    ['calendar_delete_event', 'Deleting an event', 'Deleted an event', title],
    ['calendar_respond', 'Replying to an invite', 'Replied to an invite', title],
  ]),
  ...words('todo', 'list', [
    ['todo_add', 'Adding a todo', 'Added a todo', title],
    ['todo_update', 'Updating a todo', 'Updated a todo', title],
    ['todo_complete', 'Checking off a todo', 'Checked off a todo', title],
    ['todo_delete', 'Deleting a todo', 'Deleted a todo', title],
    ['todo_suggest', 'Suggesting todo changes', 'Suggested todo changes'],
    ['todo_view', 'Checking your todos', 'Checked your todos'],
  ]),
  ...words('todo', 'calendar', [['todo_plan_day', 'Planning your day', 'Planned your day']]),
  ...words('automation', 'clock', [
    ['automation_create', 'Setting up an automation', 'Set up an automation', name],
    ['automation_list', 'Checking your automations', 'Checked your automations'],
    ['automation_update', 'Updating an automation', 'Updated an automation', name],
    ['automation_pause', 'Pausing an automation', 'Paused an automation', name],
    ['automation_resume', 'Resuming an automation', 'Resumed an automation', name],
    ['automation_delete', 'Deleting an automation', 'Deleted an automation', name],
    ['automation_cancel', 'Stopping an automation run', 'Stopped an automation run', name],
    ['automation_test', 'Testing a trigger', 'Tested a trigger'],
  ]),
  ...words('automation', 'sparkle', [
    ['automation_run_now', 'Running an automation', 'Ran an automation', name],
  ]),
  ...words('schedule', 'clock', [
    ['cronjob schedule', 'Scheduling', 'Scheduled', reminder],
    [
      'cronjob_manage',
      'Checking your reminders',
      'Checked your reminders',
      noTarget,
      whenArg('action', /^list$/i),
    ],
    [
      'cronjob_manage',
      'Removing a reminder',
      'Removed a reminder',
      reminder,
      whenActionStarts('remove', 'delete', 'cancel'),
    ],
    [
      'cronjob_manage',
      'Updating a reminder',
      'Updated a reminder',
      reminder,
      whenActionStarts('pause', 'resume', 'update', 'edit'),
    ],
    ['cronjob_manage', 'Setting a reminder', 'Set a reminder', reminder],
  ]),
  ...words('agent', 'sparkle', [
    ['agent_manage', 'Creating an agent', 'Created an agent', name, whenAction('create')],
    ['agent_manage', 'Updating an agent', 'Updated an agent', agent, whenAction('update')],
    ['agent_manage', 'Pausing an agent', 'Paused an agent', agent, whenAction('pause')],
    ['agent_manage', 'Resuming an agent', 'Resumed an agent', agent, whenAction('resume')],
    ['agent_manage', 'Deleting an agent', 'Deleted an agent', agent, whenAction('delete')],
    ['agent_manage', 'Waking an agent', 'Woke an agent', agent, whenAction('run')],
    ['agent_manage', 'Checking your agents', 'Checked your agents', agent],
    ['mixture_of_agents', 'Working on a subtask', 'Finished a subtask', arg(48, 'goal', 'task')],
    ['code_delegate', 'Asking Codex', 'Asked Codex', task, whenArg('agent', /codex/i)],
    ['code_delegate', 'Asking Claude Code', 'Asked Claude Code', task, whenArg('agent', /claude|^$/i)],
    ['code_delegate', 'Asking a coding agent', 'Asked a coding agent', task],
    [
      'delegate_task run_start',
      'Working with helpers',
      'Worked with helpers',
      arg(48, 'run_title', 'goal', 'task'),
    ],
  ]),
  ...words('agent', 'list', [
    ['board_read', 'Checking the board', 'Checked the board'],
    ['board_post', 'Updating the board', 'Updated the board'],
    ['claim', 'Taking a task', 'Took a task', id],
    ['run_save_workflow', 'Saving as a workflow', 'Saved as a workflow', name],
  ]),
  ...words('agent', 'send', [
    ['handoff', 'Handing off a task', 'Handed off a task', id],
    ['send_to', 'Messaging a helper', 'Messaged a helper'],
    ['session_send', 'Writing in another chat', 'Wrote in another chat'],
  ]),
  ...words('agent', 'clock', [
    ['wait_for_message', 'Waiting for a message', 'Got a message'],
    ['session_watch', 'Watching another chat', 'Watched another chat'],
  ]),
  ...words('agent', 'chat', [
    ['ask_user', 'Asking you', 'Asked you'],
    ['sessions_list', 'Checking your chats', 'Checked your chats'],
  ]),
  ...words('plan', 'list', [['todo todo_list', 'Planning', 'Made a plan', noTarget, { quiet: true }]]),
  ...words('plan', 'sparkle', [
    ['ui_show ui_update', 'Showing a card', 'Showed a card', arg(48, 'spec.title'), { quiet: true }],
  ]),
  ...words('plan', 'chat', [['clarify', 'Asking you', 'Asked you']]),
  ...words('payment', 'card', [
    ['request_payment', 'Requesting a payment', 'Requested a payment', fullArg('merchant', 'merchant_name')],
    ['complete_payment', 'Recording the order', 'Recorded the order'],
    ['capture_payment', 'Paying', 'Paid', fullArg('merchant')],
    ['payment_status', 'Checking a payment', 'Checked a payment'],
    ['cancel_payment', 'Cancelling a payment', 'Cancelled a payment'],
  ]),
  ...words('payment', 'undo', [['refund_payment', 'Refunding', 'Refunded']]),
  ...words('credential', 'key', [
    ['request_credential password', 'Asking for a login', 'Asked for a login', site],
  ]),
  ...words('message', 'send', [
    ['send_message', 'Sending a message', 'Sent a message', recipient('a chat')],
    ['whatsapp_send', 'Sending a message', 'Sent a message', recipient('WhatsApp')],
    ['telegram_send', 'Sending a message', 'Sent a message', recipient('Telegram')],
    ['slack_send', 'Sending a message', 'Sent a message', recipient('Slack')],
  ]),
  ...words('message', 'chat', [
    ['whatsapp_read whatsapp_chats whatsapp_find_contact', 'Reading WhatsApp', 'Read WhatsApp', chat],
    ['telegram_read telegram_chats telegram_find_contact', 'Reading Telegram', 'Read Telegram', chat],
  ]),
  ...words('device', 'laptop', [
    [
      'computer_use',
      'Looking at your computer',
      'Looked at your computer',
      app,
      computerAction(LOOKS, 'Couldn’t look at your computer'),
    ],
    [
      'computer_use',
      'Opening an app on your computer',
      'Opened an app on your computer',
      app,
      computerAction(/^(?:launch|open)/i, 'Couldn’t open an app on your computer'),
    ],
    [
      'computer_use',
      'Typing on your computer',
      'Typed on your computer',
      app,
      computerAction(/^(?:type|press|hotkey|key)/i, 'Couldn’t type on your computer'),
    ],
    [
      'computer_use',
      'Clicking on your computer',
      'Clicked on your computer',
      app,
      computerAction(/click|drag|scroll|move/i, 'Couldn’t click on your computer'),
    ],
    [
      'computer_use',
      'Using your computer',
      'Used your computer',
      app,
      computerAction(/^/, 'Couldn’t use your computer'),
    ],
    ['nodes_list', 'Checking your computers', 'Checked your computers'],
  ]),
  ...words('meta', 'key', [
    [
      'connectors',
      'Showing a Connect button',
      'Asked you to connect',
      id,
      { ...whenAction('connect'), quiet: true },
    ],
    ['connectors', 'Requesting a connector', 'Requested a connector', id, whenAction('request')],
    ['connectors', 'Checking your connections', 'Checked your connections'],
  ]),
  ...words('meta', 'wrench', [
    ['tool_describe tool_search tool_call', 'Getting tools ready', 'Got tools ready', noTarget, SETUP],
    ['skills_list skill_view skill_find', 'Looking up a skill', 'Looked up a skill', skill, SETUP],
  ]),
];

/**
 * Filled once when the module loads, so it must come after `ENTRIES`. Being a Map, it answers
 * undefined for an unknown tool name even when that name is also a property of plain objects, such
 * as "constructor".
 */
const BY_TOOL = new Map<string, Entry[]>();
// The order of the table is carried over to each tool's list, across groups too. For
// `agent_manage`, the "remember" row from the memory group comes before the agent rows; for
// `share_file`, the public link row comes before the general one.
for (const entry of ENTRIES) {
  // Appends at the end, because the first match wins in `toolWords`. A row without `when` accepts
  // everything, so it belongs after the special rows of the same tool. The row that names
  // `terminal node_run process` is stored under three keys, all pointing to the same entry object.
  for (const tool of entry.tools.split(' ')) BY_TOOL.set(tool, [...(BY_TOOL.get(tool) ?? []), entry]);
}

/** The words for a call, when its tool is a known one. */
export function toolWords(use: ToolUse): ToolDescription | undefined {
  // Takes the first row that accepts the call. `maps` with the action "nearby" fails the route row
  // and stops at the second; with an action no row names, it falls through to "Finding on the
  // map", which has no condition. An unknown tool gives undefined, and the caller has to find
  // words elsewhere.
  const entry = BY_TOOL.get(use.name)?.find(({ when }) => !when || when(use));
  return entry && { ...entry.words, ...entry.target(use) };
}

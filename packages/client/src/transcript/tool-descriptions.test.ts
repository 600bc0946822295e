/*
 * Pins the wording that describeTool gives a tool call, and the one line that summarizeCalls makes
 * of several calls. The tables feed a name, arguments and sometimes a preview through one helper,
 * which flattens the running phrase, the done phrase and the target into a single string to
 * compare. Fields that this string leaves out, such as the stored file's id and the phrase for a
 * failure, have tests of their own. The cases share no state, so their order doesn't matter.
 */
import type { JsonRecord } from '@ruvo/protocol/values/json-record';
import { describe, expect, it } from 'vitest';
import { describeTool, summarizeCalls } from './tool-descriptions';

/**
 * Stands both in the path and in the expected fileId, which shows that the id comes back without
 * the text before it.
 */
const FILE = 'f_abcdefghij2345672345';
const said = (name: string, args?: JsonRecord, preview?: string) => {
  const { running, done, target } = describeTool(name, args, preview);
  // Only undefined is dropped. An empty target would leave a separator at the end and fail the
  // row.
  return [running, done, target].filter((text) => text !== undefined).join(' / ');
};

describe('a call in plain words', () => {
  // The preview comes last because most rows have none. The long command shows the limit: “ls ”
  // and 58 letters make 61 characters, and 59 of them plus the ellipsis make 60. A workspace_id of
  // 0 still names a workspace; only null means removal. “Delete_all” and “List” show that the case
  // of an action doesn't matter. The row “constructor” makes sure that a name found on every plain
  // object still gets the generic phrase.
  it.each<[name: string, args: JsonRecord | undefined, words: string, preview?: string]>([
    ['terminal', undefined, 'Running a command / Ran a command', 'terminal(…)'],
    [
      'terminal',
      { command: `ls ${'a'.repeat(58)}` },
      `Running a command / Ran a command / ls ${'a'.repeat(56)}…`,
    ],
    ['node_run', { cmd: 'curl -sL https://www.a.test/x | jq .' }, 'Reading / Read / a.test'],
    [
      'node_run',
      { cmd: 'curl -o x https://a.test/x' },
      'Running a command / Ran a command / curl -o x https://a.test/x',
    ],
    ['terminal', { command: 'curl -f https://a.test/x' }, 'Reading / Read / a.test'],
    ['process', {}, 'Running a command / Ran a command / ls', 'ls'],
    ['read_file', { path: 'a/b\\c.txt' }, 'Reading / Read / c.txt'],
    ['read_file', undefined, 'Reading / Read / a file'],
    ['search_files', { path: 'src/app' }, 'Looking through files / Looked through files / src/app'],
    ['file_inspect', { image_url: 'https://www.a.test/x.png' }, 'Looking at / Looked at / a.test'],
    ['vision_analyze', { image_url: 'blob:1' }, 'Looking at / Looked at / an image'],
    ['share_file', { path: 'a.txt', public: 'true' }, 'Sharing a file / Shared a file / a.txt'],
    ['web_search', { q: 'tide times' }, 'Searching the web / Searched the web / “tide times”'],
    ['web_fetch', { urls: ['a.test/x'] }, 'Reading / Read / a.test'],
    ['maps', { action: 'directions', destination: 'Home' }, 'Getting directions / Got directions / Home'],
    [
      'workspace_assign',
      { workspace_id: 0 },
      'Adding this chat to a workspace / Added this chat to a workspace',
    ],
    [
      'workspace_assign',
      { workspace_id: null },
      'Removing this chat from its workspace / Removed this chat from its workspace',
    ],
    ['calendar_update_event', { patch: { title: 'Tea' } }, 'Updating an event / Updated an event / Tea'],
    ['cronjob_manage', { action: 'Delete_all', name: 'x' }, 'Removing a reminder / Removed a reminder / x'],
    ['cronjob_manage', { action: 'List' }, 'Checking your reminders / Checked your reminders'],
    ['agent_manage', { action: 'remember' }, 'Saving to memory / Saved to memory'],
    ['code_delegate', { agent: 'OpenAI Codex' }, 'Asking Codex / Asked Codex'],
    ['code_delegate', {}, 'Asking Claude Code / Asked Claude Code'],
    ['whatsapp_send', {}, 'Sending a message / Sent a message / to WhatsApp'],
    ['send_message', { to: 'Ann' }, 'Sending a message / Sent a message / to Ann'],
    [
      'computer_use',
      { action: 'left_click', args: { name: 'Notes' } },
      'Clicking on your computer / Clicked on your computer / Notes',
    ],
    ['connected_api', { service: 'Gmail', method: 'post' }, 'Working in your email / Updated your email'],
    ['connected_api', { service: 'trello' }, 'Using Trello / Used Trello'],
    ['connected_api', {}, 'Using a connected app / Used a connected app'],
    ['skill_view', { path: 'notes/daily/' }, 'Looking up a skill / Looked up a skill / daily'],
    ['mcp_x1_github_issue', { repo: 'a/b' }, 'Using GitHub / Used GitHub / a/b'],
    ['mcp_x1_make_tea.now', {}, 'Make tea now / Make tea now / green', 'green'],
    ['constructor', {}, 'Constructor / Constructor'],
  ])('%s %j', (name, args, words, preview) => {
    expect(said(name, args, preview)).toBe(words);
  });

  it('points to a stored file, which has a name of its own', () => {
    const path = `MEDIA: ostrel-file:${FILE}`;
    // The id goes into fileId and the target stays general, whether the path arrives as path or as
    // image_url. A search gets no target from such a path.
    expect(describeTool('read_file', { path })).toMatchObject({ target: 'a file', fileId: FILE });
    expect(describeTool('vision_analyze', { path })).toMatchObject({ target: 'a file', fileId: FILE });
    expect(describeTool('vision_analyze', { image_url: path })).toMatchObject({ fileId: FILE });
    expect(describeTool('search_files', { path })).toMatchObject({ target: undefined });
  });

  it('says what failed on a computer', () => {
    // The capital in “Screenshot” is deliberate: the action has to be recognised in any case.
    // Without an action the general phrase remains.
    expect(describeTool('computer_use', { action: 'Screenshot' }).failed).toBe(
      'Couldn’t look at your computer',
    );
    expect(describeTool('computer_use').failed).toBe('Couldn’t use your computer');
  });
});

describe('a browser step in plain words', () => {
  // A click with a ref shows no target, even when a selector is there. Typed text is masked for
  // what it looks like or for the field it goes into: “tea” is hidden only because of the selector
  // “#password”, while “Green Tea 7” stays readable despite its capitals and digit. For scripts, a
  // readable preview or a comment becomes the phrase. “page.goto(x)” looks like code, so that row
  // falls back to the words for opening a page.
  it.each<[name: string, args: JsonRecord, words: string, preview?: string]>([
    ['browser_navigate', { url: 'https://www.a.test/x' }, 'Opening / Opened / a.test'],
    ['mcp_x1_browser_click', { ref: '@e1', selector: 'Buy' }, 'Clicking / Clicked'],
    ['browser_type', { text: '4111 1111 1111 1234' }, 'Typing / Typed / “•••• 1234”'],
    ['browser_type', { text: 'tea', selector: '#password' }, 'Typing / Typed / “••••••••”'],
    ['browser_type', { text: 'Passw0rds' }, 'Typing / Typed / “••••••••”'],
    ['browser_type', { text: 'Green Tea 7' }, 'Typing / Typed / “Green Tea 7”'],
    [
      'browser_exec',
      { code: 'goto("a.test")\n  # Checking the price...' },
      'Checking the price / Checked the price',
    ],
    [
      'browser_exec',
      { code: 'goto("a.test")' },
      'Filling the form / Filled in the form',
      'Filling the form…',
    ],
    ['browser_exec', { code: 'goto("a.test")' }, 'Opening / Opened / a.test', 'page.goto(x)'],
  ])('%s %j', (name, args, words, preview) => {
    expect(said(name, args, preview)).toBe(words);
  });
});

it('sums up calls in one line', () => {
  const read = (path: string) => ({ name: 'read_file', args: { path } });
  expect(summarizeCalls([])).toBe('');
  // A list with nothing but quiet calls still gets a line, unlike an empty list.
  expect(summarizeCalls([{ name: 'todo' }])).toBe('Got tools ready');
  // “a” and “x/a” both show as “a”, so their equal lines merge into one.
  expect(summarizeCalls([read('a'), { name: 'todo' }, read('x/a')])).toBe('Read a');
  expect(summarizeCalls([read('a'), read('b')])).toBe('Read a and read b');
  // Two lines are spelled out and the other two are counted.
  expect(summarizeCalls(['a', 'b', 'c', 'd'].map(read))).toBe('Read a, read b and 2 more');
});

/*
 * Checks how `readHistory` merges the turns on a screen with the rows a server has stored, first
 * for chats at rest and then while a run goes on. `rows` builds the stored side, `read` merges it
 * with the shown turns, and `told` reduces the result to short strings that can be compared. Ids
 * and times don't appear in those strings, so they show only through which turns stay, go or
 * change places. Most cases turn on whether a shown message is the stored one of the same words or
 * another.
 */
import { describe, expect, it } from 'vitest';
import type { StoredApproval } from '../chats/chat-events';
import { RUN_FAILED_TEXT } from './end-turn';
import { assistantTurn, emptyAnswer, userTurn } from './new-turns';
import { type LiveRun, readHistory } from './read-history';
import { steeredTurn } from './steering';
import type { MessageRow, Turn } from './turns';

/**
 * In seconds, like the timestamps of rows. The `sentAt` and `runAt` of turns are in milliseconds,
 * hence the factor of 1000 wherever a test places a turn among rows.
 */
const AT = 1_790_000_000;
/** Rows a minute apart, by their ids; what begins with ">" was written by people. */
const row = (id: number, said: string): MessageRow => ({
  id,
  role: said.startsWith('>') ? 'user' : 'assistant',
  content: said.replace(/^>/, ''),
  timestamp: AT + id * 60,
});
const rows = (...said: string[]) => said.map((text, index) => row(index + 1, text));
const read = (shown: Turn[], messages: MessageRow[], run?: LiveRun) =>
  readHistory(shown, { messages, runs: [] }, { run, running: run !== undefined });
/**
 * An ending is noted only when it isn't "done", so a failed answer without words reads " (error)".
 */
const told = (turns: Turn[]) =>
  turns.map(({ role, text, status }) => {
    const ending = status === 'done' ? '' : ` (${status})`;
    return `${role === 'user' ? '>' : ''}${text}${ending}`;
  });

const answer = (text: string, fields: Partial<Turn> = {}): Turn => ({ ...emptyAnswer(), text, ...fields });
const unheard = answer('', { status: 'error', error: RUN_FAILED_TEXT.connection_lost });

describe('a history', () => {
  // These turns come out of `readHistory` itself, whereas the two that `goneOn` adds are made on
  // the device and have neither a stored id nor a time.
  const loaded = read([], rows('>Hi', 'Hello'));
  const goneOn = [...loaded, userTurn('And?'), answer('Well, yes.')];

  // A stored answer that is only the beginning of the shown one, "Well," against "Well, yes.",
  // doesn't shorten it, but one with other words replaces it. Row 8 stands for a rewritten chat:
  // its id is new, so even the same "Hi" doesn't keep the old answer.
  it.each<[string, Turn[], MessageRow[], string[]]>([
    ['that is empty', goneOn, [], ['>Hi', 'Hello', '>And?', 'Well, yes.']],
    ['that is older', goneOn, rows('>Hi', 'Hello'), ['>Hi', 'Hello', '>And?', 'Well, yes.']],
    [
      'that ends in an answer',
      goneOn,
      rows('>Hi', 'Hello', '>And?', 'Well,'),
      ['>Hi', 'Hello', '>And?', 'Well, yes.'],
    ],
    ['without the answer', goneOn, rows('>Hi', 'Hello', '>And?'), ['>Hi', 'Hello', '>And?', 'Well, yes.']],
    ['without a first answer', [answer('Good morning')], [], ['Good morning']],
    [
      'that has all',
      goneOn,
      rows('>Hi', 'Hello', '>And?', 'Well, yes.'),
      ['>Hi', 'Hello', '>And?', 'Well, yes.'],
    ],
    [
      'that knows better',
      goneOn,
      rows('>Hi', 'Hello', '>And?', 'Well, no.'),
      ['>Hi', 'Hello', '>And?', 'Well, no.'],
    ],
    ['that was rewritten elsewhere', goneOn, [row(8, '>Hey')], ['>Hey']],
    ['that has gone on without it', goneOn, rows('>Hi', 'Hello', '>So'), ['>Hi', 'Hello', '>So']],
    ['with the same words again', loaded, [row(8, '>Hi')], ['>Hi']],
  ])('%s', (_, shown, messages, expected) => {
    expect(told(read(shown, messages))).toEqual(expected);
  });

  // The new "Hi" has the words of row 1, but `messageId` ties it to the live answer, so it must
  // stay below the stored rows. The second read checks the same with the history already on the
  // screen.
  it('stays whole while the same words are sent again', () => {
    const [message, live] = [userTurn('Hi'), assistantTurn()];
    const run = { live, messageId: message.id };
    const messages = rows('>Hi', 'Hello', '>And?', 'Well, yes.');
    const all = ['>Hi', 'Hello', '>And?', 'Well, yes.', '>Hi', ' (streaming)'];
    expect(told(read([message, live], messages, run))).toEqual(all);
    expect(told(read([...read([], messages), message, live], messages, run))).toEqual(all);
  });

  it('tells what was allowed on other devices, and what this one saw', () => {
    const asked = (requestId: string) => ({
      runId: 'run',
      requestId,
      command: requestId,
      description: '',
      choices: [],
    });
    const record = (id: string, minute: number, choice: string | null): StoredApproval => ({
      approval: asked(id),
      at: (AT + minute * 60) * 1000,
      expired: choice === null,
      answer: choice === null ? null : { choice, via: null, afterS: null },
    });
    const messages = rows('>Hi', 'Hello', '>And?', 'Well, yes.');
    // The minutes are on the scale of the row ids. "a" has the very time of row 2, "b" falls
    // between the question in row 3 and its answer in row 4, and "c" comes after the last row, so
    // both of these go to the last answer.
    const approvals = [record('a', 2, 'session'), record('b', 3.5, 'deny'), record('c', 4.5, null)];
    const states = (shown: Turn[]) =>
      readHistory(shown, { messages, runs: [], approvals }, { running: false }).map((turn) =>
        turn.approvals?.map(({ requestId, state, scope }) => [requestId, state, scope].join(' ').trim()),
      );
    const [hi, hello, ...others] = read([], messages);
    expect(states([])).toEqual([undefined, ['a approved session'], undefined, ['b denied', 'c expired']]);
    // It lost the run's signal, or the server has still to note its answer.
    const seen: Turn['approvals'] = [
      { ...asked('a'), state: 'expired' },
      { ...asked('d'), state: 'always' },
    ];
    // The stored answer to "a" wins over the "expired" that was seen here, while "d", which the
    // server doesn't list, stays.
    expect(states([hi!, { ...hello!, approvals: seen }, ...others])[1]).toEqual([
      'a approved session',
      'd always',
    ]);
  });

  it('without a single row takes nothing away, however long nothing has changed', () => {
    const known = { running: false, settled: true };
    // `toBe` asks for the very same list, not just an equal one.
    expect(readHistory(goneOn, { messages: [], runs: [] }, known)).toBe(goneOn);
  });

  it('that is no older copy takes away what was answered and is gone, but no message that may never have arrived', () => {
    const history = { messages: rows('>Better', 'Best'), runs: [] };
    // With `settled` an answered turn that the history lacks is dropped. Without it, as in the
    // table above, such turns stay.
    const after = (...shown: Turn[]) => told(readHistory(shown, history, { running: false, settled: true }));
    expect(after(userTurn('First'), answer('Good'))).toEqual(['>Better', 'Best']);
    expect(after(userTurn('First'), unheard)).toEqual(['>Better', 'Best', '>First', ' (error)']);
  });

  it('never takes away why a message has no answer', () => {
    const shown = [...loaded, userTurn('Lost'), unheard, userTurn('Found'), answer('Good')];
    const messages = rows('>Hi', 'Hello', '>Lost', '>Found', 'Good');
    expect(told(read(shown, messages))).toEqual(['>Hi', 'Hello', '>Lost', ' (error)', '>Found', 'Good']);
    // Now the rows end at "Lost", so everything shown after it must survive, including the error
    // directly below it.
    expect(told(read(shown, messages.slice(0, 3))).slice(3)).toEqual([' (error)', '>Found', 'Good']);
  });

  it('that has gone on elsewhere leaves newer messages where they are', () => {
    // Minute 9 is later than row 4, the last one stored, which keeps this message at the end
    // although the history has a new exchange.
    const newer = { ...userTurn('Mine'), storedId: '9', sentAt: (AT + 9 * 60) * 1000 };
    expect(told(read([...loaded, newer], rows('>Hi', 'Hello', '>So', 'So')))).toEqual([
      ...told(loaded),
      '>So',
      'So',
      '>Mine',
    ]);
  });

  it('that is older leaves the answer of a run that nobody asked for', () => {
    // No user turn stands before this answer in the merged chat; only `runAt` tells where it
    // belongs.
    const woken = answer('Good morning', { runAt: (AT + 9 * 60) * 1000 });
    const messages = rows('>Hi', 'Hello', '>So', 'So');
    expect(told(read([...loaded, woken], messages))).toEqual([...told(loaded), '>So', 'So', 'Good morning']);
    // Nor is it the answer to the message above it, which came before and went unheard.
    const wake = row(9, '>[RUVO WAKE] It is noon.');
    const expected = ['>Hi', 'Hello', 'Good morning'];
    expect(told(read([...read([], rows('>Hi')), woken], [...rows('>Hi', 'Hello'), wake]))).toEqual(expected);
    // Once the wake prompt has a stored answer, that one stands last in place of the shown words.
    messages.push(wake, row(10, 'Hello'));
    expect(told(read([...loaded, woken], messages)).at(-1)).toBe('Hello');
  });

  it('that is older never takes a message for an earlier one of the same words', () => {
    const minute = (AT + 9 * 60) * 1000;
    // The stored "ok" is from minute 1 and this run from minute 9, so the two are different
    // messages in spite of their words.
    const shown = [userTurn('ok'), answer('Done', { runAt: minute })];
    expect(told(read(shown, rows('>ok')))).toEqual(['>ok', '>ok', 'Done']);
    // Its run goes on, and has told the time but not the id.
    const [message, live] = [userTurn('ok'), assistantTurn()];
    const run = { live, messageId: message.id, start: { user_message: { content: 'ok' }, ts: minute } };
    expect(told(read([message, live], rows('>ok', 'Sure'), run))).toEqual([
      '>ok',
      'Sure',
      '>ok',
      ' (streaming)',
    ]);
  });

  it('that knows only how a run ended leaves its answer, or tells that once', () => {
    // Row 1 has exactly this time and the same words, so the record of the failed run belongs to
    // that message.
    const startedAt = (AT + 60) * 1000;
    const runs = [{ state: 'failed', startedAt, endedAt: startedAt + 5000, userText: 'Hi' }];
    const messages = rows('>Hi');
    const after = (shown: Turn[]) => told(readHistory(shown, { messages, runs }, { running: false }));
    expect(after(loaded)).toEqual(['>Hi', 'Hello']);
    const failed = answer('', { status: 'error', runAt: startedAt });
    expect(after([...read([], messages), failed])).toEqual(['>Hi', ' (error)']);
  });

  it('says where a message stands that arrived earlier than anybody knew', () => {
    const messages = rows('>Hi', 'Hello', '>Found', 'Yes', '>So', 'So');
    // The screen has "Found" below "So" and without an answer; the history has it above, answered
    // by "Yes". The outcome must equal a fresh read, so the error goes as well.
    const shown = [...read([], messages.slice(4)), userTurn('Found'), unheard];
    expect(told(read(shown, messages))).toEqual(told(read([], messages)));
  });

  it('tells once what a run from before its end has answered', () => {
    const messages = rows('>Hi', 'Hello', '>So', 'So');
    // The run's time is that of row 1, so this pair is the first exchange again and not a new one.
    const shown = [...read([], messages), userTurn('Hi'), answer('Hello', { runAt: AT * 1000 + 60_000 })];
    expect(told(read(shown, messages))).toEqual(['>Hi', 'Hello', '>So', 'So']);
  });

  it('says where a run has read what it was told', () => {
    const steered = steeredTurn('r', 'Faster');
    const shown = [userTurn('Go'), answer('One.\n\nTwo.'), steered];
    const messages = [...rows('>Go', 'One.', '>Faster'), row(4, 'Two.')];
    messages[2] = { ...messages[2], display_kind: 'steer' };
    // The history splits the one shown answer around the steering message. While the row with
    // "Two." is still to come, the next check wants the shown turns unchanged, since splitting
    // then would lose those words.
    expect(told(read(shown, messages))).toEqual(['>Go', 'One.', '>Faster', 'Two.']);
    expect(told(read(shown, messages.slice(0, 3)))).toEqual(told(shown));
    // Its end may be known before its last words are.
    const failed = [shown[0]!, { ...shown[1]!, status: 'error' as const }, steered];
    const runs = [
      { state: 'failed', userText: 'Go', startedAt: (AT + 60) * 1000, endedAt: (AT + 300) * 1000 },
    ];
    const older = { messages: messages.slice(0, 3), runs };
    expect(told(readHistory(failed, older, { running: false }))).toEqual(told(failed));
  });
});

describe('while a run goes on, its history', () => {
  // A start of 0 lies far from all rows, so this turn's own clock can't place it among them.
  const live = { ...assistantTurn(0), text: 'Now' };
  const earlier = read([], rows('>Hi', 'Hello'));
  const startedBy = (message: MessageRow) => ({ user_message: message, ts: message.timestamp });

  it('tells which messages came before it', () => {
    const messages = rows('>Hi', 'Hello', '>Go');
    // One "Hi" is the stored row 1 and moves above the run; the other has no row and stays below
    // it.
    const shown = [live, userTurn('Hi'), userTurn('Hi')];
    const run = { live, start: startedBy(messages[2] ?? {}) };
    expect(told(read(shown, messages, run))).toEqual(['>Hi', 'Hello', '>Go', 'Now (streaming)', '>Hi']);
  });

  it('doesn’t take what the last one was told for its message', () => {
    const messages = rows('>Hi', 'Hello', '>Faster', '>Go');
    messages[2] = { ...messages[2], display_kind: 'steer' };
    // Without an id the message has to be found by its words and time, past the steering row that
    // stands before it.
    const run = { live, start: startedBy({ ...messages[3], id: null }) };
    const shown = [...earlier, steeredTurn('r', 'Faster'), live];
    expect(told(read(shown, messages, run))).toEqual(['>Hi', 'Hello', '>Faster', '>Go', 'Now (streaming)']);
  });

  it('has its message once, though the run began a fraction of a millisecond later', () => {
    const message = { ...userTurn('Go'), sentAt: AT * 1000 };
    const stored = rows('>Hi', 'Hello', '>Go');
    // Row 3 is from second 180, so the run begins 0.2 ms after its message. The device's own time
    // for that message is three minutes earlier.
    const start = { user_message: { content: 'Go' }, ts: AT + 180.0002 };
    const run = { live, messageId: message.id, start };
    const during = read([...earlier, message, live], stored, run);
    expect(told(during)).toEqual(['>Hi', 'Hello', '>Go', 'Now (streaming)']);
    const over = answer('Now', { runAt: start.ts * 1000 });
    expect(told(read([...earlier, message, over], stored))).toEqual(['>Hi', 'Hello', '>Go', 'Now']);
  });

  it.each([
    '[RUVO WAKE] It is noon.',
    '[RUVO RESUME] Go on.',
    '[IMPORTANT: You are running as a scheduled cron job',
  ])('gives way and everything before it stays: %s', (prompt) => {
    const messages = rows('>Hi', 'Hello', `>${prompt}`, 'No');
    const start = startedBy(messages[2] ?? {});
    // The prompt itself is not shown, and the live answer stands in place of the stored "No".
    for (const shown of [[live], [...earlier, live]]) {
      expect(told(read(shown, messages, { live, start }))).toEqual(['>Hi', 'Hello', 'Now (streaming)']);
      // Servers may keep such prompts out of the history.
      const hidden = messages.filter((message) => message !== messages[2]);
      expect(told(read(shown, hidden, { live, start }))).toEqual(['>Hi', 'Hello', 'Now (streaming)']);
    }
  });

  // The device's clock is right, an hour slow or an hour fast.
  it.each([0, -3_600_000, 3_600_000])('has its message once, whatever the clock says: %i', (off) => {
    const sentAt = (AT + 180) * 1000 + off;
    const id = `f_${'a'.repeat(20)}`;
    const file = `<attachments>\n- a.png | A cat | /a.png | ostrel-file:${id}\n</attachments>`;
    const messages: [string, Turn][] = [
      ['And?', { ...userTurn('And?'), sentAt }],
      [file, { ...userTurn('', [{ id, name: 'a.png' }]), sentAt }],
    ];
    for (const [content, message] of messages) {
      const stored = rows('>Hi', 'Hello', `>${content}`, 'No');
      const expected = ['>Hi', 'Hello', `>${message.text}`, 'Now (streaming)'];
      for (const start of [undefined, startedBy(stored[2] ?? {})]) {
        const run = { live, messageId: message.id, start };
        expect(told(read([message, live], stored, run))).toEqual(expected);
        expect(told(read([...earlier, message, live], stored, run))).toEqual(expected);
        // Here the message has no row yet and must still appear once, above the live answer.
        expect(told(read([...earlier, message, live], stored.slice(0, 2), run))).toEqual(expected);
      }
    }
  });
});

/*
 * Checks how the server's own texts in a chat are recognized, cut down or hidden, with literal
 * strings in and exact results out. One string often goes through several functions, so that
 * splitting a summary, for instance, must agree with the test for a pure summary row. The last
 * test runs long, repetitive input to hold the scanning time down.
 */
import { describe, expect, it } from 'vitest';
import {
  compactionSummaryOf,
  continuedFrom,
  continueMessage,
  isCompactionRow,
  isContextFull,
  isFalseFailure,
  isInternalPrompt,
  isResumePrompt,
  replyText,
  splitCompaction,
  stopReasonOf,
  stripProtocolMarkers,
  stripRecoveryNote,
  turnNoticeOf,
} from './markers';

const NOTICE = 'Your request was not processed. Send it again if you still want me to carry it out.';

// The unclosed mark ends at its line break, and the five breaks then left between "one" and "two"
// fold into two. The last text lacks the full phrase, so it comes back untrimmed.
it.each([
  ['[OUT-OF-BAND USER MESSAGE while working]\nGo left\n[/OUT-OF-BAND USER MESSAGE]', 'Go left'],
  ['one\n\n[OUT-OF-BAND USER MESSAGE never closed\n\n\ntwo', 'one\n\ntwo'],
  [' [OUT-OF-BAND] ', ' [OUT-OF-BAND] '],
])('takes the protocol marks off %j', (text, shown) => {
  expect(stripProtocolMarkers(text)).toBe(shown);
});

describe('a leading note of the server', () => {
  // A note ends at a "]" whose following gap holds two line breaks, so the "]" after "again" is
  // passed over. With a single break the text stays whole.
  it.each([
    ['[System note: back [again] now.]\n \nHello', 'Hello'],
    ['[System note: no blank line.]\nHello', '[System note: no blank line.]\nHello'],
    [
      '[System note: The following is recalled memory]\n\nHi',
      '[System note: The following is recalled memory]\n\nHi',
    ],
  ])('%j', (text, shown) => {
    expect(stripRecoveryNote(text)).toBe(shown);
  });

  it('may stand before a prompt that the server wrote, a memory may not', () => {
    expect(isInternalPrompt('[System note: x]\n\n [RUVO WAKE] now')).toBe(true);
    expect(isInternalPrompt('[System note: The following is recalled memory]\n\n[RUVO WAKE]')).toBe(false);
    expect(isResumePrompt('[RUVO RESUME]')).toBe(true);
    expect(isResumePrompt('[RUVO WAKE]')).toBe(false);
  });
});

// In the fourth case the summary lies between the two end marks, and the rest joins "Ask " with "
// more", hence the two spaces. The fifth has no mark that ends the prior context, so all its words
// are rest.
it.each([
  ['[CONTEXT SUMMARY]: They met.', 'They met.', ''],
  ['[CONTEXT SUMMARY]: They met.\n--- END OF CONTEXT SUMMARY ---\nAnd now?', 'They met.', 'And now?'],
  ['[CONTEXT COMPACTION 3] Old work, avoid repeating it: They met.', 'They met.', ''],
  [
    '[PRIOR CONTEXT 1]\nAsk [END OF PRIOR CONTEXT] They met.\n---END OF CONTEXT SUMMARY\n more',
    'They met.',
    'Ask  more',
  ],
  ['[PRIOR CONTEXT] Only this\n--- END OF CONTEXT SUMMARY ---', null, 'Only this'],
  ['Continue from the compressed conversation context above.', null, ''],
])('splits %j', (text, summary, rest) => {
  expect(splitCompaction(text)).toEqual({ summary, rest });
  expect(isCompactionRow(text)).toBe(rest === '');
  expect(compactionSummaryOf(text)).toBe(summary);
});

it('knows a chat that no longer fits the model', () => {
  expect(isContextFull('context_full', 'any text')).toBe(true);
  expect(isContextFull(null, 'This chat HAS GROWN TOO LONG FOR the model to read.')).toBe(true);
  expect(isContextFull(null, 'It has grown too long for')).toBe(false);
  expect(isContextFull(null, undefined)).toBe(false);
});

it('reads notices only off rows that are nothing else', () => {
  const row = { role: 'assistant', content: ` ${NOTICE}\n` };
  expect(turnNoticeOf(row)).toBe('notRun');
  expect(turnNoticeOf({ ...row, role: 'user' })).toBeUndefined();
  expect(turnNoticeOf({ ...row, display_kind: 'steer' })).toBeUndefined();
  // A failed turn counts as not run even when its content matches no known notice.
  expect(turnNoticeOf({ role: 'assistant', content: 'It failed', display_kind: 'failed_turn' })).toBe(
    'notRun',
  );
});

it('shows real replies as they came, and nothing else', () => {
  expect(replyText('  yes \n')).toBe('  yes \n');
  for (const none of [' (empty) ', '\n', ' Operation interrupted: waiting', NOTICE, null]) {
    expect(replyText(none)).toBe('');
  }
  expect(replyText('yes', { interrupted: true })).toBe('');
});

it('finds why a turn stopped at the end of what its tools printed', () => {
  // The reason runs up to the full stop, and its double space shrinks to one. A written reason in
  // either output wins over a bare "Interrupted".
  const outputs = ['{"error": "Interrupted"}', '{"note":"Stopped: the user  left. Bye"}'];
  expect(stopReasonOf(null, outputs)).toEqual({ kind: 'text', text: 'the user left' });
  expect(stopReasonOf(null, outputs.slice(0, 1))).toEqual({ kind: 'interrupted' });
  // The 600 spaces fill the whole tail that is searched and push the reason out of reach.
  expect(stopReasonOf(null, [`Stopped: early.${' '.repeat(600)}`])).toBeUndefined();
  expect(stopReasonOf({ state: 'cancelled' }, outputs)).toEqual({ kind: 'user' });
});

it('tells a failure from an answer that was recorded as one', () => {
  const failed = (error: string, text: string) => isFalseFailure({ state: 'failed', error }, text);
  const long = 'The tide is high at noon and low at six in the evening.';
  // "All done" has 8 characters, under the 40 that let a match at the end count by itself, so it
  // must be the whole answer or follow a line break. The 55 characters of `long` are enough at
  // either end.
  expect(failed('All done', 'I looked.\nAll done')).toBe(true);
  expect(failed('All done', 'I looked. All done')).toBe(false);
  expect(failed(long, `I looked. ${long}`)).toBe(true);
  expect(failed(long, `${long} Shall I go on?`)).toBe(true);
  expect(failed('', 'All done')).toBe(false);
});

it('carries the background of a chat into the next', () => {
  // Six messages are kept, so "1" drops out, and the line break inside the last becomes a space to
  // keep it on one bullet.
  const recent = ['1', '2', '3', '4', '5', '6', ' seven\nlines '];
  const message = continueMessage({ title: ' Trip ', recent, ask: 'And now?' });
  expect(message).not.toContain('- 1\n');
  expect(continuedFrom(`\n${message}`)).toEqual({
    text: 'And now?',
    summary: 'Their last messages there:\n- 2\n- 3\n- 4\n- 5\n- 6\n- seven lines',
  });
  expect(continueMessage({ title: 'Trip', ask: 'And now?' })).toBe('And now?');
  expect(continuedFrom('[RUVO CONTINUE] cut off')).toBeNull();
});

it('stays quick on a long text of anything', () => {
  const begun = performance.now();
  for (const piece of [
    '[System note: ] ',
    '[END OF PRIOR CONTEXT',
    ' \n',
    '---',
    '[PRIOR CONTEXT',
    'has grown too long for',
  ]) {
    for (const start of [
      '',
      '[System note:',
      '[PRIOR CONTEXT]',
      '[CONTEXT SUMMARY]',
      '[OUT-OF-BAND USER MESSAGE',
    ]) {
      // Each text has about 100,000 characters, so a pattern that rescans from each opening would
      // overrun the limit, which covers all 30 texts together.
      const text = start + piece.repeat(100_000 / piece.length);
      isInternalPrompt(text);
      isCompactionRow(text);
      isContextFull(null, text);
      stripProtocolMarkers(text);
      continuedFrom(text);
    }
  }
  expect(performance.now() - begun).toBeLessThan(3000);
});

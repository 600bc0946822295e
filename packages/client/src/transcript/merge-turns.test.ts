/*
 * Checks how reloaded turns are laid over those on the screen: which ids, objects and locally seen
 * details survive, and when the server's version wins. Small builders make the turns, and the
 * tests compare a shown list with a reloaded one. `toBe` asks for the very same object where
 * nothing may change. Approvals and endings are tried through their own functions first, then
 * endings through the whole merge.
 */
import { describe, expect, it } from 'vitest';
import { carryApprovals, keepOutcome, mergeTurns } from './merge-turns';
import { emptyAnswer, userTurn } from './new-turns';
import type { ToolStep, Turn, TurnApproval } from './turns';

const answer = (fields: Partial<Turn> = {}): Turn => ({ ...emptyAnswer(), ...fields });
/**
 * Sets both ids, so that a turn can be found by id and not just by its look or place.
 */
const stored = (storedId: string, turn: Turn): Turn => ({ ...turn, id: storedId, storedId });
const step = (fields: Partial<ToolStep>): ToolStep => ({
  id: 't',
  name: 'read_file',
  args: null,
  preview: null,
  status: 'done',
  endedAt: null,
  textOffset: 0,
  ...fields,
});
const approval = (state: TurnApproval['state']): TurnApproval => ({
  runId: 'r',
  requestId: '1',
  command: '',
  description: '',
  choices: [],
  state,
});

describe('a reload', () => {
  // The last two turns lack a stored id, so the message must be matched by content and the answer
  // by place.
  const shown = [
    stored('1', userTurn('Hi')),
    stored('2', answer({ text: 'Hello' })),
    userTurn('Look', [{ id: 'f', name: 'a.png', local: 'file:///a.png' }]),
    answer({ text: 'I see', startedAt: 5, steps: [step({ id: 'live', callId: 'c', preview: 'a.png' })] }),
  ];
  const reloaded = [
    stored('1', userTurn('Hi')),
    stored('2', answer({ text: 'Hello' })),
    stored('3', userTurn('Look', [{ id: 'f', name: 'a.png', summary: 'A cat' }])),
    stored('4', answer({ text: 'I see', startedAt: 7, steps: [step({ id: 'new', callId: 'c' })] })),
    stored('5', userTurn('Thanks')),
  ];

  it('leaves everything where it is and adds what is new', () => {
    const merged = mergeTurns(shown, reloaded);
    expect(merged.slice(0, 2)).toEqual(shown.slice(0, 2));
    expect(merged[0]).toBe(shown[0]);
    expect(merged[2]).toMatchObject({
      id: shown[2]?.id,
      storedId: '3',
      attachments: [{ summary: 'A cat', local: 'file:///a.png' }],
    });
    expect(merged[3]).toMatchObject({ id: shown[3]?.id, storedId: '4', startedAt: 5 });
    expect(merged[3]?.steps[0]).toBe(shown[3]?.steps[0]);
    expect(merged[4]).toBe(reloaded[4]);
    // The first merge recorded the server's ids, so the second finds each turn by id, changes
    // nothing and returns the list itself.
    expect(mergeTurns(merged, reloaded)).toBe(merged);
  });

  it('has no say in steps whose results it cuts', () => {
    // A partial result can't overrule an end that was seen, so the status and exit code 2 on the
    // screen stay.
    const failed = step({ callId: 'c', status: 'failed', result: { json: { exit_code: 2 } } });
    const seen = [stored('1', answer({ steps: [failed] }))];
    const result = { text: '{"exit', partial: { sessionId: 's', messageId: '7', bytes: 9 } };
    const told = [stored('1', answer({ steps: [step({ callId: 'c', result })] }))];
    expect(mergeTurns(seen, told)).toBe(seen);
  });

  it('never gives one id to two steps', () => {
    // A step takes over its partner's id, so pairing the first reloaded step with the known one
    // would make "12.0" stand twice.
    const known = [stored('1', answer({ steps: [step({ id: '12.0' })] }))];
    const more = [stored('1', answer({ steps: [step({ id: '11.0' }), step({ id: '12.0' })] }))];
    expect(mergeTurns(known, more)[0]?.steps.map(({ id }) => id)).toEqual(['11.0', '12.0']);
  });

  it('never gives one id to two turns', () => {
    // The shown "Hi" is reserved for the reloaded turn with id "1", so "8" and "9" count as new
    // although they read the same.
    const twice = [stored('8', userTurn('Hi')), stored('9', userTurn('Hi')), ...reloaded];
    const ids = mergeTurns(shown, twice).map(({ id }) => id);
    expect(new Set(ids).size).toBe(twice.length);
  });
});

describe('answered approvals', () => {
  const shown = [answer({ approvals: [approval('always'), approval('pending')] })];

  it('are carried over', () => {
    expect(carryApprovals(shown, [answer()])).toMatchObject([{ approvals: [{ state: 'always' }] }]);
  });

  it('are not, when the turns are others', () => {
    // Approvals are carried by position among the answers, so one answer against two can't be
    // paired.
    const reloaded = [answer(), answer()];
    expect(carryApprovals(shown, reloaded)).toBe(reloaded);
  });
});

describe('an end that only this phone saw', () => {
  const cut = answer({
    status: 'stopped',
    text: 'One. Tw',
    steps: [step({ callId: 'a' }), step({ callId: 'b', status: 'failed', stopped: true })],
  });

  const shown = [userTurn('Hi'), cut];

  it('is kept', () => {
    // The text on the screen wins because it begins with the server's, and call "b", which the
    // server lacks, is added. When the answer is missing altogether, the seen turn is appended
    // whole.
    const reloaded = [userTurn('Hi'), answer({ text: 'One.', steps: [step({ callId: 'a' })] })];
    const kept = { status: 'stopped', text: 'One. Tw', steps: [{ callId: 'a' }, { callId: 'b' }] };
    expect(keepOutcome(shown, reloaded, cut)).toMatchObject([{}, kept]);
    expect(keepOutcome(shown, reloaded.slice(0, 1), cut)).toMatchObject([{}, kept]);
  });

  it('is kept behind a message that steered the run, where nothing stands twice', () => {
    // The screen holds the whole run in the part before "Faster", so the end appended behind it
    // carries the status without text or steps.
    const steered = [...shown, userTurn('Faster')];
    const reloaded = [userTurn('Hi'), answer({ text: 'One.' }), userTurn('Faster')];
    const end = { status: 'stopped', text: '', steps: [] };
    expect(keepOutcome(steered, reloaded, cut)).toMatchObject([{}, { text: 'One.' }, {}, end]);
  });

  it('gives way to what the server says', () => {
    const reloaded = [userTurn('Hi'), answer({ notice: 'interrupted', status: 'error' })];
    expect(keepOutcome(shown, reloaded, cut)).toBe(reloaded);
    expect(keepOutcome(shown, reloaded, answer())).toBe(reloaded);
  });

  it('stays with its run when the chat has gone on since, on another device', () => {
    const failed = answer({ status: 'error', text: 'One.' });
    // "And?" has no counterpart on the screen, so the last answer belongs to another run and must
    // not take over "One.".
    const reloaded = [userTurn('Hi'), failed, userTurn('And?'), answer({ status: 'error' })];
    const merged = mergeTurns([userTurn('Hi'), failed], reloaded, failed);
    expect(merged.map(({ text }) => text)).toEqual(['Hi', 'One.', 'And?', '']);
  });

  it('never moves to a later message when the server has lost its run', () => {
    const failed = answer({ status: 'error', text: 'One.' });
    // Answers are matched by place, so the new one could pass for the failed one. What prevents it
    // is that "And?" is new, while the shown answer stands right behind "Hi".
    const reloaded = [userTurn('Hi'), userTurn('And?'), answer({ status: 'error' })];
    const merged = mergeTurns([userTurn('Hi'), failed], reloaded);
    expect(merged.map(({ text }) => text)).toEqual(['Hi', 'And?', '']);
  });
});

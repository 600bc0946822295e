/*
 * Checks where alignRunStart puts a run among the turns on screen, and which neighbours it keeps,
 * changes or drops. Most cases go through `align`, which appends one shared run turn and passes a
 * start without a message id, so a prompt has to be recognised by its words, time and device. The
 * last case goes through seedFollowedRun, which takes the start from a chat's state instead.
 */
import { describe, expect, it } from 'vitest';
import { alignRunStart, seedFollowedRun } from './followed-run';
import { assistantTurn, emptyAnswer, userTurn } from './new-turns';
import type { Turn } from './turns';

const AT = 1_790_000_000_000;
const run = assistantTurn(AT);
const answer = (fields: Partial<Turn> = {}): Turn => ({ ...emptyAnswer(), text: 'Yes', ...fields });
/**
 * With a storedId, a prompt found by its words must also be recent enough; one without sentAt
 * counts as recent.
 */
const prompt = (text: string, sentAt?: number): Turn => ({ ...userTurn(text), storedId: '1', sentAt });
const align = (turns: Turn[], content: string) =>
  alignRunStart([...turns, run], run.id, {
    user_message: { content },
    ts: AT / 1000,
    origin_device: 'laptop',
  });

describe('a run that began elsewhere', () => {
  it('follows the message that began it', () => {
    const known = prompt('Book it', AT - 3000);
    // Three seconds are within the clock slack, so this is the run's own prompt. The answer behind
    // it goes, because the run takes its place.
    expect(align([known, answer()], 'Book it')).toEqual([{ ...known, fromDevice: 'laptop' }, run]);
  });

  it('brings its message along when the last one is another', () => {
    const old = prompt('Book it', AT - 6000);
    // Six seconds exceed the slack, so the same words make a new message, placed between the old
    // answer (`{}`) and the run.
    expect(align([old, answer()], 'Book it')).toMatchObject([
      old,
      {},
      { role: 'user', text: 'Book it', fromDevice: 'laptop' },
      run,
    ]);
  });

  it('brings its message along when somebody has written since the same words were said', () => {
    const turns = [prompt('ok', AT - 3000), answer(), { ...prompt('So', AT - 1000), storedId: '2' }];
    expect(align(turns, 'ok')).toMatchObject([...turns, { role: 'user', text: 'ok' }, run]);
  });

  it('leaves what was written since, in case it ended long ago', () => {
    const [first, later] = [prompt('Hi'), { ...prompt('So'), storedId: '2' }];
    // The number 1 matches storedId '1', so neither words nor times are compared.
    const start = { user_message: { id: 1, content: 'Hi' } };
    expect(alignRunStart([first, answer(), later, run], run.id, start)).toEqual([first, run, later]);
  });

  it.each(['[RUVO WAKE]', '[RUVO RESUME]'])('stays before what was sent after %s had ended', (content) => {
    const [first, later] = [prompt('Hi'), prompt('So')];
    const turns = alignRunStart([first, answer(), run, later], run.id, { user_message: { content } });
    expect(turns.slice(-2)).toEqual([run, later]);
    expect(turns).toHaveLength(4);
  });

  it('follows a message that waited on this phone, unless that has its answer', () => {
    const { storedId, ...own } = prompt('Book it', AT - 3_600_000);
    // Without a storedId, the hour's age doesn't count: prompt and run make 2. A finished answer
    // rules the prompt out, so a new one makes 4.
    expect(align([own], 'Book it')).toHaveLength(2);
    expect(align([own, answer({ endedAt: AT - 60_000 })], 'Book it')).toHaveLength(4);
    expect(align([{ ...own, text: 'Book it ok' }], 'ok')).toHaveLength(3);
    // Somebody said the same on another device.
    expect(align([{ ...own, fromDevice: 'phone' }], 'Book it')).toHaveLength(3);
  });

  it('goes on with the answer that was cut off', () => {
    const cut = answer({ status: 'error', notice: 'interrupted' });
    expect(align([prompt('Hi'), answer(), cut, answer()], '[RUVO RESUME]')).toEqual([
      expect.anything(),
      expect.anything(),
      { ...cut, status: 'done', resumed: true },
      run,
    ]);
  });

  it('takes the place of what a reload showed of it', () => {
    const stored = (id: string, startedAt: number) => answer({ id, storedId: id, startedAt });
    const earlier = stored('2', AT - 60_000);
    expect(align([prompt('Hi'), earlier, stored('3', AT)], '[RUVO WAKE]').slice(1)).toEqual([earlier, run]);
    // This one was followed here, by a clock that is an hour ahead.
    const seen = answer({ storedId: '2', startedAt: AT + 3_600_000 });
    // Its id differs from its storedId, so its later startedAt is not compared with the server's
    // time.
    expect(align([prompt('Hi'), seen], '[RUVO WAKE]').slice(1)).toEqual([seen, run]);
  });

  it('comes last when nobody knows its message', () => {
    const turns = [prompt('Hi'), answer()];
    expect(seedFollowedRun([run, ...turns], run)).toEqual([...turns, run]);
    expect(seedFollowedRun(turns, run, { userMessage: { content: 'Hi', timestamp: AT } })).toEqual([
      turns[0],
      run,
    ]);
  });
});

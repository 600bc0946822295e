/*
 * Plays whole attempts against a scripted server and a clock moved by hand. Each test builds its
 * own attempt, acts on it, and compares the log of calls, where order and repeats matter, with the
 * state that is left. Calls can be refused by kind or lost after a delay, which exercises retries,
 * late answers and ends that overlap. A kept attempt can be passed in to stand for an app that was
 * closed and opened again.
 */
import '#/state/testing/mock-phone';
import { OstrelApiError } from '@ruvo/client/calls/errors';
import { ManualClock } from '@ruvo/client/testing/manual-clock';
import type { AnswerReply, FinishReply } from '@ruvo/protocol/learning/study-answers';
import { QuizQuestion } from '@ruvo/protocol/learning/study-records';
import { beforeEach, expect, test, vi } from 'vitest';
import { beginAccount } from '#/state/account/account-signal';
import { type AskWhetherToHandIn, type BegunAttempt, quizWork } from './quiz-attempt';

vi.mock('#/design/overlays/toast', () => ({ toast: () => {} }));
beforeEach(beginAccount);

const QUESTIONS = ['a', 'b'].map((id) => QuizQuestion.parse({ id, kind: 'fill', prompt_md: id }));
const RESULT: FinishReply = { score: 1, max: 2, missed: [], byTopic: {} };
/** The phone's clock is an hour ahead of the server's. */
const STARTED = '2026-03-04T11:00:00Z';

function played({ timeLimitSec }: { timeLimitSec?: number } = {}, kept?: BegunAttempt) {
  const clock = new ManualClock();
  const asked: string[] = [];
  // Without a scripted reply it gives undefined, which counts as "not now": a test that doesn't
  // expect the question would see its attempt stay open.
  const ask = vi.fn<AskWhetherToHandIn>();
  /** Which calls are refused, with which status. */
  const fails = new Map<string, number>();
  /** After so long, the next answer gets lost. */
  let silence = 0;
  const call = async <T>(name: string, answer: T): Promise<T> => {
    // Logged before it can fail, so lost and refused tries show up in the log as well.
    asked.push(name);
    if (silence > 0) {
      await clock.advance(silence);
      // Cleared before the throw, so one call is lost and the retry gets through.
      silence = 0;
      throw new TypeError('Network request failed');
    }
    // Looked up by the first word: "answer a x" is refused under "answer", whichever question it
    // is for.
    const status = fails.get(name.split(' ')[0]!);
    if (status) throw new OstrelApiError(status, '', 'refused');
    return answer;
  };
  const work = quizWork(
    { id: 'quiz', questions: QUESTIONS },
    {
      startAttempt: () => call('start', { id: 'attempt', startedAt: STARTED, timeLimitSec }),
      answer: (_id, { questionId, response }) =>
        call(`answer ${questionId} ${response}`, { recorded: true } as AnswerReply),
      attempt: (id) => call('look', { id }),
      finishAttempt: () => call('finish', RESULT),
    },
    clock,
    ask,
    kept,
  );
  const loseAfter = (ms: number) => {
    silence = ms;
  };
  return { work, clock, asked, ask, fails, loseAfter };
}

test('when the time runs out, what stands on the screen still counts', async () => {
  const { work, clock, asked, fails } = played({ timeLimitSec: 60 });
  await work.start();
  // The full minute, although the phone's clock is ahead: what counts is the time elapsed since
  // the start call. Reading it also notes that somebody was there.
  expect(work.secondsLeft()).toBe(60);
  await clock.advance(60_000);
  expect(work.secondsLeft()).toBe(0);
  work.respond(QUESTIONS[0]!, 'half typed');
  fails.set('answer', 403).set('finish', 403);
  // The refused answer is swallowed and stays unsent; the rejection comes from the refused finish.
  await expect(work.timeUp()).rejects.toThrow('refused');
  expect(asked).toEqual(['start', 'answer a half typed', 'finish']);
  // The time runs out once per attempt, so a further end has to come through finish.
  expect(await work.timeUp()).toBe(false);
  fails.clear();
  // Who was there isn't asked, however long the way back into the net takes.
  await clock.advance(120_000);
  await work.finish();
  expect(work.state.getState().result).toEqual(RESULT);
});

test('whatever has an answer is sent, most of it before the time is over', async () => {
  const { work, clock, asked, loseAfter } = played({ timeLimitSec: 60 });
  await work.start();
  for (const question of QUESTIONS) work.respond(question, 'x');
  await clock.advance(55_000);
  // Sends b alone, since a is on screen and may still change. The second call finds the early
  // sending under way and adds nothing.
  work.timeIsShort();
  work.timeIsShort();
  await clock.advance(5000);
  loseAfter(1);
  expect(await work.timeUp()).toBe(true);
  expect(asked).toEqual(['start', 'answer b x', 'answer a x', 'answer a x', 'finish']);
});

test('an attempt that has ended elsewhere shows its result, and one that is forgotten makes room', async () => {
  const { work, asked, fails } = played();
  await work.start();
  work.respond(QUESTIONS[0]!, 'x');
  // 409 means the attempt has ended, so the failed answer goes on to finish, which brings the
  // result, and still rejects.
  fails.set('answer', 409);
  await expect(work.answer()).rejects.toThrow('refused');
  expect(work.state.getState().result).toEqual(RESULT);

  await work.start();
  work.respond(QUESTIONS[0]!, 'x');
  // A 404 on the answer could mean just the question is gone, so the attempt itself is looked up.
  // That is gone too, and the refused finish then clears the state.
  fails.set('answer', 404).set('look', 404).set('finish', 404);
  await expect(work.answer()).rejects.toThrow('refused');
  expect(work.state.getState()).toMatchObject({ attempt: null, result: null, responses: {} });
  expect(asked.filter((call) => call === 'finish')).toHaveLength(2);
});

test('the time that a lost answer took is not the student’s', async () => {
  const { work, asked, loseAfter } = played({ timeLimitSec: 60 });
  loseAfter(50_000);
  await work.start();
  expect(asked).toEqual(['start', 'start']);
  // The count restarts with each try, so the 50 seconds of the lost one aren't taken off.
  expect(work.secondsLeft()).toBe(60);
});

test('an attempt that the end of the app cut off goes on, and so does its clock', async () => {
  const before = played({ timeLimitSec: 60 });
  await before.work.start();
  before.work.respond(QUESTIONS[0]!, 'half typed');
  const kept = before.work.toKeep()!;

  // Moving the start back 20 seconds stands for the time the app was closed: 60 - 20 leaves 40.
  // The limit comes from the kept attempt.
  const { work, clock, asked } = played({}, { ...kept, since: kept.since - 20_000 });
  expect(work.secondsLeft()).toBe(40);
  await clock.advance(40_000);
  expect(work.secondsLeft()).toBe(0);
  await work.timeUp();
  expect(asked).toEqual(['answer a half typed', 'finish']);
  expect(work.toKeep()).toBeUndefined();
});

test('what was left until its time was over is handed in only with its writer’s word', async () => {
  const before = played({ timeLimitSec: 60 });
  await before.work.start();
  before.work.respond(QUESTIONS[0]!, 'x');
  const kept = before.work.toKeep()!;

  // The time ended a second before the return, so nobody was seen with time left and the writer is
  // asked first.
  const { work, asked, ask, fails } = played({}, { ...kept, since: kept.since - 61_000 });
  expect(work.secondsLeft()).toBe(0);
  expect(await work.timeUp()).toBe(false);
  fails.set('answer', 409);
  // A 409 would normally lead to finish, but the question gets no yes here, so no finish call
  // follows.
  await expect(work.answer()).rejects.toThrow('refused');
  expect(asked).toEqual(['answer a x']);
  ask.mockResolvedValueOnce('handIn');
  fails.set('finish', 403);
  await expect(work.finish()).rejects.toThrow('refused');
  fails.delete('finish');
  // The yes was scripted once; this try passes because the first one is remembered.
  expect(await work.finish()).toBe(true);
  expect(asked.at(-1)).toBe('finish');
  // The answer is still refused with 409, so question 1 is reported as not arrived.
  expect(work.unsent()).toEqual([1]);

  // A phone that sleeps meanwhile is no different.
  const slept = played({ timeLimitSec: 600 });
  slept.ask.mockResolvedValue('discard');
  await slept.work.start();
  // Nothing reads the time left during these 600 seconds, so the last sighting is the start,
  // beyond the 90 seconds allowed.
  await slept.clock.advance(600_000);
  expect(await slept.work.timeUp()).toBe(false);
  expect(slept.asked).toEqual(['start']);
  expect(slept.work.toKeep()).toBeUndefined();
});

test('an answer that is on its way when the time runs out arrives once, before the end', async () => {
  const { work, asked } = played({ timeLimitSec: 60 });
  await work.start();
  work.respond(QUESTIONS[0]!, 'x');
  // The end waits for the running answer, whose reply is then recorded, so there is nothing left
  // to send twice.
  expect(await Promise.all([work.answer(), work.timeUp()])).toEqual([true, true]);
  expect(asked).toEqual(['start', 'answer a x', 'finish']);
});

test('one thing at a time, and a failure loses nothing', async () => {
  const { work, asked, fails } = played();
  work.respond(QUESTIONS[0]!, 'x');
  fails.set('answer', 403);
  await expect(work.answer()).rejects.toThrow('refused');
  fails.clear();
  // The second answer is turned away while the first runs. Both ends wait for that answer, then
  // one of them gets through.
  const pressed = [work.answer(), work.answer(), work.finish(), work.finish()];
  expect(await Promise.all(pressed)).toEqual([true, false, true, false]);
  expect(asked).toEqual(['start', 'answer a x', 'answer a x', 'finish']);
  expect(await work.answer()).toBe(false);
});

test('an end by hand in the last second is the only one', async () => {
  const { work, clock, asked } = played({ timeLimitSec: 60 });
  await work.start();
  await clock.advance(60_000);
  // Both set out before either has claimed the work; the one that comes second is turned away
  // without a call.
  await Promise.all([work.finish(), work.timeUp()]);
  expect(asked).toEqual(['start', 'finish']);
  expect(work.state.getState().result).toEqual(RESULT);
});

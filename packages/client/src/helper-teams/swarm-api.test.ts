/*
 * Runs the calls of the helper-team service against prepared answers and a clock that is moved by
 * hand. Each request takes the next answer and is noted as one line of text, so a case can check
 * what was sent, in what order and when. The watch cases move the clock up to just before a
 * deadline and then past it.
 */
import { expect, test } from 'vitest';
import { OstrelApiError } from '../calls/errors';
import type { RequestOptions } from '../client-options';
import { AccountEvents } from '../socket/account-event-hub';
import { ManualClock } from '../testing/manual-clock';
import { SwarmLiveApi } from './swarm-live-api';
import { readTranscript } from './transcript-page';

/**
 * Gives back a function, so the error is thrown when the request is made and not while the case is
 * set up.
 */
const refuse =
  (status: number, code = `http_${status}`) =>
  () => {
    throw new OstrelApiError(status, code, '');
  };

/**
 * Answers are used up in order, and once they run out a request gets undefined. As `edge` is
 * async, an answer that throws becomes a rejected promise, like a failed call.
 */
function service(...answers: (() => unknown)[]) {
  const clock = new ManualClock();
  const events = new AccountEvents();
  const calls: string[] = [];
  const edge = async (path: string, { method = 'GET', json }: RequestOptions = {}) => {
    const place = path.replace('/u/ostrel-cloud/swarm', '');
    calls.push([method, place, ...(json === undefined ? [] : [JSON.stringify(json)])].join(' '));
    return answers.shift()?.() as never;
  };
  return { api: new SwarmLiveApi(edge, () => events, clock), clock, events, calls };
}

// The answers go to the list, to run_a and to run_b, in that order. The third fails, so the title
// 'B' can only come from the list.
test('one run that cannot be read hides no other', async () => {
  const runs = { runs: [{ id: 'run_a' }, { id: 'run_b', title: 'B' }] };
  const { api } = service(
    () => runs,
    () => ({ run: { id: 'run_a', title: 'A' } }),
    refuse(500),
  );
  const state = await api.load('chat 1');
  expect(Array.from(state.runs.values(), ({ id, title }) => id + title)).toEqual(['run_aA', 'run_bB']);
});

test('a reason is sent only when there is one', async () => {
  const { api, calls } = service();
  await api.approve('r/1', 'q', 'deny');
  await api.approve('r', 'q', 'deny', 'x'.repeat(2500));
  expect(calls[0]).toBe('POST /runs/r%2F1/approvals {"request_id":"q","choice":"deny"}');
  // The long reason has no spaces, so the last piece of the line is the whole JSON body.
  expect(JSON.parse(calls[1]?.split(' ').at(-1) ?? '').reason).toHaveLength(2000);
});

// `data` stands in for `messages`, and a numeric cursor becomes text. 'disk' is no known source
// and -1 no valid place, so both are dropped.
test('a page of a transcript keeps what is right of it', () => {
  expect(
    readTranscript({ data: [{ a: 1 }, 'x'], cursor: 42, source: 'disk', live_gen: -1, truncated: true }),
  ).toEqual({
    messages: [{ a: 1 }],
    cursor: '42',
    truncated: true,
  });
  expect(readTranscript(null)).toEqual({ messages: [] });
});

// A watch of 30 seconds is renewed after 25, and a failed renewal is tried again within 15 more.
// The second `stop` sends nothing, and no renewal follows it.
test('a watch is renewed in time, tried again, and ended', async () => {
  const { api, clock, calls } = service(
    () => ({ ttl_s: 30, watch_id: 'w' }),
    refuse(500),
    () => undefined,
  );
  const stop = api.watchLoop('r', 'm');
  await clock.advance(24_999);
  expect(calls).toHaveLength(1);
  await clock.advance(1);
  await clock.advance(15_000);
  stop();
  stop();
  await clock.advance(60_000);
  expect(calls).toEqual([
    'POST /runs/r/members/m/watch {}',
    'POST /runs/r/members/m/watch {"watch_id":"w"}',
    'POST /runs/r/members/m/watch {"watch_id":"w"}',
    'DELETE /runs/r/members/m/watch?watch_id=w',
  ]);
});

// After a 404 there is neither another try nor a DELETE, since no watch was ever begun.
test('a watch that is refused is over', async () => {
  const { api, clock, calls } = service(refuse(404));
  const stop = api.watchLoop('r', 'm');
  await clock.advance(100_000);
  stop();
  await clock.advance(1);
  expect(calls).toHaveLength(1);
});

// No reply carries an id here, so a DELETE couldn't say which of the two watches it means. It has
// to wait until both have stopped.
test('only the last who watches a helper ends a watch without an id', async () => {
  const { api, clock, calls } = service();
  const stops = [api.watchLoop('r', 'm'), api.watchLoop('r', 'm')];
  await clock.advance(1);
  for (const stop of stops) stop();
  await clock.advance(1);
  expect(calls.filter((call) => call.startsWith('DELETE'))).toEqual(['DELETE /runs/r/members/m/watch']);
});

// While the instance sleeps, no timer asks again, and 'waking' isn't enough either. 'running'
// brings the second request, and as that is refused too, the third follows 60 seconds later.
test('a sleeping instance is not asked again before it wakes', async () => {
  const { api, clock, events, calls } = service(refuse(409, 'asleep'), refuse(503, 'asleep'));
  const stop = api.watchLoop('r', 'm');
  await clock.advance(600_000);
  events.instanceUpdated('waking');
  expect(calls).toHaveLength(1);
  events.instanceUpdated('running');
  await clock.advance(59_999);
  expect(calls).toHaveLength(2);
  await clock.advance(1);
  expect(calls).toHaveLength(3);
  stop();
});

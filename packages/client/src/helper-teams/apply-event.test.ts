/*
 * Checks that the state of a run comes out right from events that repeat, overtake each other or
 * go missing, together with snapshots from the service. Events are folded one by one into an
 * immutable `Swarm`, snapshots are merged into the result, and the tests compare what is left.
 * Many cases ask for the very same object back when nothing changed. The first tests pin single
 * rules for tools, times, asks and broken input. The later ones use seeded random pieces and whole
 * made-up runs to show that order and repetition don't matter.
 */
import { seededRandom } from '@ruvo/protocol/values/seeded-random';
import { expect, test } from 'vitest';
import { applySwarmEvent } from './apply-event';
import { applySwarmAsk, applySwarmAskDone } from './asks';
import { closeLive, joinRuns, placeLive } from './live-text';
import { mergeSnapshot } from './merge-snapshot';
import { emptySwarm, type Swarm, type SwarmLivePos, type SwarmMember, type SwarmRun } from './records';
import { openQuestions } from './run-views';

const RUN = 'run_0123456789ab';
type Event = [type: string, body: object, at?: number];

/**
 * The run's id is filled in but `body` may override it, and an event without a time happens at
 * 1000 ms.
 */
const apply = (state: Swarm, events: Event[]) =>
  events.reduce(
    (swarm, [type, body, at = 1000]) => applySwarmEvent(swarm, type, { swarm_run_id: RUN, ...body }, at),
    state,
  );
const runOf = (state: Swarm) => state.runs.get(RUN) as SwarmRun;
const helperOf = (state: Swarm, id = 'a') => runOf(state).members.get(id) as SwarmMember;
/**
 * Plays the events on an empty state, as helper "a" unless they name another, and returns that
 * helper.
 */
const helper = (...events: Event[]) =>
  helperOf(
    apply(
      emptySwarm(),
      events.map(([type, body, at]) => [type, { member_id: 'a', ...body }, at]),
    ),
  );

/**
 * Here "a" has started and its one tool is done, "b" has completed, and one notice and one screen
 * holder are known. The rows below repeat some of this or add nothing to it.
 */
const team = apply(emptySwarm(), [
  ['subagent.start', { member_id: 'a', goal: 'Look' }],
  ['subagent.tool', { member_id: 'a', tool_name: 'web_search', tool_call_id: 't1' }],
  ['subagent.tool_done', { member_id: 'a', tool_name: 'web_search', tool_call_id: 't1' }],
  ['subagent.complete', { member_id: 'b' }],
  ['swarm.notice', { text: 'Slow' }],
  ['swarm.screen', { node: 'mac', holder: 'a' }],
]);
// `toBe` asks for the same object, not an equal one: an event without news must return the state
// it was given. Among the rows are exact repeats, an empty piece of text, text for a helper that
// has ended, and bodies that lack what they need.
test.each<[string, object]>([
  ['subagent.tool_done', { member_id: 'a', tool_name: 'web_search', tool_call_id: 't1' }],
  ['subagent.tool', { member_id: 'a', tool_name: '_memory' }],
  ['subagent.text', { member_id: 'a', delta: '' }],
  ['subagent.text', { member_id: 'b', delta: 'more' }],
  ['swarm.notice', { text: 'Slow' }],
  ['swarm.notice', { text: 'Helper “a”: allowed by Auto.' }],
  ['swarm.screen', { node: 'mac', holder: 'a' }],
  ['swarm.screen', { node: 'pc' }],
  ['swarm.run', { swarm_run_id: null, run_id: 'run_ABC' }],
  ['swarm.message', { message: { id: 'x' } }],
  ['swarm.board', { item: { status: 'done' } }],
  ['approval.request', { request_id: 'q' }],
  ['run.started', {}],
])('%s %j says nothing new', (type, body) =>
  expect(applySwarmEvent(team, type, { swarm_run_id: RUN, ...body }, 1200)).toBe(team),
);

test('a tool call counts once, however often it is told', () => {
  const call = { tool_name: 'web_search', tool_call_id: 't1' };
  expect(helper(['subagent.tool', call], ['subagent.tool', call])).toMatchObject({
    toolCount: 1,
    status: 'running',
  });
  // Without a call id, a call counts as a repeat only if it equals the one just before. Of these
  // four the second merges into the first, while the last stands alone because another tool came
  // between: three steps.
  const same = { tool_name: 'web_search', args: { q: 1 } };
  const steps = helper(
    ['subagent.tool', same],
    ['subagent.tool', same],
    ['subagent.tool', { tool_name: 'x' }],
    ['subagent.tool', same],
  );
  expect(steps.steps).toHaveLength(3);
});

// Only the statuses that are known to mean otherwise change the result; an unknown or missing one
// counts as done.
test.each([
  ['partial', 'done'],
  ['timed_out', 'failed'],
  ['whatever', 'done'],
  [undefined, 'done'],
])('a helper that ends with %j is %s', (status, ended) =>
  expect(helper(['subagent.start', {}], ['subagent.complete', { status }]).status).toBe(ended),
);

test('times that nobody told follow from those that are known', () => {
  // The known start and the duration win over the time of arrival: 1000 + 12,000 gives 13,000, not
  // 99,000.
  expect(
    helper(['subagent.start', {}, 1000], ['subagent.complete', { duration_seconds: 12 }, 99_000]).finishedAt,
  ).toBe(13_000);
  // With no start known, the arrival is taken as the end, and the start is counted back from it:
  // 99,000 − 12,000 gives 87,000.
  expect(helper(['subagent.complete', { duration_seconds: 12 }, 99_000])).toMatchObject({
    startedAt: 87_000,
    finishedAt: 99_000,
  });
});

test('a run that goes on after all has not finished', () => {
  const done = apply(emptySwarm(), [['swarm.run', { status: 'done' }, 5]]);
  expect(runOf(done).finishedAt).toBe(5);
  // Going back to running has to clear the end, or the run would carry one while it still works.
  expect(runOf(apply(done, [['swarm.run', { status: 'running' }, 6]])).finishedAt).toBeNull();
});

test('when a run ended, the server says', () => {
  const done = apply(emptySwarm(), [['swarm.run', { status: 'done' }, 9_000_000]]);
  const { id, status } = runOf(done);
  // The service counts in seconds, so 5 becomes 5000 ms. It replaces the end that was taken from
  // the event's arrival.
  expect(runOf(mergeSnapshot(done, { run: { id, status, finished_at: 5 } })).finishedAt).toBe(5000);
});

const ask = {
  request_id: 'q1',
  command: 'rm -rf ~/Photos',
  description: 'Helper “a” on mac: Deletes a folder',
  swarm: { run_id: RUN, member_id: 'a' },
};

// The first two rows differ only in the node: the same command is held for on a computer, but not
// in a workspace.
test.each([
  ['deletes something on a computer', 'rm -rf build', 'mac', true],
  ['deletes something in a workspace', 'rm -rf build', null, undefined],
  ['removes a package', 'npm remove left-pad', null, undefined],
])('an ask that %s is held for as the chat’s own card would have it', (_, command, node, hold) => {
  const request = { ...ask, command, description: 'Cleans up', swarm: { ...ask.swarm, node } };
  expect(runOf(apply(emptySwarm(), [['approval.request', request]])).approvals[0]?.hold).toBe(hold);
});

test('an ask is open until somebody settles it', () => {
  const asked = apply(emptySwarm(), [['approval.request', ask]]);
  // The helper and computer at the front of the description are cut off, which leaves the sentence
  // itself.
  expect(runOf(asked).approvals).toMatchObject([{ description: 'Deletes a folder', hold: true, at: 1000 }]);
  const answered = apply(asked, [['approval.responded', { request_id: 'q1', choice: 'deny' }]]);
  expect(runOf(answered)).toMatchObject({ approvals: [] });
  expect(runOf(answered).resolved.get('q1')?.state).toBe('denied');
  // An ask that was answered stays settled: hearing of it again returns the same state.
  expect(apply(answered, [['approval.request', ask]])).toBe(answered);
});

test('a snapshot only settles an ask that it can have known of', () => {
  const snapshot = { run: { id: RUN }, approvals: [] };
  const asked = apply(emptySwarm(), [['approval.request', ask]]);
  // The ask came at 1000. A snapshot without it at 3000 may have been made before the ask, so it
  // settles nothing; at 5000 the ask counts as settled elsewhere.
  const state = (now: number) => runOf(mergeSnapshot(asked, snapshot, now)).resolved.get('q1')?.state;
  expect([state(3000), state(5000)]).toEqual([undefined, 'elsewhere']);
  // A snapshot with a stale entry can't settle what it doesn't list, so the old ask stays beside
  // the new one.
  const stale = { ...snapshot, approvals: [{ request_id: 'other', stale: true }] };
  const kept = mergeSnapshot(asked, stale, 9000);
  expect(runOf(kept).approvals).toHaveLength(2);
  const gone = mergeSnapshot(asked, snapshot, 9000);
  // An ask settled only by its absence opens again when it is told anew, unlike one with a known
  // answer.
  expect(runOf(apply(gone, [['approval.request', ask]])).approvals).toHaveLength(1);
});

test('account events bring asks, and settle them', () => {
  // The path runs from the outermost helper to the one that asks, so "b" gets "a" as its parent
  // and depth 1, although no event told of either before.
  const question = {
    swarm_run_id: RUN,
    member_id: 'b',
    request_id: 'x:7',
    kind: 'question',
    message_id: 7,
    description: 'Which?',
    path: [{ member_id: 'a' }, { member_id: 'b', goal: 'Buy' }],
  };
  const asked = applySwarmAsk(emptySwarm(), question, 1000);
  expect(helperOf(asked, 'b')).toMatchObject({ status: 'waiting', goal: 'Buy', parentId: 'a', depth: 1 });
  expect(openQuestions(runOf(asked))).toMatchObject([{ body: 'Which?', to_id: 'user' }]);
  expect(openQuestions(runOf(applySwarmAskDone(asked, { requestId: 'x:7', outcome: 'answered' })))).toEqual(
    [],
  );
});

test('a broken snapshot changes nothing, a broken field only itself', () => {
  // A list of the wrong shape throws, so nothing of the snapshot is taken over. A run without an
  // id returns the state as it is, and a single field of the wrong type leaves its earlier or
  // default value.
  expect(() => mergeSnapshot(team, { run: { id: RUN }, members: {} })).toThrow(TypeError);
  expect(() => mergeSnapshot(team, { run: { id: RUN }, members: ['a'] })).toThrow(TypeError);
  expect(mergeSnapshot(team, { run: {} })).toBe(team);
  const odd = mergeSnapshot(team, {
    run: { id: RUN, status: 5, title: {} },
    members: [{ id: 'a', status: [], cost_usd: 'x' }],
  });
  expect(helperOf(odd)).toMatchObject({ status: 'running', costUsd: 0 });
});

test('pieces of text are joined whatever their order', () => {
  // The alphabet repeats every 26 letters and pieces start every 20, so a piece put one step off
  // would show the wrong letters.
  const text = Array.from({ length: 400 }, (_, i) => String.fromCharCode(97 + (i % 26))).join('');
  for (let seed = 1; seed <= 200; seed++) {
    const random = seededRandom(seed);
    let shown = { text: '', pos: null as SwarmLivePos | null };
    // The sender repeats itself, and now and then a piece overtakes the one before it.
    const pieces: number[] = [];
    for (let at = 0; at < text.length; at += 20) pieces.push(at, ...(random() < 0.3 ? [at] : []));
    // Starts at 2, so the first piece is never moved and the text always begins at 0.
    for (let i = 2; i < pieces.length; i++) {
      if (random() < 0.2) [pieces[i - 1], pieces[i]] = [pieces[i] as number, pieces[i - 1] as number];
    }
    for (const at of pieces) {
      // Up to 9 letters more than the step, so neighbouring pieces overlap and must not double
      // those letters.
      const delta = text.slice(at, at + 20 + Math.floor(random() * 10));
      const placed = placeLive(shown.text, shown.pos, { gen: 1, at, delta, dropped: false, now: 0 });
      if (placed) shown = placed;
    }
    // Whatever is held, shown text or a tail that waits for a gap to close, must match the source
    // at its own place.
    const rest = joinRuns([{ at: shown.pos?.start ?? 0, text: shown.text }, shown.pos?.tail ?? null]);
    for (const piece of rest) expect(text.slice(piece.at, piece.at + piece.text.length)).toBe(piece.text);
    // By the end the shown text has to reach the last letter with no gap. The seed is in both
    // lists so that a failure names it.
    expect([seed, (shown.pos?.start ?? 0) + shown.text.length]).toEqual([seed, text.length]);
  }
});

test('a reply that ended takes no late pieces, but may go on later', () => {
  const piece = { gen: 3, at: 0, delta: 'Hello', dropped: false, now: 1000 };
  const open = placeLive('', null, piece);
  const closed = closeLive(open?.pos as SwarmLivePos, 1000);
  expect(closeLive(closed, 5000)).toBe(closed);
  // A piece is refused up to and including 1000 ms after the close, and taken from 1001 ms on.
  expect(placeLive('', closed, { ...piece, now: 2000 })).toBeNull();
  expect(placeLive('', closed, { ...piece, now: 2001 })).toMatchObject({
    text: 'Hello',
    pos: { gen: 3, closed: null },
  });
  // A higher `gen` takes over at once, even from a reply that is still open. It is first heard of
  // at 120, so the text starts there and the missing part counts as one gap.
  expect(placeLive('Hello', open?.pos, { ...piece, gen: 4, at: 120 })).toMatchObject({
    pos: { start: 120, closed: 3, gaps: 1 },
  });
});

/** A run as it went, and what the service says of it in the end. */
function story(seed: number) {
  const random = seededRandom(seed);
  const ids = ['a', 'b', 'c', 'd'].slice(0, 1 + Math.floor(random() * 4));
  const ends = ['done', 'failed', 'stopped'];
  const members = ids.map((id) => ({ id, goal: `Goal ${id}`, status: ends[Math.floor(random() * 3)] }));
  // Questions get odd ids and answers even ones: the second helper asks with 3 and is answered
  // with 4. About half of the questions stay open.
  const messages = ids.flatMap((id, i) => [
    { id: i * 2 + 1, from_id: id, to_id: 'user', kind: 'question', body: `${id}?`, created_at: 5 },
    ...(random() < 0.5
      ? [
          {
            id: i * 2 + 2,
            from_id: 'user',
            to_id: id,
            kind: 'answer',
            body: 'Yes',
            reply_to: i * 2 + 1,
            created_at: 6,
          },
        ]
      : []),
  ]);
  // These asks are still open at the end. Every helper asks in the events, and those not listed
  // here also get an answer, so events and snapshot agree.
  const approvals = ids
    .filter(() => random() < 0.4)
    .map((id) => ({ request_id: `q-${id}`, member_id: id, command: 'ls' }));
  const events: Event[] = [
    ...members.flatMap(({ id, goal, status }): Event[] => [
      ['subagent.start', { member_id: id, goal }],
      ['subagent.tool', { member_id: id, tool_name: 'web_search', tool_call_id: `t-${id}` }],
      ['subagent.text', { member_id: id, gen: 1, at: 0, delta: 'Looking' }],
      ['subagent.tool_done', { member_id: id, tool_name: 'web_search', tool_call_id: `t-${id}` }],
      ['subagent.complete', { member_id: id, status }],
    ]),
    ...messages.map((message): Event => ['swarm.message', { message }]),
    ...ids.map(
      (id): Event => [
        'approval.request',
        { request_id: `q-${id}`, command: 'ls', swarm: { run_id: RUN, member_id: id } },
      ],
    ),
    ...ids
      .filter((id) => !approvals.some(({ member_id }) => member_id === id))
      .map((id): Event => ['approval.responded', { request_id: `q-${id}`, choice: 'once' }]),
    ['swarm.run', { status: 'running', title: 'Trip' }],
  ];
  // A snapshot from midway: some helpers still run, and some messages and asks are missing from
  // it.
  const earlier = {
    run: { id: RUN, status: 'running' },
    members: members.map((member) => ({ ...member, status: random() < 0.5 ? 'running' : member.status })),
    messages: messages.filter(() => random() < 0.5),
    approvals: approvals.filter(() => random() < 0.5),
  };
  // Only this says that the run is done; the events leave it running.
  const snapshot = { run: { id: RUN, status: 'done', title: 'Trip' }, members, messages, approvals };
  return { random, events, earlier, snapshot };
}

/**
 * Reduces a state to what must agree. Helpers and asks are sorted, because their order depends on
 * which was heard of first; messages aren't, so their order is checked too.
 */
const outcome = (state: Swarm) => {
  const { status, members, messages, approvals } = runOf(state);
  return {
    status,
    members: Array.from(members.values(), (member) => `${member.id} ${member.status}`).sort(),
    messages: messages.map(({ id, body, read_at }) => `${id} ${body} ${Boolean(read_at)}`),
    questions: openQuestions(runOf(state)).map(({ id }) => id),
    approvals: approvals.map(({ request_id }) => request_id).sort(),
  };
};

test('what is told again changes nothing, however late', () => {
  for (let seed = 1; seed <= 500; seed++) {
    const { random, events } = story(seed);
    let state = emptySwarm();
    for (const [index, event] of events.entries()) {
      state = apply(state, [event]);
      // One of the events so far, the newest included.
      const repeated = events[Math.floor(random() * (index + 1))] as Event;
      expect([seed, repeated, apply(state, [repeated])]).toEqual([seed, repeated, state]);
    }
  }
});

test('after the last snapshot it is all the same what came before, and in which order', () => {
  for (let seed = 1; seed <= 2000; seed++) {
    const { random, events, earlier, snapshot } = story(seed);
    const inOrder = mergeSnapshot(emptySwarm(), snapshot, 60_000);
    // About 30% of the events come twice and about 7% not at all; sorting by a random place then
    // shuffles the rest.
    const mixed = events
      .flatMap((event) => (random() < 0.3 ? [event, event] : random() < 0.1 ? [] : [event]))
      .map((event) => ({ event, place: random() }))
      .sort((a, b) => a.place - b.place);
    // The events are cut at a random point, with the midway snapshot between the halves. Its time
    // of 30,000 is long after the events' 1000, so it may settle asks that it doesn't list, and
    // the later half may open them again. The last snapshot has to put all of that right.
    const heard = Math.floor(random() * mixed.length);
    const [before, after] = [mixed.slice(0, heard), mixed.slice(heard)].map((part) =>
      part.map(({ event }) => event),
    ) as [Event[], Event[]];
    const state = apply(mergeSnapshot(apply(emptySwarm(), before), earlier, 30_000), after);
    expect([seed, outcome(mergeSnapshot(state, snapshot, 60_000))]).toEqual([seed, outcome(inOrder)]);
  }
});

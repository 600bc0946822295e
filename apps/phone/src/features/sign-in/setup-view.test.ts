/*
 * Tests what setupView shows for an instance's status, the time waited, a place in line and a
 * promised notice. Each row changes only what matters to it, and viewOf fills in the rest.
 */
import { expect, test } from 'vitest';
import { verbatim } from '#/design/text/verbatim';
import { setupView } from './setup-view';

type Given = Partial<Parameters<typeof setupView>[0]>;

/**
 * The spread comes last, so a row can also replace the instance with null, which setupView treats
 * as provisioning.
 */
const viewOf = (given: Given) =>
  setupView({ instance: { status: 'provisioning' }, elapsedMs: 0, noticePromised: false, ...given });

const IN_BACKGROUND = 'Continue. Ruvo finishes setting up in the background';
const queue = { position: 3, etaSec: 120 };

// The limits are exclusive: at 6000 ms the step is still 0 and there is no way onward, at 6500 ms
// both appear. A place in line offers the way onward at once and never calls the wait slow, even
// after 90,500 ms. An error keeps the way onward but cuts its promise, leaving "Continue". Running
// is decided first, so a leftover queue is dropped from the view.
test.each<[string, Given, Partial<ReturnType<typeof setupView>>]>([
  ['begins', { instance: null, elapsedMs: 6000 }, { title: 'Setting up Ruvo…', step: 0, onward: null }],
  ['takes a while', { elapsedMs: 6500 }, { step: 1, trouble: null, onward: IN_BACKGROUND }],
  ['is nearly there', { instance: { status: 'waking' } }, { step: 2, onward: null }],
  ['takes too long', { elapsedMs: 90_500 }, { trouble: 'This is taking longer than usual.' }],
  [
    'waits in line, however long',
    { instance: { status: 'waking', queue }, elapsedMs: 90_500 },
    { queue, trouble: null, onward: 'Continue. Ruvo starts as soon as a spot opens up' },
  ],
  [
    'will tell when it is ready',
    { instance: { status: 'waking', queue }, noticePromised: true },
    { onward: "Continue. We'll notify you when it's ready" },
  ],
  [
    'fails',
    { instance: { status: 'error' } },
    { pose: 'sleep', trouble: 'Something went wrong starting Ruvo.', onward: null },
  ],
  [
    'has failed, and promises nothing',
    { instance: { status: 'error' }, elapsedMs: 6500 },
    { onward: 'Continue' },
  ],
  [
    'has failed in line, and promises nothing',
    { instance: { status: 'error', queue }, noticePromised: true },
    { onward: 'Continue' },
  ],
  [
    'is done',
    { instance: { status: 'running', queue }, elapsedMs: 90_500, userName: 'Ada Berg' },
    { title: verbatim('Ruvo is ready, Ada'), step: 3, queue: null, trouble: null, onward: null },
  ],
  [
    'is done for a Vietnamese',
    { instance: { status: 'running' }, userName: 'Nguyễn Văn An' },
    { title: verbatim('Ruvo is ready, An') },
  ],
  ['is done for who has no name', { instance: { status: 'running' } }, { title: 'Ruvo is ready' }],
])('a start that %s', (_case, given, shown) => {
  // A row names only the parts of the view it is about; the others aren't compared.
  expect(viewOf(given)).toMatchObject(shown);
});

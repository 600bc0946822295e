import { expect, test } from 'vitest';
import type { RequestOptions } from '../client-options';
import { type EduApi, eduApi } from './edu-api';

/** Notes each call as the server would see it. */
async function called(run: (edu: EduApi) => Promise<unknown>, reply: unknown = {}) {
  const calls: string[] = [];
  // Parts that are undefined or false drop out of the line, while an empty body still shows as
  // `{}`. GET is assumed when a call names no method.
  const note = (_base: string, path: string, { method = 'GET', json, auth }: RequestOptions = {}) =>
    calls.push(
      [method, path, json && JSON.stringify(json), auth === false && 'no sign-in'].filter(Boolean).join(' '),
    );
  const asked = run(
    eduApi({
      request: async <T>(...call: Parameters<typeof note>) => {
        note(...call);
        return reply as T;
      },
      raw: async (...call) => {
        note(...call);
        return new Response('text');
      },
    }),
  );
  // A failure becomes the answer, so that tests can compare an error like any other value.
  const answer = await asked.catch((error: unknown) => error);
  // Only the first call is handed back; a second one would go unnoticed.
  return { call: calls[0], answer };
}

test.each<[string, (edu: EduApi) => Promise<unknown>]>([
  ['GET /v1/edu/sets/a%20%2F%3F', (edu) => edu.set('a /?')],
  ['POST /v1/edu/sets {}', (edu) => edu.createSet()],
  ['GET /v1/edu/review/due?limit=50', (edu) => edu.reviewDue({ deckId: '', limit: 50 })],
  ['GET /v1/edu/review/due', (edu) => edu.reviewDue()],
  ['GET /v1/edu/quizzes/q', (edu) => edu.quiz('q', { key: false })],
  ['GET /v1/edu/quizzes/q?key=1', (edu) => edu.quiz('q', { key: true })],
  ['GET /v1/edu/export/notes/n?format=md&key=0', (edu) => edu.exportText('notes', 'n', 'md')],
  ['GET /v1/blobs/a%20b/c', (edu) => edu.blob('a b/c')],
  ['GET /v1/blobs/k no sign-in', (edu) => edu.blob('k', {})],
  ['GET /v1/capture/t/t1 no sign-in', (edu) => edu.capturePublic('t1')],
  ['POST /v1/capture/t/t1/items no sign-in', (edu) => edu.captureUpload('t1', 'x', 'image/jpeg')],
  ['DELETE /v1/capture/t/t1/items/i no sign-in', (edu) => edu.captureDelete('t1', 'i')],
  ['POST /v1/capture/t/t1/done {} no sign-in', (edu) => edu.captureDone('t1')],
  [
    'POST /v1/edu/classes/c/invites {"emails":["a@b.c"],"role":"student"}',
    (edu) => edu.invite('c', ['a@b.c']),
  ],
  ['POST /v1/edu/classes/c/invite/accept {}', (edu) => edu.answerInvite('c', 'accept')],
  ['GET /v1/edu/school/students', (edu) => edu.schoolPeople('students', '')],
  ['GET /v1/edu/school/audit?limit=50', (edu) => edu.schoolAudit()],
  ['POST /v1/orgs {"name":"Oak","kind":"school"}', (edu) => edu.createSchool('Oak', '')],
])('%s', async (line, run) => {
  expect((await called(run)).call).toBe(line);
});

test('reads lists however they are sent, and each row for itself', async () => {
  const row = { questionId: 'q', label: 'Slip' };
  const rubric = async (reply: unknown) => (await called((edu) => edu.rubric('a'), reply)).answer;
  expect(await rubric([row])).toEqual([row]);
  // Unfit rows are dropped as long as one fits. An empty list is a valid answer too, but a list in
  // which no row fits is an error, as the next test shows.
  expect(await rubric({ items: [null, row, {}] })).toEqual([row]);
  expect(await rubric([])).toEqual([]);
});

test.each([null, {}, [null], { id: 'a', title: 'A', items: [null] }, { id: 'a', title: 'A' }])(
  'says of nothing that there is none: %j',
  async (reply) => {
    // None of the replies fits either method. The last two carry a proper `id` and `title` but
    // lack usable rows, so a good head alone isn't enough.
    const asked = [(edu: EduApi) => edu.plan('a'), (edu: EduApi) => edu.rubric('a')];
    for (const ask of asked) expect((await called(ask, reply)).answer).toMatchObject({ status: 502 });
  },
);

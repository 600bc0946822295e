/*
 * Drives a teacher's grading session through late replies, other teachers' saves and work handed
 * in anew. A small server in memory stands behind the calls. Saves and regrades stay open until a
 * test answers them, so the test picks the moment when a reply lands. The usual order is to start
 * an action, settle until its call is sent, change something, answer, and only then await the
 * action.
 */
import type { ChangedGrade, QuestionGrade, Submission } from '@ruvo/protocol/learning/class-answers';
import '#/state/testing/mock-phone';
import { settle } from '@ruvo/client/testing/manual-clock';
import { beforeEach, expect, test, vi } from 'vitest';
import { beginAccount } from '#/state/account/account-signal';
import { gradeWork } from './grade-work';
import { blankGrade } from './grading-rules';

vi.mock('#/design/overlays/toast', () => ({ toast: () => {} }));
beforeEach(beginAccount);

const QUESTION = { id: 'q', label: '1', prompt_md: '', points: 2 };

/**
 * One student per letter, with a saved draft that has 'x' ticked: 'ab' gives the submissions a and
 * b with the grades g-a and g-b.
 */
function classOf(names: string) {
  const submissions = [...names].map(
    (name): Submission => ({
      id: name,
      studentName: name,
      status: 'graded',
      late: false,
      total: 2,
      pages: [],
      grades: [
        { ...blankGrade({ id: name }, QUESTION), id: `g-${name}`, status: 'draft', appliedItems: ['x'] },
      ],
    }),
  );
  // Open replies in the order of their calls. Calling one saves the grade on the server and then
  // resolves the promise.
  const answers: ((grade: Partial<ChangedGrade>) => void)[] = [];
  const sent: string[] = [];
  const reply = (what: string, id: string) => {
    sent.push(`${what} ${id}`);
    // Works for both kinds of id: 'g-a' of a grade and 'a' of a submission end in the same letter.
    const name = id.slice(-1);
    return new Promise<ChangedGrade>((resolve) =>
      answers.push((grade) => {
        // Ticks that an answer leaves out are saved as none, so a test has to name those it wants
        // kept.
        const saved = {
          ...blankGrade({ id: name }, QUESTION),
          id: `g-${name}`,
          appliedItems: [],
          total: 1,
          ...grade,
        };
        // Stored before the promise resolves, so whoever loads after the reply finds it. The
        // submission's total goes from 2 to 1, which shows whether the reply's total was taken
        // over.
        server.set(name, { ...(server.get(name) as Submission), total: saved.total, grades: [saved] });
        resolve(saved);
      }),
    );
  };
  const assignment = {
    id: 'a',
    title: '',
    kind: '',
    status: 'published' as const,
    dueAt: null,
    points: 2,
    questions: [QUESTION],
  };
  const server = new Map(submissions.map((own) => [own.id, own]));
  const slow = { until: Promise.resolve() };
  const work = gradeWork({ assignment, submissions, rubric: [] }, undefined, {
    submission: async (id) => server.get(id) as Submission,
    submissions: async () => {
      // Copied before the wait: a delayed reply carries what was there when it was asked for, and
      // so can be stale.
      const all = [...server.values()];
      await slow.until;
      return all;
    },
    updateQuestionGrade: (id, { status, appliedItems }) => reply(`${status}:${appliedItems.join()}`, id),
    gradeByHand: (id) => reply('by hand', id),
    regradeWithAi: (id) => reply('again', id) as Promise<QuestionGrade>,
  });
  return { work, server, slow, sent, answers, at: () => work.shown()?.cell.studentName };
}

test('an approval lands on the answer that it was made for', async () => {
  const { work, sent, answers, at } = classOf('abc');
  work.tick('y');
  const approved = work.approve();
  await settle();
  expect(sent).toEqual(['edited:x,y g-a']);
  work.goTo(2);
  work.tick('z');
  answers[0]?.({ status: 'edited', appliedItems: ['x', 'y'] });
  await approved;
  // The reply for a leaves c's unsaved 'z' alone, and the approval doesn't move on, because the
  // place is no longer a.
  expect([at(), work.shown()?.ticked]).toEqual(['c', ['x', 'z']]);
  expect(work.state.getState().queue.map(({ status }) => status)).toEqual(['edited', 'draft', 'changed']);
  expect(work.state.getState().submissions[0]?.total).toBe(1);
});

test('who approves comes to the next answer, and the last one stays', async () => {
  const { work, answers, at } = classOf('ab');
  for (const name of ['a', 'b']) {
    expect(at()).toBe(name);
    const approved = work.approve();
    await settle();
    answers.at(-1)?.({ status: 'approved', appliedItems: ['x'] });
    await approved;
  }
  // With both approved there is no next answer to review, so the place stays where it is instead
  // of becoming empty.
  expect(at()).toBe('b');
});

test('a grade that the assistant looks at again changes no ticks elsewhere', async () => {
  const { work, answers } = classOf('ab');
  // The refusal isn't asked for here: a 'graded' submission hasn't been released, so the regrade
  // goes ahead.
  const again = work.regrade(async () => false);
  await settle();
  work.goTo(1);
  work.tick('y');
  answers[0]?.({ status: 'draft', appliedItems: [] });
  await again;
  expect(work.shown()?.ticked).toEqual(['x', 'y']);
  work.goTo(0);
  expect(work.shown()?.ticked).toEqual([]);
});

test('nobody is graded anew before their eyes unasked', async () => {
  const { work, server, sent } = classOf('a');
  // Another teacher has released it since.
  server.set('a', { ...(server.get('a') as Submission), status: 'released' });
  // The session still holds 'graded'. Regrading loads the submission first, which is how the
  // release is noticed.
  await work.regrade(async () => false);
  expect(sent).toEqual([]);
  // Not awaited, since nobody answers this call and the promise would stay open.
  void work.regrade(async () => true);
  await settle();
  expect(sent).toEqual(['again g-a']);
});

test('what is ticked while an approval is on its way stays there', async () => {
  const { work, answers, at } = classOf('ab');
  const approved = work.approve();
  await settle();
  // Ticked after the call was sent. The reply clears only the ticks that were there at sending, so
  // these survive and hold the place at a.
  work.tick('y');
  answers[0]?.({ status: 'approved', appliedItems: ['x'] });
  await approved;
  expect([at(), work.shown()?.ticked]).toEqual(['a', ['x', 'y']]);
});

test('what another teacher has graded meanwhile shows, but never over what was saved here since', async () => {
  const { work, server, slow, answers, at } = classOf('ab');
  const [grade] = work.shown()?.submission.grades ?? [];
  const gradedAs = (status: string) =>
    server.set('a', {
      ...(server.get('a') as Submission),
      total: 0,
      grades: [{ ...(grade as QuestionGrade), status }],
    });
  gradedAs('edited');
  await work.catchUp();
  expect([work.shown()?.cell.status, work.shown()?.submission.total]).toEqual(['edited', 0]);

  work.tick('y');
  const approved = work.approve();
  // The class list is copied before the save but arrives after the approval is done. By then the
  // submissions held here have been replaced, so the stale list is dropped.
  slow.until = approved;
  const late = work.catchUp();
  await settle();
  answers[0]?.({ status: 'edited', appliedItems: ['x', 'y'] });
  await late;
  work.goTo(0);
  expect(work.shown()?.ticked).toEqual(['x', 'y']);

  // The assistant is grading it anew.
  gradedAs('pending');
  // A saved grade that is pending leaves the queue. The place was index 0, and b now stands there.
  await work.catchUp();
  expect(at()).toBe('b');
});

test('what a student hands in again is seen as it is now, and nobody has judged it', async () => {
  const { work, server, sent, answers, at } = classOf('ab');
  const approved = work.approve();
  await settle();
  answers[0]?.({ status: 'approved', appliedItems: ['x'] });
  await approved;
  work.goTo(0);
  work.tick('y');
  // Without its grades, the new work has nothing that an earlier judgement could cling to.
  const { grades: _, ...own } = server.get('a') as Submission;
  const handIn = (url: string) =>
    server.set('a', { ...own, total: null, status: 'submitted', pages: [{ url, questionIds: [] }] });
  handIn('/new?right=1');
  await work.catchUp();
  expect(work.shown()).toMatchObject({
    isBlank: true,
    ticked: [],
    submission: { pages: [{ url: '/new?right=1' }] },
  });
  // A stays in the queue although it reads 'pending': it has no grade at all, whereas a saved
  // grade with that status would be left out.
  expect(work.state.getState().queue.map(({ status }) => status)).toEqual(['pending', 'draft']);

  // An address that only carries another right is no news.
  work.tick('x');
  handIn('/new?right=2');
  await work.catchUp();
  expect(work.shown()?.ticked).toEqual(['x']);
  handIn('/newer');
  // The look before saving finds another address, takes the new work in and fails. No save goes
  // out, and the unsaved tick is gone.
  await expect(work.approve()).rejects.toThrow('This was changed elsewhere.');
  expect([at(), work.shown()?.ticked, sent]).toEqual(['a', [], ['approved:x g-a']]);
});

test('the queue learns what others have finished, and forgets nobody', async () => {
  const { work, server, answers, at } = classOf('abcd');
  const own = server.get('b') as Submission;
  server.set('b', { ...own, grades: own.grades?.map((grade) => ({ ...grade, status: 'approved' })) });
  // Fresh submissions are laid over the known ones by id, so d stays although the server no longer
  // lists it, and e is added.
  server.delete('d');
  server.set('e', { ...own, id: 'e', studentName: 'e' });
  await work.catchUp();
  const approved = work.approve();
  await settle();
  answers[0]?.({ status: 'approved', appliedItems: ['x'] });
  await approved;
  expect([
    at(),
    work.state
      .getState()
      .queue.map(({ studentName }) => studentName)
      .join(''),
  ]).toEqual(['c', 'abcde']);
});

test('a change that nobody has approved is still to be reviewed', async () => {
  const { work, answers } = classOf('a');
  const status = () => work.shown()?.cell.status;
  const approved = work.approve();
  await settle();
  answers[0]?.({ status: 'approved', appliedItems: ['x'] });
  await approved;
  work.tick('y');
  expect(status()).toBe('changed');
  // Back to ['x'], the same as what is saved, so the cell shows the grade's own status again.
  work.tick('y');
  expect(status()).toBe('approved');
});

test('no teacher replaces a grade that they haven’t seen', async () => {
  const { work, server, sent, at } = classOf('ab');
  const own = server.get('a') as Submission;
  const decide = (decision: Partial<QuestionGrade>) =>
    server.set('a', { ...own, grades: own.grades?.map((grade) => ({ ...grade, ...decision })) });
  work.tick('y');
  decide({ status: 'edited', appliedItems: ['z'] });
  await expect(work.approve()).rejects.toThrow('This was changed elsewhere.');
  expect([at(), work.shown()?.ticked]).toEqual(['a', ['z']]);

  // What has arrived already isn't sent again.
  work.tick('y');
  decide({ status: 'edited', appliedItems: ['y', 'z'] });
  // Ticked here is ['z', 'y'], and the server holds the same two as 'edited'. Order doesn't count,
  // so the stored grade is taken as the result without a save.
  await work.approve();
  expect([at(), sent]).toEqual(['b', []]);
});

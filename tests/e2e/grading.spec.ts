/*
 * Plays the teacher and the student around graded homework: grading a class, reviewing answer by
 * answer, releasing, and asking for a regrade. Each test signs in and steers the local service
 * through `control`, which sets its speed, makes requests fail or hands work in again, while
 * `changeAnswer` rewrites what the page receives until `page.unroute` lifts it. Failed saves are
 * set up right before the press they hit, and the same press is then repeated to show that the
 * work survived.
 */
import type { Page } from '@playwright/test';
import { LEVERS_ID, SLOPES_ID } from '@ruvo/local-service/learning/homework';
import { changeAnswer, expect, isKept, send, signIn, test } from './app';

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });
const dialog = (page: Page) => page.getByRole('dialog');

/** Answers the app's question, or closes its notice. */
const choose = (page: Page, name: string) => dialog(page).getByRole('button', { name, exact: true }).click();

test('a class of thirty is graded, reviewed and released', async ({ page, control }) => {
  // Thirty answers take their time.
  test.slow();
  await control.speed(20);
  await signIn(page);
  await page.goto(`/learn/assignment/${SLOPES_ID}`);
  await button(page, 'Grade 4 with Ruvo').click();
  await expect(page.getByText(/^Ruvo is grading… \d of 4$/)).toBeVisible();
  // Waits until none of the four is left ungraded; the review below counts on all drafts being
  // there.
  await expect(page.getByText('Submitted', { exact: true })).toHaveCount(0);

  // The queue goes from student to student, and then to the next question.
  await button(page, /^Ada Novak/).click();
  // 84 answers are 28 students times three questions, so 28 approvals use up question 1 and the
  // queue comes back to Ada Novak with question 2.
  for (let reviewed = 0; reviewed < 28; reviewed++) {
    await expect(page.getByText(`${reviewed} of 84 answers reviewed`)).toBeVisible();
    // As long as it takes to look at it.
    await page.waitForTimeout(400);
    await button(page, 'Approve & next').click();
  }
  await expect(page.getByText('Q2 · Ada Novak')).toBeVisible();
  await button(page, 'Close').click();

  // A row leads to what is left of one student.
  for (const question of [2, 3]) {
    await button(page, /^Ada Novak/).click();
    await expect(page.getByText(`Q${question} · Ada Novak`)).toBeVisible();
    await page.waitForTimeout(400);
    // The second click of the pair must not approve Ben Okafor's answer unseen. The count shows
    // it: 28 before, then 27 + 2 = 29 and 27 + 3 = 30.
    await button(page, 'Approve & next').dblclick();
    await expect(page.getByText(`Q${question} · Ben Okafor`)).toBeVisible();
    await expect(page.getByText(`${27 + question} of 84 answers reviewed`)).toBeVisible();
    await button(page, 'Close').click();
  }

  // A colleague may have approved more since.
  await changeAnswer(page, '**/submissions', ({ submissions }: { submissions: object[] }) =>
    submissions.map((own) => ({ ...own, status: 'reviewed' })),
  );
  // The button still counts from the list fetched earlier, while the question counts from the
  // rewritten answer, hence 1 here and 30 there.
  await button(page, 'Release 1 to students').click();
  await expect(dialog(page)).toContainText('Release 30 grades?');
  // With the rewriting gone, asking again has to come back to 1, so the earlier count may not be
  // remembered.
  await page.unroute('**/submissions');
  await choose(page, 'Cancel');
  await button(page, /^Release/).click();
  await expect(dialog(page)).toContainText('Release 1 grade?');
  await choose(page, 'Release');
  await expect(page.getByText('1 student can now see their feedback.')).toBeVisible();
  await choose(page, 'OK');
  await expect(button(page, /^Ada Novak.*Released/)).toBeVisible();
});

test('a grade that couldn’t be saved stays as it was ticked, and two teachers see each other’s', async ({
  page,
  context,
  control,
}) => {
  await signIn(page);
  await page.goto(`/learn/grade/${SLOPES_ID}?submission=slopes-2`);
  await expect(page.getByText('Q1 · Ben Okafor')).toBeVisible();
  const other = await context.newPage();
  await other.goto(`/learn/grade/${SLOPES_ID}`);
  await expect(other.getByText('Q1 · Ada Novak')).toBeVisible();
  await page.bringToFront();

  const slip = page.getByRole('checkbox', { name: /^Slip in the arithmetic/ });
  // Reading the state first keeps the test independent of how the draft was ticked; from here on
  // `!was` is expected on both pages.
  const was = await slip.isChecked();
  await slip.click();
  // Only the next save is refused: the second press goes through with nothing reset in between.
  await control.fault({ on: 'PATCH /v1/edu/question-grades', kind: 'answer', status: 409 });
  await button(page, 'Approve & next').click();
  await expect(dialog(page)).toContainText("Couldn't save");
  await choose(page, 'OK');
  await expect(slip).toBeChecked({ checked: !was });
  await button(page, 'Approve & next').click();
  await expect(page.getByText('Q1 · Chiara Rossi')).toBeVisible();

  // This page was loaded before the change, so moving on to Ben Okafor must bring in what the
  // other teacher saved.
  await other.bringToFront();
  await other.getByRole('button', { name: 'Next', exact: true }).click();
  await expect(other.getByText('Edited')).toBeVisible();
  await expect(other.getByRole('checkbox', { name: /^Slip in the arithmetic/ })).toBeChecked({
    checked: !was,
  });
});

test('a student hands in again while a teacher looks at what they had', async ({ page, control }) => {
  await signIn(page);
  await page.goto(`/learn/grade/${SLOPES_ID}`);
  await expect(page.getByText("Ruvo's draft")).toBeVisible();
  await button(page, 'Submitted page').click();
  await expect(dialog(page).getByRole('img', { name: 'Submitted page' })).toBeVisible();
  await choose(page, 'Close');
  await page.getByRole('checkbox').first().click();
  await control.handInAgain('slopes-1');
  // The wait starts before the press, since the request may be over by the time the notice is
  // closed.
  const newPage = page.waitForRequest('**/slopes-1-again-1.png*');
  await button(page, 'Approve & next').click();
  await expect(dialog(page)).toContainText('This was changed elsewhere.');
  await choose(page, 'OK');
  await newPage;

  // Nobody has ticked anything for these pages. The score is seen before it is given.
  await expect(page.getByText('– of 4 points')).toBeVisible();
  await page.waitForTimeout(400);
  // The first click only brings up the score and the second comes too soon to give it, so the
  // count stays at 0 until the later, separate press.
  await button(page, 'Approve & next').dblclick();
  await expect(page.getByText('4 of 4 points')).toBeVisible();
  await expect(page.getByText('0 of 84 answers reviewed')).toBeVisible();
  await page.waitForTimeout(400);
  await button(page, 'Approve & next').click();
  await expect(page.getByText('Q1 · Ben Okafor')).toBeVisible();

  // Something else is ticked now than what was approved.
  await button(page, 'Previous').click();
  await page.getByRole('checkbox').first().click();
  await expect(page.getByText('Not approved yet')).toBeVisible();
  await button(page, 'Close').click();
  await expect(dialog(page)).toContainText("1 change isn't approved yet.");
  // `Stay` keeps the change on screen to be approved; after that `Close` leaves without asking.
  await choose(page, 'Stay');
  await page.waitForTimeout(400);
  await button(page, 'Approve & next').click();
  await expect(page.getByText('Q1 · Ben Okafor')).toBeVisible();
  await button(page, 'Close').click();
  await expect(page).toHaveURL('/');
});

test('a card in a chat doesn’t stay at work that was still being graded', async ({ page, control }) => {
  await control.speed(20);
  await signIn(page);
  await changeAnswer(page, '**/submissions', ({ submissions }: { submissions: object[] }) =>
    submissions.map((own) => ({ ...own, status: 'grading', grades: [] })),
  );
  await page.goto('/session/new');
  await send(page, 'Grade the worksheets');
  await expect(page.getByText('Ruvo is still grading…')).toBeVisible();
  // From here the page gets the true state, and the card must find it without a reload.
  await page.unroute('**/submissions');
  // It looks again every few seconds.
  await expect(page.getByText('72 of 72 answers waiting for your review')).toBeVisible();
});

test('a student finds the way from a link to a question about their grade', async ({ page, control }) => {
  await signIn(page);
  // Not everybody may see what a class has handed in.
  await control.fault({
    on: `GET /v1/edu/assignments/${LEVERS_ID}/submissions`,
    kind: 'answer',
    status: 403,
  });
  await page.goto(`/learn/grade/${LEVERS_ID}`);
  await expect(page).toHaveURL(`/learn/assignment/${LEVERS_ID}`);
  await expect(page.getByText('6.5 / 8')).toBeVisible();
  await button(page, 'Turned the ratio round, −2 points').click();
  await expect(page.getByText('Question 2 · −2')).toBeVisible();

  const note = page.getByPlaceholder(/^e\.g\. I wrote/);
  const ask = () => button(page, 'Request a regrade').nth(1).click();
  await ask();
  await note.fill('ok');
  await expect(button(page, 'Send request')).toBeDisabled();
  await note.fill(' My ratio is right. ');
  // Reloading before the draft is stored could lose it. The spaces around it stay in the field and
  // are gone only from what is sent.
  await isKept(page, 'My ratio is right.');
  await page.reload();
  await ask();
  await expect(note).toHaveValue(' My ratio is right. ');
  await control.fault({ on: 'POST /v1/edu/submissions', kind: 'answer', status: 409 });
  await button(page, 'Send request').click();
  await expect(page.getByText("Couldn't send")).toBeVisible();
  await button(page, 'OK').click();
  await button(page, 'Send request').click();
  await expect(page.getByText('Your teacher will take another look.')).toBeVisible();
  // A single entry also shows that the refused attempt left nothing behind.
  expect((await control.learned()).regrades).toEqual([
    { submissionId: 'levers-own', questionId: 'q2', message: 'My ratio is right.' },
  ]);
});

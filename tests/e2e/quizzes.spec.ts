/*
 * Plays quizzes through as a learner would: timed, as homework, from a set and inside a chat. Each
 * test signs in, opens a quiz by its address or through the screens, and answers by the names of
 * radio buttons and checkboxes. Lost connections, silent servers and late answers are played by
 * the browser context, by page routes or by the control fixture, and the clock is moved by hand
 * where a time limit matters. Scores, dialogs and the number of requests then show what was
 * counted.
 */
import type { Page } from '@playwright/test';
import { WEEKLY_QUIZ_ID } from '@ruvo/local-service/learning/homework';
import { QUIZ_ID, SET_ID, TEST_ID } from '@ruvo/local-service/learning/material';
import { expect, send, signIn, test } from './app';
import { lookAt, pressCalmly, pressTwice } from './look-at';

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });
const choice = (page: Page, name: string | RegExp) => page.getByRole('radio', { name });

/** Whoever presses what has only just come means what was there before. */
const press = (page: Page, name: string) => pressCalmly(button(page, name));

/** Answers the app's question, or closes its notice. */
const choose = (page: Page, name: string) =>
  page.getByRole('dialog').getByRole('button', { name, exact: true }).click();

/**
 * The pattern takes whichever button begins with "Start", so it serves "Start quiz" and "Start
 * test" alike.
 */
async function begin(page: Page, id: string) {
  await page.goto(`/learn/quiz/${id}`);
  await button(page, /^Start/).click();
}

test('a timed test goes on after a lost connection, and counts what stands there when time is up', async ({
  page,
  context,
}) => {
  await signIn(page);
  await page.goto(`/learn/quiz/${TEST_ID}`);
  await button(page, 'Start test').waitFor();
  // The clock is installed once the start button is there but before it is pressed, so the
  // countdown runs on the clock that the jumps below move.
  await page.clock.install();
  await button(page, 'Start test').click();
  // This text fits 09:50 to 09:59, so a slow start may use up to ten seconds.
  await expect(page.getByRole('timer')).toContainText('09:5');

  await choice(page, /2\\,/).click();
  // Saving fails while the context is offline; after the notice, the same question must still
  // stand there with its choice.
  await context.setOffline(true);
  await press(page, 'Save and next');
  await expect(page.getByText('Can’t reach the server.')).toBeVisible();
  await choose(page, 'OK');
  await context.setOffline(false);
  await expect(choice(page, /2\\,/)).toBeChecked();

  // A server may also take a request and say nothing.
  await page.route('**/answer', () => {}, { times: 1 });
  // The wait is set up before the press, or the request could go out unnoticed. Awaiting it below
  // makes sure that the answer is on its way before the clock jumps.
  const silence = page.waitForRequest('**/answer');
  await press(page, 'Save and next');
  await silence;
  await expect(choice(page, /2\\,/)).toBeDisabled();
  // A minute on the page's clock gets it past the request that nobody answers. The route swallows
  // just one answer, so a later one reaches the server.
  await page.clock.fastForward('01:00');

  // What is saved can be read again, and stays.
  await expect(page.getByText('Which of these are forces?')).toBeVisible();
  await press(page, 'Back');
  await expect(choice(page, /2\\,/)).toBeDisabled();
  await press(page, 'Save and next');

  await page.getByRole('checkbox', { name: 'Friction' }).click();
  await page.getByRole('checkbox', { name: 'Weight' }).click();
  // Who is away for long is asked first.
  await page.clock.fastForward('08:00');
  // One, eight and one minutes make ten, and the countdown began just under 10:00, so this last
  // jump ends the time.
  await page.clock.fastForward('01:00');
  await expect(page.getByText("Time's up")).toBeVisible();
  await choose(page, 'OK');
  // The two forces were ticked but never saved, and still count: one point for the first question
  // and two for this one make 3 of 6. The other three questions are the skipped ones below.
  await expect(page.getByText('2 of 5 correct · 3/6 points')).toBeVisible();
  await button(page, 'Review answers').click();
  await expect(page.getByText('(skipped)')).toHaveCount(3);
});

test('an answer gets its verdict once, however often it is pressed or lost on the way', async ({
  page,
  control,
}) => {
  await signIn(page);
  await begin(page, QUIZ_ID);
  const answers: string[] = [];
  page.on('request', (request) => request.url().endsWith('/answer') && answers.push(request.url()));
  // The reply takes half a second longer, which leaves time for the second press of the double
  // click to send another answer. The list of requests must still hold one.
  await control.fault({ on: 'answer', kind: 'delay', ms: 500 });
  await choice(page, /800/).click();
  await lookAt(button(page, 'Check'));
  await button(page, 'Check').dblclick();
  await expect(page.getByRole('heading', { name: 'Not quite' })).toBeVisible();
  // The right choice, which wasn't taken, is marked as missed beside the wrong one.
  await expect(choice(page, /^2\\,.+Missed$/)).toBeVisible();
  expect(answers).toHaveLength(1);
  await press(page, 'Next question');

  await page.getByRole('checkbox', { name: 'Friction' }).click();
  // This time the reply is cut off, so the page has to get the verdict although the first try was
  // lost.
  await control.fault({ on: 'answer', kind: 'cut', after: 0, how: 'torn' });
  await lookAt(button(page, 'Check'));
  await pressTwice(button(page, 'Check'));
  await expect(page.getByRole('heading', { name: 'Partly right · 1/2' })).toBeVisible();

  await button(page, 'Finish now').click();
  // A partly right answer earns its point but isn't counted as correct: 800 gave nothing and
  // Friction alone gave 1 of 2, hence 0 correct and 1 point.
  await expect(page.getByText('0 of 8 correct · 1/9 points')).toBeVisible();
  await button(page, 'Review answers').click();
  // Without the choices beside it, the verdict says what was right.
  await expect(page.getByText('Answer: Friction, Weight')).toBeVisible();
  await button(page, 'Retake').click();
  await expect(page.getByRole('heading', { name: '1 of 8 · Multiple choice' })).toBeFocused();
});

test('whoever leaves a running quiz is asked first, by the browser’s back button too', async ({ page }) => {
  await signIn(page);
  await page.goto(`/learn/set/${SET_ID}`);
  await choice(page, 'Quizzes').click();
  await button(page, /^Check yourself/).click();
  await button(page, 'Start quiz').click();
  await choice(page, /800/).click();

  // Another look would build the screen anew.
  await page.emulateMedia({ colorScheme: 'dark' });
  await page.waitForTimeout(600);
  // Going back from within the page must bring up the same question as the Close button below.
  // "Stay" has to leave both the quiz and the ticked choice untouched.
  await page.evaluate(() => history.back());
  await choose(page, 'Stay');
  await expect(choice(page, /800/)).toBeChecked();
  await button(page, 'Close').click();
  await choose(page, 'Leave');
  await expect(page).toHaveURL(`/learn/set/${SET_ID}`);
  // The browser's history is as it was.
  await page.goForward();
  await expect(button(page, 'Start quiz')).toBeVisible();
  // One step forward and one step back must lead to the set again; an entry left over from the
  // question about leaving would break this.
  await page.goBack();
  await expect(page).toHaveURL(`/learn/set/${SET_ID}`);
});

test('a quiz that belongs to homework goes to the teacher', async ({ page }) => {
  await signIn(page);
  await page.goto(`/learn/assignment/${WEEKLY_QUIZ_ID}`);
  await button(page, 'Start quiz').click();
  await button(page, 'Start test').click();
  await choice(page, /2\\,/).click();
  await press(page, 'Save and next');
  await page.getByRole('checkbox', { name: 'Friction' }).click();
  await press(page, 'Save and next');
  await choice(page, 'False').click();
  await press(page, 'Submit test');
  await expect(page.getByText(/^Your answers went to your teacher/)).toBeVisible();
  await choose(page, 'OK');
  await expect(page.getByText('Your teacher will release feedback after reviewing it.')).toBeVisible();
});

test('what was left until its time was over isn’t handed in unasked, and no late answer is said to have arrived', async ({
  page,
  control,
}) => {
  await signIn(page);
  await page.goto(`/learn/assignment/${WEEKLY_QUIZ_ID}`);
  await button(page, 'Start quiz').click();
  await button(page, 'Start test').waitFor();
  await page.clock.install();
  await button(page, 'Start test').click();
  await choice(page, /2\\,/).click();
  await press(page, 'Save and next');
  await expect(page.getByText('Which of these are forces?')).toBeVisible();
  // Six minutes are enough to end the time of this quiz. The dialog then asks before anything is
  // handed in, and "Not now" keeps the answer unsent.
  await page.clock.fastForward('06:00');
  await expect(page.getByRole('dialog')).toContainText('They may replace what was handed in elsewhere.');
  await choose(page, 'Not now');
  await button(page, 'Finish now').click();
  // Discarding clears the way for a fresh start, which the second half of the test needs.
  await choose(page, 'Discard');

  await button(page, 'Start test').click();
  await choice(page, /2\\,/).click();
  // The server refuses this answer with a conflict, and the page must name the question whose
  // answer didn't count instead of passing over it.
  await control.fault({ on: '/answer', kind: 'answer', status: 409 });
  await press(page, 'Save and next');
  await expect(page.getByText(/Your answer to question 1 didn't arrive in time\.$/)).toBeVisible();
});

test('a quiz is answered in the chat, and goes on where it was', async ({ page, control }) => {
  await control.speed(20);
  await signIn(page);
  await page.goto('/session/new');
  await send(page, 'Help me with the physics exam');
  await expect(page.getByText('8 questions · answers checked as you go')).toBeVisible();
  // Until the reply is over, the list follows its end.
  await expect(button(page, 'Copy answer')).toBeVisible();
  const right = choice(page, /2\\,/);
  await right.click();
  // The choice is measured before the check and again once the verdict is there: the verdict must
  // not push it away from under the finger.
  const place = await right.boundingBox();
  await press(page, 'Check');
  await expect(page.getByRole('heading', { name: 'Correct' })).toBeVisible();
  expect(await right.boundingBox()).toEqual(place);
  await press(page, 'Next question');
  await page.getByRole('checkbox', { name: 'Friction' }).click();
  // The address has to change from /session/new to the chat's own before it is noted, or the
  // comparison after the full screen would be with the wrong one.
  await expect(page).not.toHaveURL(/new/);
  const chat = page.url();

  await button(page, 'Open full screen').click();
  await expect(button(page, 'Start quiz')).toBeVisible();
  // More than one button may match "Back", and a click refuses several matches, so the last in the
  // document is taken.
  await button(page, 'Back').last().click();
  await expect(page).toHaveURL(chat);
  // The tick was never checked by the quiz, so this shows that unfinished choices are kept too,
  // along with the place 2/8.
  await expect(page.getByRole('checkbox', { name: 'Friction' })).toBeChecked();
  await expect(page.getByText('2/8')).toBeVisible();

  // A phone may end the app meanwhile.
  await page.reload();
  await expect(page.getByRole('checkbox', { name: 'Friction' })).toBeChecked();
  await expect(page.getByText('2/8')).toBeVisible();
});

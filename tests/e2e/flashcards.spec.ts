/*
 * Runs reviews of a seeded deck of ten cards through keys, swipes, failed requests and a chat
 * about the study set. The tests act on the card's two sides, found by the start of their
 * accessible names, and compare what the screen says with the ratings the local service has
 * recorded. A watcher inside the page also notes what was drawn between two steps, which checks
 * from outside could miss.
 */
import type { Page } from '@playwright/test';
import { DECK_ID, SET_ID } from '@ruvo/local-service/learning/material';
import { expect, send, signIn, test } from './app';
import { swipe } from './swipe';

const REVIEW = `/learn/review?deckId=${DECK_ID}`;

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });
const question = (page: Page) => button(page, /^Question side/);
const answer = (page: Page) => button(page, /^Answer side/);

/** Notes which question each picture on screen shows, and the number above it, until the returned function is called. */
async function watchQuestions(page: Page): Promise<() => Promise<string[]>> {
  // A handle keeps the watching object alive in the page, so that the returned function can later
  // stop the same loop and read what it gathered.
  const watch = await page.evaluateHandle(() => {
    const seen = new Set<string>();
    // Notes the number together with the question in sight. If card 2 were drawn under the old
    // number, “1 of 10” would be noted twice with different questions; a moment without a card is
    // noted as “nothing”. Answers are left out, and the set keeps equal notes once.
    const note = () => {
      const card = [...document.querySelectorAll('[aria-label*=" side. Tap to "]')].find(
        (side) => !side.closest('[aria-hidden=true]') && side.checkVisibility({ opacityProperty: true }),
      );
      const label = card?.ariaLabel ?? 'nothing';
      if (!label.startsWith('Answer'))
        seen.add(`${/\d+ of 10/.exec(document.body.textContent ?? '')?.[0]}: ${label}`);
    };
    // What runs first after a picture was drawn sees what stands in it.
    const first = { priority: 'user-blocking' } as const;
    const picture = () =>
      new Promise((drawn) => requestAnimationFrame(() => scheduler.postTask(note, first).then(drawn)));
    const watching = { isOver: false, seen, picture };
    // Not awaited, as the loop ends only when the flag is set and the handle would otherwise never
    // be returned.
    void (async () => {
      while (!watching.isOver) await picture();
    })();
    return watching;
  });
  return () =>
    watch.evaluate(async (watching) => {
      watching.isOver = true;
      // One more picture is awaited, so that the latest state of the screen is noted too.
      await watching.picture();
      return [...watching.seen];
    });
}

test.describe('on a touch screen', () => {
  test.use({ hasTouch: true });

  test('ten cards are learned, with keys and with swipes', async ({ page, control }) => {
    await signIn(page);
    await page.goto(REVIEW);
    await expect(page.getByText('1 of 10')).toBeVisible();
    // Nothing was seen yet that somebody could have known.
    await swipe(page, question(page), { x: 200 });
    // The swipe before the answer was seen must have left the first card in place.
    await expect(question(page)).toHaveAccessibleName(/What does inertia mean/);

    const questions = await watchQuestions(page);
    // Focus is set by hand only here; from then on the app has to move it from side to side and
    // from card to card.
    await question(page).focus();
    for (let card = 1; card <= 5; card++) {
      await expect(page.getByText(`${card} of 10`)).toBeVisible();
      // The focus is on the card whenever another side of one comes.
      await expect(question(page)).toBeFocused();
      await page.keyboard.press('Enter');
      await expect(answer(page)).toBeFocused();
      await expect(button(page, /^Easy, next in \d+d/)).toBeVisible();
      // Four steps lead from the answer past the other ratings to “Easy”.
      for (const _rating of ['Again', 'Hard', 'Good', 'Easy']) await page.keyboard.press('Tab');
      await page.keyboard.press('Enter');
    }
    await expect(page.getByText('6 of 10')).toBeVisible();
    // The next card came together with its number.
    const shown = await questions();
    // Five cards were rated and the sixth is showing, so exactly six notes are right. The full
    // list is the message if it fails.
    expect(
      shown.map((picture) => picture.split(':')[0]),
      shown.join('\n'),
    ).toEqual([1, 2, 3, 4, 5, 6].map((card) => `${card} of 10`));

    // Known for the first time, a card comes back after some others, and then in some days.
    for (let times = 1; times <= 10; times++) {
      await button(page, 'Show answer').click();
      const card = await answer(page).getAttribute('aria-label');
      await swipe(page, answer(page), { x: 160 });
      // The next round must wait until this card has gone, or it could act on the side that is
      // just leaving.
      await expect(page.getByRole('button', { name: card ?? '', exact: true })).toHaveCount(0);
    }
    await expect(page.getByText('Session complete')).toBeVisible();
    await expect(page.getByText('You knew every card. The next reviews are scheduled.')).toBeVisible();
    const { reviews } = await control.learned();
    // Five cards rated “Easy” give five 4s. The other five are swiped to the right twice each,
    // which gives ten 3s.
    expect(reviews.map(({ rating }) => rating).join('')).toBe('444443333333333');

    await page.reload();
    await expect(page.getByText('All caught up')).toBeVisible();
    await button(page, 'Practice anyway').click();
    await expect(page.getByText('1 of 10')).toBeVisible();
  });

  test('a card comes back when its rating was refused, and a lost answer counts once', async ({
    page,
    control,
  }) => {
    await signIn(page);
    await page.goto(REVIEW);
    // A phone may lie on its side.
    await page.setViewportSize({ width: 740, height: 360 });
    // The whole button has to fit on the low screen, not just a part of it.
    await expect(button(page, 'Show answer')).toBeInViewport({ ratio: 1 });
    await page.setViewportSize({ width: 390, height: 844 });
    await button(page, 'Show answer').click();
    await control.fault({ on: 'POST /v1/edu/review', kind: 'answer', status: 409 });
    await swipe(page, answer(page), { x: -160 });
    await expect(page.getByText('Something went wrong.')).toBeVisible();
    // The card was swiped away before the refusal came, so it has to return in full, with its
    // answer still showing.
    await expect(answer(page)).toBeInViewport({ ratio: 1 });

    // This time the reply is lost, not the rating refused. The session must go on to the next card
    // all the same.
    await control.fault({ on: 'POST /v1/edu/review', kind: 'cut', after: 0, how: 'torn' });
    await button(page, /^Easy/).click();
    await expect(page.getByText('2 of 10')).toBeVisible();
    // A single entry shows both things: the refused rating left no trace, and the lost one wasn't
    // recorded twice.
    expect((await control.learned()).reviews).toEqual([{ cardId: 'card-1', rating: 4 }]);
  });
});

test('who has learned as many cards as come at once hears how many are left, and goes on', async ({
  page,
}) => {
  await signIn(page);
  // Has the server hand out one card at a time instead of fifty, so one rating ends the round with
  // nine of the ten still due. It must be in place before the page asks for cards.
  await page.route(/review\/due/, (route) =>
    route.continue({ url: route.request().url().replace('limit=50', 'limit=1') }),
  );
  await page.goto(REVIEW);
  await button(page, 'Show answer').click();
  await button(page, /^Easy/).click();
  await expect(page.getByRole('heading', { name: '9 cards due' })).toBeVisible();
  await expect(page.getByText('The next reviews are scheduled.')).toHaveCount(0);
  await button(page, 'Continue').click();
  await expect(page.getByText('1 of 1')).toBeVisible();
});

test('a chat about a study set says so, and its cards lead on', async ({ page, control }) => {
  await signIn(page);
  await page.goto(`/session/new?setId=${SET_ID}&mode=cram`);
  await expect(page.getByText('About Forces and motion')).toBeVisible();
  await send(page, 'Help me with my physics exam');
  // Polls because the message may reach the service a little later. The mode and set from the
  // address must come along with it.
  await expect
    .poll(async () => (await control.messages()).map(({ edu }) => edu))
    .toEqual([{ mode: 'cram', setId: SET_ID }]);
  await button(page, 'Quiz').click();
  // The button only fills the field, leaving it to the person to change the text and send it.
  await expect(page.getByRole('textbox', { name: 'Message' })).toHaveValue(
    'Quiz me on “Forces and motion”: 10 questions, mixed types.',
  );
  await button(page, 'Study plan').click();
  await expect(page.getByRole('textbox', { name: 'Message' })).toHaveValue(/My exam is on $/);

  await button(page, 'Study now · 10 due').click();
  await button(page, 'Show answer').click();
  await button(page, /^Easy/).click();
  await expect(page.getByText('2 of 10')).toBeVisible();
  await button(page, 'Close').click();
  // Back in the chat, the count has gone from 10 to 9 without a reload.
  await expect(button(page, '9 cards due. Review')).toBeVisible();
});

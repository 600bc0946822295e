// What people change, decide and look up on the days when answers get lost, come late or make no sense.

import type { Page } from '@playwright/test';
import type { Control } from '@ruvo/local-service/control-client';
import { DECK_ID } from '@ruvo/local-service/learning/material';
import { buildBeside, expect, goToChats, send, signIn, test } from './app';
import { CHANGES, TICKETS } from './bad-days/changes';
import { CONSENTS } from './bad-days/consents';
import { answerLists, EMPTY, type Instead, NEEDING, withRows } from './bad-days/lists';
import { OFFLINE, UNHEARD } from './bad-days/two-devices';
import { lookAt, pressBlindly, pressCalmly, pressTwice } from './look-at';
import { act, heard, hold, prepare, type Step, shows } from './on-screen';
import { watchPlaces } from './painted-places';

// In this build the page's own question stands in for the fingerprint.
test.use({ web: buildBeside('e2e'), actionTimeout: 15_000 });

/** What the other tables need, too. */
async function begin(page: Page, control: Control) {
  // All of this is set up before signing in, so that the first load already finds the questions,
  // invitations and payment.
  await control.speed(20);
  await control.storeApproval({ title: 'hide the mug' });
  await control.askForLogin('uber.com', 'To book the ride to the airport');
  await control.inviteToClass({ classId: 'choir', name: 'Choir' });
  await control.inviteToClass({ classId: 'chess', name: 'Chess' });
  await control.proposePayment(TICKETS);
  // Without a listener Playwright dismisses native dialogs, which would count as a refused
  // fingerprint.
  page.on('dialog', (question) => question.accept());
  await signIn(page);
}

async function beginAnew(page: Page, control: Control) {
  // The faults go first, or the reload could meet them. The mouse is released because a hold that
  // failed halfway may have left it pressed.
  await control.clearFaults();
  await page.mouse.up();
  await page.reload();
  await page.getByRole('heading', { level: 1 }).first().waitFor();
}

/** Rows of a table that share a page: one that fails leaves the others theirs. */
function rows(page: Page, recover = async () => {}) {
  const failed: string[] = [];
  // Many rows take their time where several of them fail.
  test.setTimeout(300_000);
  // Runs a check as a named step. If it throws, the message is kept along with what the screen
  // says at that moment, and recover readies the page for the next row. An error from recover
  // itself isn't caught and ends the test.
  const row = async (name: string, check: () => Promise<unknown>) => {
    try {
      await test.step(name, check);
    } catch (error) {
      failed.push(`### ${name}: ${(error as Error).message}\n${await heard(page)}`);
      await recover();
    }
  };
  // The function carries end() as a property. Callers have to call it last, since the collected
  // failures reach the test only there.
  return Object.assign(row, {
    end() {
      if (failed.length > 0) throw new Error(failed.join('\n\n'));
    },
  });
}

/** Goes to another place without starting the app anew. */
const goInside = (page: Page, address: string) =>
  page.evaluate((to) => {
    // pushState fires no event of its own, so popstate is sent by hand for the app to notice the
    // new address.
    history.pushState(null, '', to);
    dispatchEvent(new PopStateEvent('popstate'));
  }, address);

/** Ends the app. Whatever it keeps is written by then. */
async function end(page: Page) {
  // The test answers this address itself with an empty body. It unloads the app but stays on the
  // same origin, so the app's localStorage is still within reach.
  await page.route('/ended', (route) => route.fulfill({ body: '' }), { times: 1 });
  await page.goto('/ended');
}

/** Starts the app without the lists that it remembers. */
async function startAfresh(page: Page, address: string) {
  // The app has to be gone before its storage is cleared, or it could write the lists back.
  await end(page);
  await page.evaluate(() => localStorage.clear());
  await page.goto(address);
}

// Lists that make no sense

const silent = new Set<string>();
/** What comes in place of each list; undefined for no answer at all. */
const NONSENSE: Record<string, Instead> = {
  'no rows': (answer) => ({ json: withRows(answer, []) }),
  null: () => ({ json: null }),
  'an object': () => ({ json: {} }),
  'a row that is null': (answer) => ({ json: withRows(answer, [null]) }),
  'nothing, and then an error': (_, path) => {
    // The first request for a path returns undefined and is noted, so it gets no answer. The next
    // one for the same path finds the note and gets the 500.
    if (silent.has(path)) return { status: 500, json: {} };
    silent.add(path);
  },
};

const FALLEN = ['went wrong on this screen', 'Reload Ruvo'];

for (const [what, instead] of Object.entries(NONSENSE)) {
  // Only here are the lists truly empty, so the screens have to make the claims of the table. For
  // the other answers the very same claims are forbidden.
  const isTrue = what === 'no rows';
  const claim = isTrue ? 'every screen says so' : 'no screen falls, or says that there is nothing';
  test(`when each list answers ${what}, ${claim}`, async ({ page }) => {
    await signIn(page);
    await goToChats(page);
    await page.getByRole('link', { name: 'A weekend in Lisbon' }).click();
    await page.getByRole('heading', { level: 1, name: 'A weekend in Lisbon' }).waitFor();
    // Taken before the lists are replaced, since the chat couldn't be found in the list
    // afterwards.
    const chat = new URL(page.url()).pathname;
    const row = rows(page);
    // The clock has to be in place before the app starts afresh, so that the app's timers can be
    // moved on later.
    await page.clock.install();
    const waiting = await answerLists(page, instead);
    await startAfresh(page, '/');
    for (const [address, ...claims] of [...EMPTY, [chat, 'What should Ruvo do?']] as const) {
      await row(address, async () => {
        await goInside(page, address);
        if (isTrue) return shows(page, ...claims);
        await page.waitForTimeout(100);
        // Whatever the app waits for has ended by then.
        await page.clock.fastForward(25_000);
        // The jump in time may set off further requests, so the screen is read only once none of
        // them is waiting.
        await expect.poll(waiting, { intervals: [50] }).toBe(0);
        await page.waitForTimeout(50);
        const screen = await heard(page);
        // Keeps just the sentences that the screen wrongly contains, so a failure names them.
        expect([...claims, ...FALLEN].filter((said) => screen.includes(said))).toEqual([]);
      });
    }
    row.end();
  });
}

test('the inbox is clear once every list says so, and not before', async ({ page }) => {
  await page.clock.install();
  await signIn(page);
  const row = rows(page);
  // The handler below reads both variables at each request. Setting them switches the answer for
  // one path without a new route, and null makes every list answer with no rows.
  let missing: string | null = null;
  let instead: ReturnType<Instead>;
  await answerLists(page, (answer, path) => (path === missing ? instead : { json: withRows(answer, []) }));
  await startAfresh(page, '/inbox');
  // Whoever has nothing yet is greeted.
  await act(page, ['Skip']);
  for (const path of NEEDING) {
    // A failed request and an answer without content are tried in turn. Neither may pass for an
    // empty list.
    for (const answer of [{ status: 503, json: {} }, { json: null }]) {
      await row(`${path}: ${JSON.stringify(answer)}`, async () => {
        instead = answer;
        missing = path;
        await page.goto('/inbox');
        await shows(page, 'button "Try again"', 'no Nothing here');
        // The list is well again before the clock moves, so the repeated request brings the
        // missing answer without a press.
        missing = null;
        // It is asked for again by itself.
        await page.clock.fastForward(10_000);
        await shows(page, 'Nothing here');
      });
    }
  }
  row.end();
});

// Two devices

for (const [what, changes] of Object.entries({ ...OFFLINE, 'what nobody told': UNHEARD })) {
  const isUnheard = changes === UNHEARD;
  test(`${what}: no change of another device is replaced unseen`, async ({
    page,
    context,
    control,
    browser,
    baseURL,
  }) => {
    const other = await browser.newPage({ baseURL });
    if (isUnheard) {
      // A handler that connects to no server leaves the page without pushed news, so it can't hear
      // of the other device's change.
      await page.routeWebSocket(/./, () => {});
      await page.clock.install();
    }
    await Promise.all([signIn(page), signIn(other)]);
    // The connection comes back first, because the reload in beginAnew needs it.
    const row = rows(page, async () => {
      await context.setOffline(false);
      await beginAnew(page, control);
    });
    for (const [address, here, there, look, ...parts] of changes) {
      await row(address, async () => {
        await Promise.all([page.goto(address), other.goto(address)]);
        // Both devices go up to their last step before either takes it, so each starts from the
        // same old state. The last steps follow singly through slice(-1).
        await Promise.all([prepare(page, here), prepare(other, there)]);
        await context.setOffline(!isUnheard);
        // Without a connection this page changes first and the other device second, so what waits
        // here is the older change.
        if (!isUnheard) await act(page, here.slice(-1));
        // Set up before the press. It waits for a successful request other than GET, so that the
        // other device's change is known to be stored.
        const saved = other.waitForResponse((answer) => answer.request().method() !== 'GET' && answer.ok());
        await act(other, there.slice(-1));
        await saved;
        if (isUnheard) {
          // Of two changes within some seconds, the later one counts.
          await page.clock.fastForward(11_000);
          await act(page, here.slice(-1));
        }
        // What is written is kept as soon as its writer pauses.
        await page.waitForTimeout(700);
        // The app ends before the connection returns, so an offline change has to be kept in
        // storage and sent by the next start.
        await end(page);
        await context.setOffline(false);
        await page.goto(address);
        // Whatever was kept is sent by now.
        await page.waitForTimeout(1500);
        await act(page, look);
        await shows(page, ...parts);
      });
    }
    row.end();
    await other.close();
  });
}

// Answers that get lost

/** Nothing is called failed, or unknown for good. */
const CALM = ['Couldn’t', "Couldn't", 'Could not', 'went wrong', 'Gateway', 'No answer yet'].map(
  (said) => `no ${said}`,
);

for (const [what, visits] of Object.entries(CHANGES)) {
  test(`${what}: what was done shows as done, though its answer was a gateway's`, async ({
    page,
    control,
  }) => {
    await begin(page, control);
    const row = rows(page, () => beginAnew(page, control));
    for (const [address, ...changes] of visits) {
      // Moves without a reload, so what the app remembers from one row is still there in the next.
      await goInside(page, address);
      const shown: string[] = [];
      for (const [on, steps, ...parts] of changes) {
        await row(`${on} at ${address}`, async () => {
          await prepare(page, steps);
          // Set only after the preparing steps, which could otherwise use up the fault. The change
          // is carried out, yet the page is told 504.
          await control.fault({ on, kind: 'answer', status: 504, isDone: true });
          const lost = page.waitForResponse((answer) => answer.status() === 504, { timeout: 10_000 });
          // If the press fails, nobody awaits this promise and its timeout would surface as an
          // unhandled rejection. The await below still throws as usual.
          lost.catch(() => {});
          await act(page, steps.slice(-1));
          await lost;
          // A part such as 'now Saved' is looked for as 'Saved' at this point only. It stays out
          // of the shown list, so it isn't expected after the restart.
          await shows(page, ...parts.map((part) => part.replace(/^now /, '')), ...CALM);
          shown.push(...parts.filter((part) => !part.startsWith('now ')));
        });
      }
      await row(`${address} after a restart`, async () => {
        // What is gone would also be missing while the screen still loads.
        await page.reload({ waitUntil: 'networkidle' });
        await shows(page, ...shown);
      });
    }
    row.end();
  });
}

/** Where something is written and sent, and the field that is empty once it exists. */
const FORMS: [address: string, fields: Record<string, string>, button: string, field: string][] = [
  [
    '/automations/new',
    { Name: 'Plants', 'What should Ruvo do each time?': 'Ask about the plants.' },
    'Save',
    'textbox "Name"',
  ],
  ['/work/teammates', { 'Task for Relay': 'Answer Marta' }, 'Send', 'textbox "Task for Relay"'],
];

test('what a form had sent when the app ended exists once, and is written there no more', async ({
  page,
}) => {
  await signIn(page);
  const row = rows(page);
  for (const [address, fields, send, field] of FORMS) {
    await row(address, async () => {
      await page.goto(address);
      if (address === '/work/teammates') await act(page, ['Relay. Shadow']);
      await act(page, [fields]);
      // Resolves once the service has handled the request. The route is never answered, so the
      // page is left waiting as if the app had ended in between.
      const sent = new Promise<void>((resolve) => {
        void page.route(/\/v1\/(automations|agents\/.+\/tasks)$/, async (route) => {
          // Other requests to the same address, such as loading the list, go on as usual.
          if (route.request().method() !== 'POST') return route.fallback();
          await route.fetch();
          // The app ends before the answer.
          resolve();
        });
      });
      // What is written is kept as soon as its writer pauses.
      await page.waitForTimeout(700);
      await act(page, [send]);
      await sent;
      await page.reload();
      // An empty field is listed by its name alone, a filled one with a colon and its value. The
      // first has to be there and the second not.
      await shows(page, field, `no ${field}: `);
    });
  }
  row.end();
});

/** What becomes of an answer on its way, by its request. Null: another device has said no before. */
const FATES: Record<string, ((control: Control, sent: string, looks: string) => Promise<void>) | null> = {
  // From then on nobody tells what has come of it.
  'the reply gets lost': (control, _, on) =>
    control.fault({ on, kind: 'answer', status: 504, isDone: true, times: 999 }),
  'it never arrives': (control, on) => control.fault({ on, kind: 'answer', status: 504 }),
  'another device has said no': null,
};

for (const [fate, strike] of Object.entries(FATES)) {
  test(`a consent is given once, and told as far as anybody knows: ${fate}`, async ({
    page,
    control,
    browser,
    baseURL,
  }) => {
    await page.clock.install();
    // News comes by no other way either.
    await page.routeWebSocket(/./, () => {});
    // This test does its own setup instead of calling begin, since each consent asks its question
    // through control.
    await control.speed(20);
    page.on('dialog', (question) => question.accept());
    const other = await browser.newPage({ baseURL });
    await Promise.all([signIn(page), signIn(other)]);
    const row = rows(page, () => beginAnew(page, control));
    const neverArrives = fate === 'it never arrives';
    for (const [what, { ask, given, looks, yes, again, done, no = [], refused = '' }] of Object.entries(
      CONSENTS,
    )) {
      // Another device can say no only where the table has steps for it.
      if (!strike && no.length === 0) continue;
      await row(what, async () => {
        const address = await ask(control);
        await page.goto(address);
        if (!strike) {
          // Both pages have to show the open question before either answers, or this one would
          // never get to press yes.
          await other.goto(address);
          // From the answer on, the page may learn of it by itself.
          await Promise.all([prepare(other, no), prepare(page, yes)]);
          // The wait stands before the press in the list, so it is already listening when the
          // answer comes. The no has arrived before the yes below is pressed.
          await Promise.all([other.waitForResponse(given), act(other, no.slice(-1))]);
          await act(page, yes.slice(-1));
          return shows(page, refused);
        }
        await prepare(page, yes);
        let sent = 0;
        await page.route(given, async (route) => {
          const request = route.request();
          const { pathname } = new URL(request.url());
          // Looking up the outcome may match the same pattern, but it gives no consent and isn't
          // counted.
          if (request.method() === 'GET' && pathname === looks) return route.continue();
          sent += 1;
          // The fate is armed while the first request is held back, with a text such as 'POST
          // /some/path' for it. Later requests don't arm it again.
          if (sent === 1) await strike(control, `${request.method()} ${pathname}`, looks);
          await route.continue();
        });
        await act(page, yes.slice(-1));
        await expect.poll(() => sent).toBeGreaterThan(0);
        // Skipped just where the request never arrives and the app sends it again by itself. Then
        // no doubt has to be shown and no second press is needed.
        if (!again || !neverArrives) {
          await page.waitForTimeout(500);
          await page.clock.fastForward(6000);
          await shows(page, 'This may have gone through');
          // The service may tell the truth from here on. If the consent had been carried out, the
          // page finds that out; if not, the next lines wait for it to say so.
          await control.clearFaults();
          if (neverArrives) {
            await page.clock.fastForward(61_000);
            await shows(page, "This didn't go through. Try again.");
            const ok = page.getByRole('dialog').getByRole('button', { name: 'OK', exact: true });
            // Some consents tell this in a dialog, which has to be closed before the button can be
            // pressed again.
            if (await ok.isVisible()) await ok.click();
            await act(page, yes.slice(-1));
          }
          await page.clock.fastForward(11_000);
        }
        await expect.poll(() => heard(page)).toMatch(done);
        await shows(page, 'no may have gone through');
        // A lost reply leaves one request, since the consent already counted. One that never
        // arrived makes two: the lost one and the second press. Where the app repeats by itself,
        // the number is left open.
        if (!again) expect(sent).toBe(neverArrives ? 2 : 1);
      });
      // The handler belongs to this row's counter and fate. Left in place, it would go on
      // answering for the next consent.
      await page.unrouteAll();
      await control.clearFaults();
    }
    row.end();
    await other.close();
  });
}

test('a no goes out until it has arrived', async ({ page, control }) => {
  await signIn(page);
  const row = rows(page, () => beginAnew(page, control));
  for (const [what, { ask, given, no = [], insists }] of Object.entries(CONSENTS)) {
    if (!insists) continue;
    await row(what, async () => {
      await page.goto(await ask(control));
      await prepare(page, no);
      // The test answers the first request itself, so the service never sees that no. Later ones
      // go through.
      await page.route(given, (route) => route.fulfill({ status: 504, json: {} }), { times: 1 });
      const lost = page.waitForResponse((answer) => answer.status() === 504);
      // Both waits begin before the single press, so the successful answer can only come from a
      // repeat that the page sends by itself.
      const arrived = page.waitForResponse((answer) => given.test(answer.url()) && answer.ok());
      await act(page, no.slice(-1));
      await Promise.all([lost, arrived]);
      await shows(page, ...CALM);
    });
  }
  row.end();
});

/** Where each is asked for, what allows it, what refuses it, and what the screen shows after that. */
const MOVING: Record<string, [address: string, yes: RegExp, no: RegExp, outcome: string]> = {
  'a payment': ['/inbox', /^Hold to pay/, /^Decline\. Harbour Hall/, 'no Two tickets'],
  'a class': ['/inbox', /^Join class\. Chess/, /^Decline\. Chess/, 'no Chess'],
  "a teammate's request": ['/work/approvals', /^Approve\. Send email/, /^Deny\. Send email/, 'Denied'],
  "a teammate's payment": [
    '/work/approvals',
    /^Hold to approve/,
    /^Deny\. Request payment/,
    'Denied. Ledger',
  ],
  "a store's change": ['/shopify', /^Approve$/, /^Deny$/, '. Denied"'],
};

test('in a list that moves, nothing is answered unseen', async ({ page, control }) => {
  // Everything scrolls.
  await page.setViewportSize({ width: 390, height: 500 });
  await begin(page, control);
  const row = rows(page, () => beginAnew(page, control));
  for (const [what, [address, yes, no, outcome]] of Object.entries(MOVING)) {
    await row(what, async () => {
      await page.goto(address);
      const allow = page.getByRole('button', { name: yes });
      await lookAt(allow);
      await pressBlindly(allow);
      await shows(page, 'Just moved. Press again.');
      const refuse = page.getByRole('button', { name: no });
      // This press mustn't count: the button has to be there still for the calm one that follows.
      await pressBlindly(refuse);
      await page.waitForTimeout(300);
      await pressCalmly(refuse);
      await shows(page, outcome);
    });
  }
  await row('a chat whose answer goes on', async () => {
    await page.setViewportSize({ width: 390, height: 844 });
    // A slower pace keeps the answer growing while the buttons are watched.
    await control.speed(4);
    await page.goto('/session/new');
    await send(page, 'All at once');
    const buttons = (name: string) => page.getByRole('button', { name }).first();
    const end = page.getByText('That was all.');
    // Three questions come in turn, and the last two share a name, so each has to be gone before
    // the next is looked for.
    for (const no of ['Decline', 'Deny', 'Deny']) {
      await lookAt(buttons(no));
      const places = await watchPlaces(buttons(no));
      await page.waitForTimeout(1500);
      // A single place in 1.5 seconds means that the text arriving meanwhile hasn't moved the
      // button.
      expect(await places()).toHaveLength(1);
      await expect(buttons(no)).toBeInViewport({ ratio: 1 });
      // The locator would go over to the next question's button. The handle stays with the
      // answered one and can see it disappear.
      const answered = await buttons(no).elementHandle();
      await buttons(no).click();
      await answered?.waitForElementState('hidden');
    }
    await expect(end).toBeInViewport();
  });
  row.end();
});

test('the key that has answered one question answers no other', async ({ page, control }) => {
  await begin(page, control);
  // With the question and payment from begin, there are now two of each, so a second Enter has
  // something to hit.
  await control.storeApproval({ title: 'raise all prices' });
  await control.proposePayment(TICKETS);
  const row = rows(page);
  let sent = 0;
  page.on('request', (request) => {
    if (/\/(decide|decline)$/.test(request.url())) sent += 1;
  });
  for (const address of ['/shopify', '/payments/history', '/inbox']) {
    await row(address, async () => {
      // The count starts anew for each screen, as the listener serves all of them.
      sent = 0;
      await page.goto(address);
      const no = page.getByRole('button', { name: /^(Deny|Decline)/ });
      // The second question is on the screen before the first is answered, so there is a button
      // that the focus could wrongly land on.
      await lookAt(no.nth(1));
      const answered = await no.first().elementHandle();
      await no.first().press('Enter');
      await answered?.waitForElementState('hidden');
      // The focus has to rest on some element. Enter is then pressed right there, and the count
      // must stay at one.
      await expect(page.locator(':focus')).toHaveCount(1);
      await page.keyboard.press('Enter');
      await page.waitForTimeout(500);
      expect(sent).toBe(1);
    });
  }
  row.end();
});

test('who presses twice answers one question', async ({ page, control }) => {
  await begin(page, control);
  await control.proposePayment({ ...TICKETS, merchant: { name: 'Tea House' } });
  let sent = 0;
  page.on('request', (request) => {
    if (request.url().endsWith('/decline')) sent += 1;
  });
  await page.goto('/payments/history');
  const no = page.getByRole('button', { name: /^Decline/ });
  // Waits for the second payment's button, since a second press could only go wrong with another
  // question in the list.
  await lookAt(no.nth(1));
  await pressTwice(no.first());
  await page.waitForTimeout(500);
  expect(sent).toBe(1);
  await expect(page.getByTestId('toast')).toHaveText('');
});

test('who hammers a button answers its question only once they have read it', async ({ page, control }) => {
  await begin(page, control);
  await page.goto('/computers');
  await page.clock.install();
  const stop = page.getByRole('button', { name: 'Emergency stop. Studio' });
  await stop.waitFor();
  // From here time stands still, and only runFor moves it on. That makes the age of the dialog
  // exact, however slow the machine is.
  await page.clock.pauseAt(Date.now() + 10_000);
  const cancel = page.getByRole('dialog').getByRole('button', { name: 'Cancel' });
  // Moves on in steps of 20 ms, so the question has been visible for hardly longer than that when
  // this returns.
  const asked = async () => {
    while (!(await cancel.isVisible())) await page.clock.runFor(20);
  };
  await stop.click();
  await asked();
  // The first opening only serves to learn where Cancel lies. It is closed again before the real
  // attempt.
  const { x, y } = (await cancel.boundingBox()) ?? { x: 0, y: 0 };
  await page.keyboard.press('Escape');
  while (await cancel.isVisible()) await page.clock.runFor(20);
  // As if it lay where the question's first button comes.
  const finger = { clientX: x + 9, clientY: y + 9, detail: 1 };
  for (const type of ['mousedown', 'mouseup', 'click']) await stop.dispatchEvent(type, finger);
  await asked();
  // Nine taps with 200 ms after each make 1.8 seconds of hammering on Cancel. None may close the
  // dialog, or 'Stop now' below would not be found.
  for (let taps = 0; taps < 9; taps++) {
    await page.mouse.click(x + 9, y + 9);
    await page.clock.runFor(200);
  }
  await page.clock.resume();
  await act(page, ['dialog Stop now']);
  await shows(page, 'button "Emergency stop. Studio" [disabled]');
});

test('a tap that was meant for what lay below a question answers nothing', async ({ page, control }) => {
  await signIn(page);
  await page.goto('/session/new');
  await page.clock.install();
  await page.clock.pauseAt(Date.now() + 10_000);
  await control.computerAsks({ computer: 'Studio', summary: 'Open Notes', forMs: 100_000 });
  for (const name of ['Decline', 'Later']) {
    const button = page.getByRole('dialog').getByRole('button', { name });
    while (!(await button.isVisible())) await page.clock.runFor(20);
    // The button has been visible for about 200 ms when the tap lands, which is too short to count
    // as an answer.
    await page.clock.runFor(200);
    await button.dispatchEvent('mousedown');
    await button.dispatchEvent('click', { detail: 1 });
  }
  await page.keyboard.press('Escape');
  await page.clock.resume();
  await page.waitForTimeout(500);
  // The question has outlived both taps and Escape. Only the deliberate Decline after this makes
  // it go.
  await shows(page, 'heading "Open Notes"');
  await act(page, ['dialog Decline']);
  await shows(page, 'no Open Notes');
});

test('a question that changed while the connection was gone is shown as it is now', async ({
  page,
  context,
  control,
}) => {
  await signIn(page);
  const asked = await control.storeApproval({ title: 'hide the mug' });
  await page.goto('/shopify');
  await prepare(page, ['Approve']);
  await context.setOffline(true);
  // Keeps all that was returned for the first question and replaces the title alone, while the
  // page can't hear of it.
  await control.storeApproval({ ...asked, title: 'hide every mug' });
  await context.setOffline(false);
  await shows(page, 'heading "hide every mug"', 'no heading "hide the mug"');
});

test('a restore may take longer than most answers', async ({ page, control }) => {
  await signIn(page);
  await page.clock.install();
  await page.goto('/shopify/history');
  await prepare(page, ['Restore… Put 20%*', 'Restore']);
  // The delay lasts one real second, but the page's clock jumps by 25 seconds meanwhile, so the
  // app sees a long wait and the test stays short.
  await control.fault({ on: '/restore', kind: 'delay', ms: 1000 });
  await act(page, ['Restore']);
  // Lets the request leave before the clock jumps, so that the jump falls into the wait for its
  // answer.
  await page.waitForTimeout(300);
  await page.clock.fastForward(25_000);
  await shows(page, 'Restored: Put 20%', ...CALM);
});

// Phones whose clock is wrong

const REVIEW = `/learn/review?deckId=${DECK_ID}`;

/** What somebody does while their phone's clock is wrong, and what it shows then. */
const TIMELY: [address: string, steps: Step[], ...shown: string[]][] = [
  ['/shopify', [], 'Expires in 59:'],
  ['/shopify', ['Approve'], '. Approved"'],
  ['/payments/history', ['Review. Harbour Hall'], 'Expires in 14:'],
  ['/payments/history', [hold(/^Hold to pay/)], 'Paid CA$76.50 at Harbour Hall'],
  [REVIEW, ['Show answer'], 'Again, next in 1m', 'Good, next in 10m', 'Easy, next in 17d'],
  [REVIEW, ['Good*'], 'Question side. Tap to flip. F = m'],
  [
    '/work/approvals',
    [hold(/^Hold to approve/)],
    'Approved. Ledger will pay US$480.50 to Costa Paper Supplies.',
  ],
  ['/work/approvals', [], 'Expires in 23h'],
  // What was just known isn't due.
  [REVIEW, [], '1 of 9'],
  ['/session/new', [(page) => send(page, 'Go on without me')], 'allows once in 20 s if you leave'],
];

for (const hours of [-1, 1]) {
  test(`whatever depends on the time holds on a phone whose clock is ${hours} h off`, async ({
    page,
    control,
  }) => {
    // Shifts the page's clock alone, before the app starts. Reckoned by it, a question with just
    // under an hour left would show nearly two hours on a phone that is an hour slow, and would
    // have expired on one that is an hour fast.
    await page.clock.install({ time: Date.now() + hours * 3_600_000 });
    await begin(page, control);
    const row = rows(page, () => beginAnew(page, control));
    // The order of the rows counts: remaining times are read before the same question is answered,
    // and the last review row expects the card from the row before it to be gone.
    for (const [address, steps, ...parts] of TIMELY) {
      await row(address, async () => {
        await goInside(page, address);
        await act(page, steps);
        await shows(page, ...parts);
      });
    }
    await row('a computer that asks', async () => {
      await control.computerAsks({ computer: 'Studio', summary: 'Open Notes', forMs: 100_000 });
      await act(page, [hold(/^Hold \+ confirm/)]);
      // No named dialog may be left, so the hold has counted in spite of the wrong clock.
      await shows(page, 'no dialog "');
    });
    row.end();
  });
}

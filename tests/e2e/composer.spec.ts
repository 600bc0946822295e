/*
 * Drives the message composer in a browser, from typing and attaching to editing, branching and
 * sending, and checks what the page then shows. Small helpers build locators and carry out the
 * repeated gestures, and the tests string them together. The `control` fixture works the other
 * end: it sets the speed of answers, plants faults for chosen requests and hands back the messages
 * that arrived. Several tests leave a half-written text in the field on purpose, since it must
 * come through edits, reloads and refusals unharmed. Faults and event listeners are set up before
 * the press that needs them.
 */
import type { Locator, Page } from '@playwright/test';
import { answer, expect, goToChats, isKept, send, signIn, test } from './app';
import { lookAt, pressCalmly, pressTwice } from './look-at';
import { playKeyboard } from './played-keyboard';

const MEGABYTE = 1024 * 1024;
const PICTURE =
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';

/**
 * These helpers build locators and look nothing up yet, so one of them stays usable after a reload
 * or when the element is replaced.
 */
const field = (page: Page) => page.getByRole('textbox', { name: 'Message' });
/**
 * Without `exact` a name also matches as part of a longer one, and a click on several matches
 * fails.
 */
const sendButton = (page: Page) => page.getByRole('button', { name: 'Send', exact: true });
/** A file in the composer, by what is said of it. */
const attached = (page: Page, name: string | RegExp) => page.getByRole('img', { name });
/** Other screens lie below, and show chats, too. */
const said = (page: Page, text: string) => page.getByText(text).filter({ visible: true });
const lisbon = (page: Page) => page.getByRole('link', { name: 'A weekend in Lisbon' }).first();

async function openLisbon(page: Page) {
  await goToChats(page);
  await lisbon(page).click();
}

/**
 * What `setInputFiles` takes, less the paths: only files held in memory remain, one or several, so
 * no test depends on a file on disk.
 */
type Files = Exclude<Parameters<Locator['setInputFiles']>[0], string | readonly string[]>;

/**
 * The default of 2000 bytes is what the composer shows as "2 KB", a text that many checks below
 * rely on.
 */
const file = (name: string, size = 2000) => ({
  name,
  mimeType: 'text/plain',
  buffer: Buffer.alloc(size, 'a'),
});
const picture = { name: 'Beach.png', mimeType: 'image/png', buffer: Buffer.from(PICTURE, 'base64') };

async function attach(page: Page, from: 'Files' | 'Photos and images', files: Files) {
  await page.getByRole('button', { name: 'Attach' }).click();
  // The wait starts before the press that opens the picker and is awaited only after it. Awaited
  // here, it would block the press; started later, it could miss the event.
  const picker = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: from }).click();
  await (await picker).setFiles(files);
}

/** Opens what can be done with a message that was sent, and chooses from it. */
async function act(page: Page, message: string, action: 'Edit' | 'Branch from here') {
  // The whole text of the message has to be given, as `exact` rules out a bubble that merely
  // contains it.
  const bubble = page.getByRole('button', { name: message, exact: true });
  // A screen reader clicks, without a finger.
  if (action === 'Edit') await bubble.press('Enter');
  else await bubble.dispatchEvent('click');
  await page.getByRole('dialog').getByRole('button', { name: action }).click();
}

/**
 * The few fields of React's internal tree nodes that are read below. `alternate` is the same node
 * in the tree of the previous commit, and null for a node that is new.
 */
interface Fiber {
  type: unknown;
  flags: number;
  stateNode: unknown;
  alternate: Fiber | null;
  child: Fiber | null;
  sibling: Fiber | null;
}

/** Keeps the elements of all that React draws anew: it tells its developer tools, also in the app as it ships. */
const keepDrawn = (page: Page) =>
  page.addInitScript(() => {
    // The bit that React sets in `flags` when a component's own render has run. It belongs to
    // React's internals, so an upgrade of React is a reason to check it.
    const PERFORMED_WORK = 1;
    const drawn: Element[] = [];
    // Finds the first DOM element at or below a node by following first children only. A component
    // that draws nothing gives undefined and is left out of the list.
    const elementOf = (fiber: Fiber | null): Element | undefined =>
      fiber?.stateNode instanceof Element ? fiber.stateNode : fiber ? elementOf(fiber.child) : undefined;
    const collect = (first: Fiber | null) => {
      for (let fiber = first; fiber; fiber = fiber.sibling) {
        // DOM tags have a string as their type, and nodes such as the root or plain text have
        // null. What is left are components, and only those whose render ran in this commit count.
        const isComponent = fiber.type !== null && typeof fiber.type !== 'string';
        const element = isComponent && fiber.flags & PERFORMED_WORK && elementOf(fiber);
        if (element) drawn.push(element);
        // When React skips a subtree, the node keeps the very same child as its alternate. Going
        // down there would count old flags from earlier commits. A new node has no alternate, so
        // its children are always visited.
        if (fiber.child !== fiber.alternate?.child) collect(fiber.child);
      }
    };
    // React looks for this hook as it loads, which is why it is installed by an init script and
    // not after the page has opened. The list hangs on `window` so that the test can read it, and
    // starts empty with every page load.
    Object.assign(window, {
      drawn,
      __REACT_DEVTOOLS_GLOBAL_HOOK__: {
        supportsFiber: true,
        inject: () => 1,
        onCommitFiberUnmount() {},
        onPostCommitFiberRoot() {},
        // React calls this after each commit, when `root.current` is already the tree that was
        // just put on the page.
        onCommitFiberRoot: (_: number, root: { current: Fiber }) => collect(root.current),
      },
    });
  });

test('a letter draws the field anew, and nothing else', async ({ page }) => {
  await keepDrawn(page);
  await signIn(page);
  await openLisbon(page);
  // The first letter turns an empty field into a filled one, which may rightly change more than
  // the field. Only the second letter is measured, once a pause has let everything settle.
  await field(page).pressSequentially('a');
  await page.waitForTimeout(1000);
  const drawn = () =>
    page.evaluate(() => {
      // Reading also empties the list, so each call reports only what was drawn since the one
      // before.
      const parts = (window as unknown as { drawn: Element[] }).drawn.splice(0);
      // `others` counts elements that neither contain the text field nor lie in it. `around`
      // counts those with a button inside, which means that a larger part of the composer was
      // drawn along with the field.
      const others = parts.filter((part) => !part.querySelector('textarea') && !part.closest('textarea'));
      const around = parts.filter((part) => part.querySelector('[role=button]'));
      return { field: parts.length > 0, others: others.length, around: around.length };
    });
  // Throws away what was drawn by signing in, by opening the chat and by the first letter.
  await drawn();
  await field(page).pressSequentially('b');
  expect(await drawn()).toEqual({ field: true, others: 0, around: 0 });
});

test('files rise in pieces, outlast a lost connection, and go with their message', async ({
  page,
  context,
  control,
}) => {
  // Every upload request is held up for 400 ms, so the 8 MB file is still on its way while the
  // next checks look at it.
  await control.fault({ kind: 'delay', on: 'PUT /u/ostrel-cloud/files/uploads', ms: 400, times: 1000 });
  await signIn(page);
  await openLisbon(page);
  await attach(page, 'Files', [file('Diary.txt', 8 * MEGABYTE), file('Plan.txt'), file('Notes.txt')]);
  await attach(page, 'Photos and images', picture);
  await field(page).fill('What do you think?');
  // The digit must not be 0, so the check waits until some progress is shown and not merely the
  // start of the upload.
  await expect(attached(page, /^Diary.txt, uploading [1-9]/)).toBeVisible();
  // There is text to send by now, so it is the unfinished upload that keeps the button off.
  await expect(sendButton(page)).toBeDisabled();

  await context.setOffline(true);
  // Longer than several of the delayed requests, so that the upload really meets the lost
  // connection. It must still be shown as uploading and not as failed.
  await page.waitForTimeout(1500);
  await expect(attached(page, /^Diary.txt, uploading/)).toBeVisible();
  await context.setOffline(false);
  // The size takes the place of the progress once a file is complete: 8 * 1024 * 1024 bytes read
  // as "8 MB".
  await expect(attached(page, 'Diary.txt, 8 MB')).toBeVisible();
  await expect(attached(page, /^Beach.png/)).toBeVisible();

  await control.speed(1000);
  await sendButton(page).click();
  await expect(said(page, 'Got it: “What do you think?')).toBeVisible();
  await expect(attached(page, /^Diary/)).toHaveCount(0);
  // After the reload nothing is left in the page's memory, so the files must come with the message
  // itself.
  await page.reload();
  for (const name of ['Diary.txt', 'Plan.txt', 'Notes.txt']) await expect(page.getByText(name)).toBeVisible();
  await expect(page.getByRole('button', { name: 'Beach.png' })).toBeVisible();
});

test('a message that was left half written is there again, with its files, and can be sent', async ({
  page,
  control,
}) => {
  await control.speed(1000);
  await signIn(page);
  await openLisbon(page);
  await attach(page, 'Files', file('Plan.txt'));
  await field(page).fill('This is what');
  await expect(attached(page, 'Plan.txt, 2 KB')).toBeVisible();
  // Leaving before the draft is stored would lose the last words, so the test waits for that
  // first.
  await isKept(page, 'This is what');
  await page.goBack();
  await expect(page.getByRole('heading', { name: 'Chats' }).first()).toBeVisible();
  await page.reload();

  await lisbon(page).click();
  await expect(field(page)).toHaveValue('This is what');
  await expect(attached(page, 'Plan.txt, 2 KB')).toBeVisible();
  await field(page).press('End');
  await field(page).pressSequentially(' I meant');
  // This is Command on a Mac and Control elsewhere.
  await field(page).press('ControlOrMeta+Enter');
  await expect(said(page, 'Got it: “This is what I meant')).toBeVisible();
  await expect(field(page)).toHaveValue('');
});

test('a sent message is rewritten with its files, while what was begun waits', async ({ page, control }) => {
  await control.speed(1000);
  await signIn(page);
  await page.goto('/session/new');
  await attach(page, 'Files', [file('Notes.txt'), file('Plan.txt')]);
  await expect(attached(page, /^Notes.txt, 2 KB/)).toBeVisible();
  await send(page, 'Read these');
  await expect(said(page, 'Got it: “Read these')).toBeVisible();
  await send(page, 'And now?');
  await expect(said(page, 'Got it: “And now?')).toBeVisible();
  // Begun before the edit, this text has to give way to it and return twice: after the edit is
  // cancelled and after it is sent.
  await field(page).fill('Half a thought');

  await act(page, 'Read these', 'Edit');
  await expect(page.getByText('Later messages in this chat will be replaced.')).toBeVisible();
  await expect(field(page)).toBeFocused();
  await expect(field(page)).toHaveValue('Read these');
  // The same locator serves both edits, as it is looked up anew at each press.
  const removal = page.getByRole('button', { name: 'Remove Notes.txt' });
  await pressCalmly(removal);
  await field(page).fill('Read this one');
  // Whoever leaves in the middle goes on later.
  await isKept(page, 'Read this one');
  await page.reload();
  await expect(field(page)).toHaveValue('Read this one');
  // Added to the edit alone, so cancelling has to drop it, together with the removal of Notes.txt
  // and the new wording.
  await attach(page, 'Files', file('setup.exe'));
  await expect(attached(page, /^setup.exe/)).toBeVisible();
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect(field(page)).toHaveValue('Half a thought');

  // A second edit starts from the message as it was sent: Notes.txt is back and setup.exe is gone.
  await act(page, 'Read these', 'Edit');
  await expect(attached(page, /^Notes.txt/)).toBeVisible();
  await expect(attached(page, /^setup.exe/)).toHaveCount(0);
  await lookAt(removal);
  // The second press must not hit the file that moves up into the freed place. Plan.txt is still
  // there at the end, which shows that only one was removed.
  await pressTwice(removal);
  await field(page).fill('Read this one');
  // After the first click the waiting text returns to the field, just where a second click could
  // send it. The last check finds it still unsent.
  await sendButton(page).dblclick();
  await expect(said(page, 'Got it: “Read this one')).toBeVisible();
  // Rewriting an earlier message takes back everything that followed it.
  await expect(said(page, 'And now?')).toHaveCount(0);
  await expect(page.getByText('Plan.txt')).toBeVisible();
  await expect(page.getByText('Notes.txt')).toHaveCount(0);
  await expect(field(page)).toHaveValue('Half a thought');
});

test('an edit that is refused for now comes back as an edit', async ({ page, control }) => {
  await control.speed(1000);
  await signIn(page);
  await openLisbon(page);
  await field(page).fill('Half a thought');
  await act(page, 'How do we get from the airport to Alfama?', 'Edit');
  await expect(field(page)).toHaveValue('How do we get from the airport to Alfama?');
  await field(page).fill('How do we get to Belém?');
  const body = { error: { code: 'rate_limited', message: 'Too much at once.' } };
  // The fault names no number of times, and the second attempt below goes through. Status 429
  // stands for a refusal that may pass.
  await control.fault({ kind: 'answer', on: '/rewind', status: 429, body });
  await sendButton(page).click();
  await expect(page.getByText('Too much at once.')).toBeVisible();
  // The bar that left with the message may still be fading.
  await expect(page.getByText('Later messages in this chat will be replaced.')).toHaveCount(1);
  // The refused wording is back in the field as an edit, not the old message and not the waiting
  // text.
  await expect(field(page)).toHaveValue('How do we get to Belém?');
  await sendButton(page).click();
  await expect(said(page, 'Got it: “How do we get to Belém?')).toBeVisible();
  // Had the second attempt gone out as a new message, the old question would still be here.
  await expect(said(page, 'How do we get from the airport to Alfama?')).toHaveCount(0);
  await expect(field(page)).toHaveValue('Half a thought');
});

test('an edit that comes back waits for who writes something else by now', async ({ page, control }) => {
  await control.speed(1000);
  await signIn(page);
  await openLisbon(page);
  await act(page, 'How do we get from the airport to Alfama?', 'Edit');
  await expect(field(page)).toHaveValue('How do we get from the airport to Alfama?');
  await field(page).fill('How do we get to Belém?');
  // Filled in by the route handler once the request has come in. Until then it does nothing, and a
  // call that early would leave the request hanging.
  let refuse = () => {};
  const body = { error: { code: 'rate_limited', message: 'Too much at once.' } };
  await page.route('**/rewind', async (route) => {
    // Holds the request open until the test calls `refuse`, which leaves time to type something
    // else in between.
    await new Promise<void>((resolve) => void (refuse = resolve));
    await route.fulfill({ status: 429, json: body });
  });
  // Listening starts before the click, and the test goes on only when the request is under way.
  const asked = page.waitForRequest('**/rewind');
  await sendButton(page).click();
  await asked;
  await field(page).fill('And thanks');
  refuse();
  await expect(page.getByText('Too much at once.')).toBeVisible();
  // The refusal is shown, but the returning edit must not overwrite what is being typed.
  await expect(field(page)).toHaveValue('And thanks');
  await sendButton(page).click();
  await expect(said(page, 'Got it: “And thanks')).toBeVisible();
  // Sending has emptied the field, so the refused edit takes its turn now.
  await expect(field(page)).toHaveValue('How do we get to Belém?');
});

test('a branch begins with the message that it was made from', async ({ page, control }) => {
  await control.speed(1000);
  await signIn(page);
  await openLisbon(page);
  const address = page.url();
  // The choice of approvals is hidden while the composer is folded, so the field is clicked first.
  await field(page).click();
  await page.getByRole('button', { name: 'Approvals: Smart' }).click();
  await page.getByRole('radio', { name: 'Ask' }).click();
  await page.keyboard.press('Escape');
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await act(page, 'How do we get from the airport to Alfama?', 'Branch from here');
  // A branch is a chat of its own with its own address, so the chat it came from is left as it
  // was.
  await expect(page).not.toHaveURL(address);
  await expect(field(page)).toHaveValue('How do we get from the airport to Alfama?');
  // The branch stops short of the chosen message: the message waits in the field, and the later
  // answers are not carried over.
  await expect(said(page, 'The last train leaves at 1:00.')).toHaveCount(0);
  await sendButton(page).click();
  await expect(said(page, 'Got it: “How do we get')).toBeVisible();
  // An array pattern also fixes the length, so exactly one message arrived. "Ask" on the page is
  // "manual" in the message, and the choice made in the old chat went along into the branch.
  expect(await control.messages()).toMatchObject([{ mode: 'manual' }]);
});

test('the first run of a chat asks as much as was chosen before it', async ({ page, control }) => {
  await control.speed(1000);
  await signIn(page);
  await page.goto('/session/new');
  await page.getByRole('button', { name: 'Approvals: Smart' }).click();
  await page.getByRole('radio', { name: 'Ask' }).click();
  await page.keyboard.press('Escape');
  // Waiting for the label makes sure that the choice has taken hold before the first message
  // creates the chat.
  await expect(page.getByRole('button', { name: 'Approvals: Ask · this chat' })).toBeVisible();
  await send(page, 'Clean up, but ask me first');
  await answer(page, 'Deny');
  expect(await control.messages()).toMatchObject([{ mode: 'manual' }]);
});

test('a message that comes back from the outbox brings its files, and replaces no other', async ({
  page,
  control,
}) => {
  await control.speed(1000);
  await signIn(page);
  await openLisbon(page);
  await attach(page, 'Files', file('Plan.txt'));
  await expect(attached(page, 'Plan.txt, 2 KB')).toBeVisible();
  const refusal = { error: { code: 'invalid', message: 'Not today.' } };
  // Refuses the message for good rather than for now, so it comes back to its writer and is not
  // simply tried again.
  await control.fault({ kind: 'answer', on: '/chat/stream', status: 400, body: refusal });
  await send(page, 'Read this');
  // The field is taken by an edit of another message when the refused one is asked back.
  await act(page, 'How do we get from the airport to Alfama?', 'Edit');
  await page.getByRole('button', { name: 'Edit this message' }).click();
  // The refused message is put aside until the edit is over, and the page says so.
  await expect(page.getByText('For afterwards: Read this')).toBeVisible();
  await page.getByRole('button', { name: 'Cancel' }).click();
  // Cancelling frees the field. The refused text and its file come back together, as a message of
  // their own.
  await expect(field(page)).toHaveValue('Read this');
  await expect(attached(page, 'Plan.txt, 2 KB')).toBeVisible();
});

test('what a link asks and what a starter proposes is added to what somebody wrote, and sent by nobody else', async ({
  page,
  control,
}) => {
  const starter = {
    key: 'sum-up',
    icon: 'file',
    action: 'attach',
    label: 'Sum up a file',
    text: 'Sum this up',
  };
  const body = { starters: [starter], refreshing: false };
  // Answered up to 100 times, as the page is opened more than once and each visit may ask for the
  // starters again.
  await control.fault({ kind: 'answer', on: 'GET /v1/starters', status: 200, body, times: 100 });
  await signIn(page);
  await page.goto('/session/new');
  await field(page).fill('Half a thought');
  await isKept(page, 'Half a thought');
  await page.goto('/session/new?prompt=Send+them+all');
  // The plus signs in the address become spaces, and the text goes on a new line below what was
  // there.
  await expect(field(page)).toHaveValue('Half a thought\nSend them all');
  // The prompt is gone from the address, so a reload can't add it a second time.
  await expect(page).toHaveURL('/session/new');

  // It makes no sense without a file.
  await page.getByRole('button', { name: /^Sum up a file/ }).click();
  await expect(field(page)).toHaveValue('Half a thought\nSend them all\nSum this up');
  await page.getByText('Add to your message').waitFor();
  // Closing the choice of a file takes back just the starter's line, and leaves the text from the
  // link.
  await page.keyboard.press('Escape');
  await expect(field(page)).toHaveValue('Half a thought\nSend them all');
  expect(await control.messages()).toEqual([]);
});

test('files wait until Ruvo is done', async ({ page, control }) => {
  await signIn(page);
  await page.goto('/session/new');
  await send(page, 'Please write a long answer');
  await expect(page.getByText('Here is a plan')).toBeVisible();
  // Slowed only after the first words have appeared, so that the answer has begun and is sure to
  // be still running when the file is sent.
  await control.speed(0.05);
  await attach(page, 'Files', file('Plan.txt'));
  await expect(attached(page, 'Plan.txt, 2 KB')).toBeVisible();
  await send(page, 'And this');
  await expect(page.getByText('Files can be sent once Ruvo is done.')).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).click();
  // The refusal costs nothing: text and file both stay in the composer.
  await expect(field(page)).toHaveValue('And this');
  await expect(attached(page, 'Plan.txt, 2 KB')).toBeVisible();
});

test('on a small phone with its keyboard up, a long message with files leaves the last answer to be read', async ({
  page,
}) => {
  // The height left above the keyboard: 640 - 270 = 370 pixels.
  const seen = 640 - 270;
  await page.setViewportSize({ width: 360, height: 640 });
  await playKeyboard(page, 270);
  await signIn(page);
  await openLisbon(page);
  await attach(page, 'Files', [file('Diary.txt'), file('Plan.txt'), file('Notes.txt')]);
  await field(page).fill('One\nTwo\nThree\nFour\nFive');
  // With so little room the three files shrink to a single button.
  await expect(page.getByRole('button', { name: '3 files' })).toBeVisible();

  // Gives the lower edge of a part in page pixels. A part that has no box counts as 0.
  const bottomOf = async (part: Locator) => {
    const { y, height } = (await part.boundingBox()) ?? { y: 0, height: 0 };
    return y + height;
  };
  const last = said(page, 'Most kitchens in Alfama close');
  const header = page.getByRole('heading', { name: 'A weekend in Lisbon' }).last();
  // Polled, since the layout is still moving while the keyboard comes up and the files fold.
  await expect.poll(() => bottomOf(sendButton(page))).toBeLessThan(seen);
  // The distance is rounded to whole pixels and must exceed 48, so at least 49 pixels of the
  // answer's end lie below the header.
  await expect
    .poll(async () => Math.round((await bottomOf(last)) - (await bottomOf(header))))
    .toBeGreaterThan(2 * 24);
  expect(await bottomOf(last)).toBeLessThan((await field(page).boundingBox())?.y ?? 0);

  // The files are where they were as soon as there is room.
  await page.getByRole('button', { name: '3 files' }).click();
  await expect(attached(page, 'Diary.txt, 2 KB')).toBeVisible();
});

test('a click lands although the empty composer folds up under it', async ({ page, context }) => {
  await context.grantPermissions(['clipboard-write']);
  await signIn(page);
  await openLisbon(page);
  const copy = page.getByRole('button', { name: 'Copy answer' }).filter({ visible: true }).last();
  await copy.hover();
  // Focus without the mouse unfolds the composer, which may shift the button. Hence the second
  // hover below.
  await field(page).focus();
  await expect(copy).toBeInViewport();
  await copy.hover();
  // Pressing takes the focus from the empty field, and the composer begins to fold. The 300 ms
  // give it time to move things before the button is let go, and that must still count as a click.
  await page.mouse.down();
  await page.waitForTimeout(300);
  await page.mouse.up();
  await expect(page.getByRole('button', { name: 'Copied' })).toBeVisible();
});

test.describe('on a phone', () => {
  test.use({ viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true });

  test('the files show what was just added, and then what the message waits for', async ({
    page,
    control,
  }) => {
    await signIn(page);
    await page.goto('/session/new');
    await attach(
      page,
      'Files',
      ['One.txt', 'Two.txt', 'Three.txt', 'Four.txt'].map((name) => file(name)),
    );
    // A ratio of 1 asks for the whole file to be in view: the list has scrolled to the newest.
    await expect(attached(page, /^Four.txt/)).toBeInViewport({ ratio: 1 });
    await control.fault({ kind: 'delay', on: 'PUT /u/ostrel-cloud/files/uploads', ms: 400, times: 1000 });
    await attach(page, 'Files', [file('Diary.txt', 8 * MEGABYTE), file('Plan.txt'), file('Notes.txt')]);
    // Diary.txt was added before the two small files but takes far longer, so the list has to turn
    // back to the one that the message waits for.
    await expect(attached(page, /^Diary.txt, uploading/)).toBeInViewport({ ratio: 1 });
    // Holds up the start of the next upload, so that Late.txt is still busy when it is looked at.
    await control.fault({ kind: 'delay', on: 'POST /u/ostrel-cloud/files', ms: 1500 });
    await attach(page, 'Files', file('Late.txt'));
    await expect(attached(page, /^Late.txt, uploading|^Late.txt, finishing/)).toBeInViewport({ ratio: 1 });
    // Both unfinished files have to fit into view at once.
    await expect(attached(page, /^Diary.txt, uploading/)).toBeInViewport({ ratio: 1 });
  });

  test('a stop leaves the folded composer as it is', async ({ page }) => {
    await signIn(page);
    await page.goto('/session/new');
    await send(page, 'A long answer, please');
    const choices = page.getByRole('button', { name: /^Approvals/ });
    // Sending has folded the composer. Stopping the answer must not unfold it again.
    await expect(choices).toBeHidden();
    await page.getByRole('button', { name: 'Stop' }).tap();
    await expect(page.getByText('Stopped')).toBeVisible();
    await expect(choices).toBeHidden();
  });
});

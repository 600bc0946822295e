/*
 * Feeds text to the open page as 'input' events and checks what the renderer makes of it: when
 * code is loaded, where things stand, what stays in place and what is copied. Sending a longer
 * text later plays an answer that is still arriving. Positions are measured with ranges and boxes
 * in the page, because line breaks and text direction show up there and not in the markup.
 */
import { expect, test } from './gallery';

test('the typesetter comes with the first formula, which stands on its line', async ({ page, gallery }) => {
  const files: string[] = [];
  // Registered before the page opens, so that a typesetter loaded at the start would be noticed.
  page.on('request', (request) => files.push(request.url()));
  await gallery.open('arriving');
  expect(files.filter((file) => file.includes('tex-to-svg'))).toEqual([]);
  await page.evaluate(() => dispatchEvent(new CustomEvent('input', { detail: 'Then $x$ is known.' })));
  const formula = page.getByRole('img', { name: 'x', exact: true });
  await expect(formula).toBeVisible();
  expect(files.filter((file) => file.includes('tex-to-svg'))).toHaveLength(1);

  // An empty inline-block stands with its bottom edge on the baseline. Placed right after the
  // formula, it shows where the line of text lies, and the letter's lower edge must be within a
  // pixel of it.
  const { letter, line } = await formula.evaluate((svg) => {
    const mark = document.createElement('span');
    mark.style.display = 'inline-block';
    svg.parentElement?.after(mark);
    return { letter: svg.getBoundingClientRect().bottom, line: mark.getBoundingClientRect().bottom };
  });
  expect(Math.abs(letter - line)).toBeLessThan(1);
});

test('no line begins with the full stop after a formula', async ({ page, gallery }) => {
  await page.setViewportSize({ width: 320, height: 700 });
  await gallery.open('arriving');
  const formula = page.getByRole('img', { name: 'x', exact: true });
  // With 35 lengths on a narrow screen, the formula is pushed along the line bit by bit, so that
  // some lengths leave room for it but not for the full stop.
  for (let length = 40; length < 75; length++) {
    const text = `${'i'.repeat(length)} $x$. So`;
    await page.evaluate((detail) => dispatchEvent(new CustomEvent('input', { detail })), text);
    const gap = await formula.evaluate((svg) => {
      const stop = document.createRange();
      // The text right after the formula begins with the full stop. Had it slipped to the next
      // line, its left edge would lie far from the formula's right edge.
      stop.selectNode(svg.parentElement!.nextSibling!);
      return stop.getBoundingClientRect().left - svg.getBoundingClientRect().right;
    });
    expect(Math.abs(gap)).toBeLessThan(2);
  }
});

test('what an answer has said keeps its place on the page while more comes', async ({ page, gallery }) => {
  await gallery.open('arriving');
  const kept = await page.evaluate(async () => {
    // Resolves at the next frame, so that the text has been drawn before anything is looked up.
    const write = async (text: string) => {
      dispatchEvent(new CustomEvent('input', { detail: text }));
      await new Promise(requestAnimationFrame);
    };
    const find = (words: string) =>
      [...document.querySelectorAll('[dir=auto]')].find((e) => e.textContent === words);
    // Ends in the middle of a table row, as a text that is still arriving may. The cell '3' is
    // therefore not among the elements that have to stay.
    await write('## Title\n\n- One\n- Two\n\n| a | b |\n|---|---|\n| 1 | 2 |\n| 3');
    const before = ['Title', 'One', 'Two', '1'].map(find);
    let changes = 0;
    // Counts changes inside the remembered elements and ignores the rest of the page, where new
    // content has to appear. An element that is replaced outright is caught by `isConnected`.
    const watch = new MutationObserver((records) => {
      changes += records.filter(({ target }) => before.some((element) => element?.contains(target))).length;
    });
    watch.observe(document.body, { subtree: true, childList: true, characterData: true });
    await write('## Title\n\n- One\n- Two\n\n| a | b |\n|---|---|\n| 1 | 2 |\n| 3 | 4 |\n\nAnd more');
    // Finding '4' proves that the second text was drawn; without it, a page that ignored the
    // update would pass.
    return before.every((element) => element?.isConnected) && changes === 0 && find('4') !== undefined;
  });
  expect(kept).toBe(true);
});

test('code can be wrapped and copied, and links lead where they may', async ({ page, gallery, context }) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await gallery.open('arriving');
  const text =
    '```js\nconst a = 1;\n```\n\n[Page](https://example.com/?a=1&amp;b) [Trap](javascript:alert(1))';
  await page.evaluate((detail) => dispatchEvent(new CustomEvent('input', { detail })), text);
  await page.getByRole('button', { name: 'Wrap lines' }).click();
  await expect(page.getByRole('button', { name: "Don't wrap lines" })).toBeVisible();
  await page.getByRole('button', { name: 'Copy code' }).click();
  await expect(page.getByRole('button', { name: 'Copied' })).toBeVisible();
  // The code alone, without the fences, the language name or a line break at the end.
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe('const a = 1;');
  const link = page.getByRole('link', { name: 'Page' });
  // `&amp;` in the source has to reach the address as a plain `&`.
  await expect(link).toHaveAttribute('href', 'https://example.com/?a=1&b');
  // The words stay as a link without an address, so there is nothing to follow.
  await expect(page.getByRole('link', { name: 'Trap' })).not.toHaveAttribute('href');
});

test('code in a line runs left to right in Arabic, and is copied as it was written', async ({
  page,
  gallery,
}) => {
  await gallery.open('arriving', { language: 'ar' });
  const write = (text: string) =>
    page.evaluate((detail) => dispatchEvent(new CustomEvent('input', { detail })), text);
  await write('اضبط `$HOME/bin` أولًا\n\nنعم');
  const code = page.getByText('$HOME/bin');
  // The text may still be drawn anew, and the selection gone with it.
  await expect(async () => {
    const { copied, ends } = await code.evaluate((element) => {
      const text = element.firstChild!;
      // Measures a single character. Positions 0, 1 and 8 are '$', 'H' and the last 'n'; in a
      // right-to-left line the '$' could otherwise jump to the far side of the name.
      const leftOf = (from: number) => {
        const range = document.createRange();
        range.setStart(text, from);
        range.setEnd(text, from + 1);
        return range.getBoundingClientRect().left;
      };
      const line = element.closest('[dir=auto]')!;
      getSelection()!.selectAllChildren(line);
      return { copied: getSelection()!.toString(), ends: [leftOf(0), leftOf(1), leftOf(8)] };
    });
    // Any invisible direction mark put around the code would be copied too and make this
    // comparison fail.
    expect(copied).toBe('اضبط $HOME/bin أولًا');
    expect(ends).toEqual([...ends].sort((a, b) => a - b));
  }).toPass({ timeout: 5000 });
});

test('formulas are copied with the text around them', async ({ page, gallery, context }) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await gallery.open('arriving');
  const text = 'Give $\\pu{5 mg}$ per kilogram, at most $x^2$ a day.\n\n$$e^{i\\pi} = -1$$\n\nThat is all.';
  await page.evaluate((detail) => dispatchEvent(new CustomEvent('input', { detail })), text);
  await expect(page.getByRole('img', { name: 'x^2', exact: true })).toBeVisible();
  await page.evaluate(() => {
    const from = document.evaluate('//*[text()="Give "]', document).iterateNext()!;
    const to = document.evaluate('//*[text()="That is all."]', document).iterateNext()!;
    // The offsets count child nodes, so the selection runs from before 'Give ' to after the whole
    // last sentence.
    getSelection()!.setBaseAndExtent(from, 0, to, 1);
  });
  await page.keyboard.press('Control+C');
  const copied = await page.evaluate(() => navigator.clipboard.readText());
  // Splits at runs of line breaks, so the number of empty lines between paragraphs doesn't matter.
  // Each formula is expected as readable text, not as its TeX source.
  expect(copied.split(/\n+/)).toEqual([
    'Give 5 mg per kilogram, at most x² a day.',
    'e^(iπ) = −1',
    'That is all.',
  ]);
});

test('the lines of a formula that fails as a whole stand below each other', async ({ page, gallery }) => {
  await gallery.open('arriving');
  // Once the string is read, this is `a \\ b \\ \frac{c`: two good lines and a third whose brace
  // isn't closed, so the formula can't be set as a whole.
  const text = '$$ a \\\\ b \\\\ \\frac{c $$';
  await page.evaluate((detail) => dispatchEvent(new CustomEvent('input', { detail })), text);
  const boxOf = (name: string) => page.getByRole('img', { name, exact: true }).boundingBox();
  await expect(page.getByRole('img', { name: 'b', exact: true })).toBeVisible();
  const [above, below] = [await boxOf('a'), await boxOf('b')];
  expect(below!.y).toBeGreaterThan(above!.y + above!.height);
});

test("a chart's title stands beside its icon, whatever language the text around it has", async ({
  page,
  gallery,
}) => {
  await gallery.open('arriving', { language: 'ar' });
  const text = 'Some English words.\n\n```chart\n{"title": "Sales", "values": [1, 2]}\n```';
  await page.evaluate((detail) => dispatchEvent(new CustomEvent('input', { detail })), text);
  const gap = await page.getByText('Sales', { exact: true }).evaluate((title) => {
    // A range gives the box of the words themselves; the title element may be wider than they are.
    const words = document.createRange();
    words.selectNodeContents(title);
    const icon = title.previousElementSibling!.getBoundingClientRect();
    return icon.left - words.getBoundingClientRect().right;
  });
  // In the Arabic layout the icon is on the right of the words. A negative gap would put it on the
  // other side or on top of them, and a large one would tear the two apart.
  expect(gap).toBeGreaterThan(0);
  expect(gap).toBeLessThan(16);
});

test('on a narrow screen only what is wide scrolls sideways', async ({ page, gallery }) => {
  await page.setViewportSize({ width: 320, height: 700 });
  await gallery.open('rich-text', { text: 2 });
  await expect(page.getByRole('img', { name: 'T = 2' }).first()).toBeVisible();
  // The document is exactly as wide as the screen, so whatever is wider has to scroll within its
  // own box.
  expect(await page.evaluate(() => document.documentElement.scrollWidth)).toBe(320);
});

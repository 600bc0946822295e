// Tables of journeys: what somebody does on a screen and what it shows then, in few words.

import type { Locator, Page } from '@playwright/test';
import { expect } from './app';
import { lookAt } from './look-at';

/**
 * Presses the button of this name, or "switch Quiet hours"; "dialog Delete" is the button in a question, and "menu Buy bread" what
 * the other mouse button opens. What answers a question, what is ticked in a list, and what stands after "calmly" is looked at
 * first. A "*" at the end stands for any rest. A record fills in fields: a line break at the end of the text is the Enter key.
 */
export type Step = string | Record<string, string> | ((page: Page) => unknown);

const ROLE = /^(?:calmly )?(?:(switch|radio|checkbox|link|dialog|menu) )?(.*?)(\*?)$/;
const quoted = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');
const nameIn = (text: string) =>
  text.endsWith('*') ? { name: new RegExp(`^${quoted(text.slice(0, -1))}`) } : { name: text, exact: true };

/** What lies over the others comes last. */
const front = (found: Locator) => found.locator('visible=true').last();

function buttonOf(page: Page, step: string): Locator {
  const [, role = 'button', name = '', rest = ''] = ROLE.exec(step) ?? [];
  const isButton = role === 'dialog' || role === 'menu';
  const place = role === 'dialog' ? page.getByRole('dialog') : page;
  return front(place.getByRole(isButton ? 'button' : (role as 'button'), nameIn(name + rest)));
}

function fieldOf(page: Page, label: string): Locator {
  const { name } = nameIn(label);
  return front(page.getByRole('textbox', { name }).or(page.getByPlaceholder(name)));
}

export async function act(page: Page, steps: readonly Step[]) {
  for (const step of steps) {
    if (typeof step === 'function') await step(page);
    else if (typeof step === 'string') {
      const button = buttonOf(page, step);
      const isAnswer = await button.evaluate((part) => part.closest('[data-answers]') !== null);
      if (isAnswer || /^(checkbox|calmly) /.test(step)) await lookAt(button);
      await button.click({ button: step.startsWith('menu ') ? 'right' : 'left' });
    } else
      for (const [label, text] of Object.entries(step)) {
        await fieldOf(page, label).fill(text.trimEnd());
        if (text.endsWith('\n')) await fieldOf(page, label).press('Enter');
      }
  }
}

/** Does all but the last step, and waits until that can be done. */
export async function prepare(page: Page, steps: readonly Step[]) {
  await act(page, steps.slice(0, -1));
  const last = steps.at(-1);
  if (typeof last === 'string') await buttonOf(page, last).waitFor();
  if (typeof last === 'object') for (const label of Object.keys(last)) await fieldOf(page, label).waitFor();
}

/** Holds until the owner is asked for, and lets go once they have answered. */
export const hold =
  (name: RegExp): Step =>
  async (page) => {
    const button = front(page.getByRole('button', { name }));
    await expect(button).toBeEnabled();
    await lookAt(button);
    await button.hover();
    const asked = page.waitForEvent('dialog');
    await page.mouse.down();
    await asked;
    await page.mouse.up();
  };

/** As a screen reader has it, with a line for each part, such as `switch "Quiet hours" [checked]`. */
export const heard = (page: Page) => page.locator('body').ariaSnapshot();

/** Waits until each of these is on the screen once, and none that begins with "no ". */
export async function shows(page: Page, ...parts: readonly string[]) {
  const wrong = async () => {
    const screen = await heard(page);
    return parts.flatMap((part) => {
      const [wanted, text] = part.startsWith('no ') ? [0, part.slice(3)] : [1, part];
      const found = screen.split(text).length - 1;
      return found === wanted ? [] : `${found} × ${text}`;
    });
  };
  await expect.poll(wrong, { timeout: 15_000, intervals: [100] }).toEqual([]);
}

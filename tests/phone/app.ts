import { test as base, expect } from '@playwright/test';
import { type Control, controlOf } from '@ruvo/local-service/control-client';
import { SEEDED } from '@ruvo/local-service/seed';
import { startLocalService } from '@ruvo/local-service/start';
import { type Phone, startPhone } from './device/phone';
import { greeted } from './greeted';
import type { Kept } from './messages';

export { expect };

type Start = (options?: Pick<Parameters<typeof startPhone>[0], 'kept' | 'like'>) => Phone;

/**
 * Starts the app on a phone without a screen. It talks to a local service that is reset before each test, and that
 * `control` can steer meanwhile. Errors and warnings of the app fail the test.
 */
export const test = base.extend<{ control: Control; start: Start }, { service: { url: string } }>({
  service: [
    // biome-ignore lint/correctness/noEmptyPattern: the runner reads from here what a fixture needs.
    async ({}, use) => {
      const service = await startLocalService({ port: 0, quiet: true });
      await use(service);
      await service.close();
    },
    { scope: 'worker' },
  ],
  control: [
    async ({ service }, use) => {
      const control = controlOf(service.url);
      await control.reset();
      await use(control);
    },
    { auto: true },
  ],
  start: async ({ service }, use, testInfo) => {
    const said: string[] = [];
    const phones: Phone[] = [];
    await use((options) => {
      const phone = startPhone({
        server: service.url,
        hear: (line) => said.push(line),
        ...options,
        kept: greeted(options?.kept),
      });
      phones.push(phone);
      return phone;
    });
    for (const phone of phones) phone.end();
    if (testInfo.error) await testInfo.attach('what the app said', { body: said.join('\n') });
    const faults = phones.flatMap((phone) => phone.faults);
    expect(faults.map(({ what, text, stack }) => `${what}: ${text}\n${stack}`)).toEqual([]);
  },
});

/** The phone of somebody who has allowed the app's notifications. */
export const MAY_NOTIFY: Kept = {
  items: [],
  secrets: [],
  notices: { planned: [], shown: [], buttons: [], badge: 0, allowed: true },
};

/** Signs in to the seeded account through the form, and waits for the home screen. */
export async function signIn(phone: Phone) {
  await phone.type('Email', SEEDED.email);
  await phone.type('Password', SEEDED.password);
  await phone.press('Sign in', 'button');
  await phone.see('Recent chats');
}

/** Goes to the chats by the menu. */
export async function goToChats(phone: Phone) {
  await phone.press('Menu', 'button');
  await phone.press(/^Chats/, 'link');
  // The menu closes, and its own chats go with it.
  await phone.miss('Connections');
  await phone.see('A name for the boat');
}

/** Opens a new chat by the menu. */
export async function openNewChat(phone: Phone) {
  await phone.press('Menu', 'button');
  await phone.press('New chat', 'button');
}

/** Sends a message in the open chat. */
export async function send(phone: Phone, text: string) {
  await phone.type('Message', text);
  await phone.press('Send', 'button');
}

export async function signOut(phone: Phone) {
  await phone.press('Menu', 'button');
  await phone.press(/Robin Berg.*Settings/);
  await phone.press('Sign out', 'button');
  await phone.see('Sign out?');
  await phone.press('Sign out', 'button');
  await phone.see('Sign in to Ruvo');
}

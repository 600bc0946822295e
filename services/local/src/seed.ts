// The account that every service begins with. Its chats are played like live ones, only in the past.

import { randomBytes, randomUUID } from 'node:crypto';
import { setImmediate } from 'node:timers/promises';
import { Chat } from './chat';
import { chooseApprovalMode } from './chat-settings';
import { beginRun } from './runs';
import { PAST_CHATS } from './seed-chats';
import { seedPayments } from './seed-payments';
import { settingsOf } from './settings';
import type { Account, Device, World } from './world';

export const SEEDED = { email: 'robin@example.com', password: 'ruvo-at-home', name: 'Robin Berg' };

const MINUTE_MS = 60_000;

export async function seed(world: World) {
  const robin = world.addAccount(SEEDED.email, SEEDED.name);
  robin.password = SEEDED.password;
  robin.emailVerified = true;
  settingsOf(robin).reviewMode = 'smart';
  const laptop = addDevice(robin, { name: 'Robin’s laptop', platform: 'desktop', os: 'macos' });
  addDevice(robin, { name: 'Studio', platform: 'node', os: 'macos' });
  seedPayments(world, robin);

  for (const { title, ago, auto, messages } of PAST_CHATS) {
    const chat = new Chat(robin, title, Date.now() - ago * MINUTE_MS);
    if (auto) chooseApprovalMode(chat, 'auto');
    for (const [text, play] of messages) {
      beginRun(world, chat, { text, play, deviceId: laptop.id, at: chat.lastActive + MINUTE_MS / 2 });
      // What lies in the past happens at once. After one turn of the event loop the run has ended or reached the
      // present.
      await setImmediate();
    }
  }
}

function addDevice(account: Account, info: Pick<Device, 'name' | 'platform' | 'os'>): Device {
  const now = new Date().toISOString();
  const publicKey = randomBytes(32).toString('base64url');
  const device = { ...info, id: randomUUID(), publicKey, createdAt: now, lastSeenAt: now };
  account.devices.push(device);
  return device;
}

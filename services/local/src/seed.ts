// The account that every service begins with. Its chats are played like live ones, only in the past.

import { setImmediate } from 'node:timers/promises';
import { Chat } from './chat';
import { chooseApprovalMode } from './chat-settings';
import { companyOf } from './company/company';
import { connectComputer, MAC } from './computers';
import { seedVault } from './connections/vault';
import { addDevice } from './devices';
import { studyOf } from './learning/study';
import { hiddenChats } from './many-chats';
import { seedMemory } from './memory/remembered';
import { beginRun } from './runs';
import { PAST_CHATS } from './seed-chats';
import { seedPayments } from './seed-payments';
import { seedWorkspaces } from './seed-workspaces';
import { settingsOf } from './settings';
import { seedShop } from './stores/shops';
import { seedTime } from './time/seed-time';
import type { World } from './world';

export const SEEDED = { email: 'robin@example.com', password: 'ruvo-at-home', name: 'Robin Berg' };

const MINUTE_MS = 60_000;
const DAY_HOURS = 24;

export async function seed(world: World) {
  const robin = world.addAccount(SEEDED.email, SEEDED.name);
  robin.password = SEEDED.password;
  robin.emailVerified = true;
  settingsOf(robin).reviewMode = 'smart';
  const laptop = addDevice(robin, { name: 'Robin’s laptop', platform: 'desktop', os: 'macos' });
  connectComputer(robin, 'Studio', MAC);
  seedPayments(world, robin);
  companyOf(world).join(robin, 'admin');
  seedTime(world, robin);
  seedShop(robin);
  seedVault(robin);
  seedMemory(robin);
  studyOf(robin).isMade = true;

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
  hiddenChats(robin, DAY_HOURS);
  seedWorkspaces(robin);
}

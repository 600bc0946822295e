// Begins to connect a service, in the way in which that service is connected.

import type { ConnectStart } from '@ruvo/protocol/connections/connect-replies';
import type { Call } from '../app';
import { ownState } from '../own-state';
import { type Account, firstNameOf, type World } from '../world';
import { beginFlow, connected, ended, type Flow } from './flows';
import { entryOf, scopesFor } from './links';
import { outsidePage, returnUrlTo } from './outside-pages';
import { askForSecret } from './vault';

/** What the outside services give out to be pasted into the app. */
export const TOKENS = { bot: '123456789:AAF-made-up', coding: 'sk-ant-oat01-made-up' };

const CODE_LIFE_S = 900;

export const botOf = (account: Account, kind: 'own' | 'ruvo') =>
  `@${firstNameOf(account).toLowerCase()}s_${kind}_bot`;

/** Telegram doesn't make bots for everybody. Whoever has seen that brings their own. */
const bringsOwnBot = ownState((_account: Account) => ({ is: false }));

export function startConnecting(c: Call, world: World, id: string, access?: string): ConnectStart {
  const { account } = c.var;
  const entry = entryOf(id);
  const begin = (returnUrl?: string) => beginFlow(world, account, id, returnUrl);
  switch (entry.auth) {
    case 'oauth': {
      const flow = begin(returnUrlTo(c, 'connections'));
      const granted = scopesFor(entry, flow.before.granted, access);
      const [firstRead] = entry.access ?? [];
      const allow = (scopes: string[]) => connected(flow, account.email, scopes);
      flow.page = {
        says: `${entry.name}: Ruvo AI would like to use your account.`,
        choices: {
          Allow: () => allow(granted),
          'Allow less': () => allow(granted.filter((scope) => !firstRead?.scopes.includes(scope))),
          'Don’t allow': () => ended(flow, 'cancelled'),
        },
      };
      const upgrade = flow.before.state === 'connected';
      return { kind: 'oauth', url: outsidePage(c, flow), flowId: flow.id, upgrade };
    }
    case 'telegram_bot':
      return startBot(c, begin());
    case 'device_code': {
      const flow = begin();
      const userCode = flow.id.slice(0, 8).toUpperCase();
      flow.page = {
        says: `${entry.name}: enter the code that the app shows.`,
        code: userCode,
        choices: {
          Allow: () => connected(flow, account.email),
          'Don’t allow': () => ended(flow, 'cancelled'),
        },
      };
      const verificationUri = outsidePage(c, flow);
      return { kind: 'device_code', userCode, verificationUri, flowId: flow.id, expiresIn: CODE_LIFE_S };
    }
    case 'paste_token': {
      const flow = begin();
      flow.page = { says: `${entry.name}: your token is ${TOKENS.coding}`, choices: {} };
      return { kind: 'paste_token', flowId: flow.id, authorizeUrl: outsidePage(c, flow) };
    }
    case 'secret':
    case 'site_account':
      return askForSecret(account, entry);
    case 'qr_link':
      return { kind: 'qr_link', via: 'edge' };
    case 'extension': {
      const browser = id === 'safari' ? 'safari' : 'chrome';
      return { kind: 'extension', browser, installUrl: `https://ruvo.example/${browser}`, steps: STEPS };
    }
    case 'node_pair':
    case 'shop_install':
      return { kind: entry.auth };
    case 'device_only':
      throw new Error('The app connects these by itself.');
  }
}

const STEPS = ['Install Ruvo AI for Mac.', 'Switch on Safari in its settings.', 'Enter the code here.'];

function startBot(c: Call, flow: Flow): ConnectStart {
  const { account } = flow;
  const page = outsidePage(c, flow);
  const meet = () => connected(flow, botOf(account, 'ruvo'));
  if (bringsOwnBot(account).is) {
    flow.page = { says: `BotFather: your token is ${TOKENS.bot}`, choices: {} };
    return { kind: 'telegram_bot', mode: 'own', flowId: flow.id, botFatherUrl: page };
  }
  flow.page = {
    says: 'Telegram: make a bot for Ruvo AI?',
    choices: {
      Create: meet,
      'Wait too long': () => ended(flow),
      'Bring a bot of your own': () => {
        bringsOwnBot(account).is = true;
        ended(flow);
      },
    },
  };
  return { kind: 'telegram_bot', mode: 'managed', flowId: flow.id, link: page, claimLink: page };
}

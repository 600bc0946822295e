// Puts the service together from its features. Each is a function that adds its routes; a new one needs a line in the
// list below.

import { Hono } from 'hono';
import { cors } from 'hono/cors';
import { account } from './account';
import { answerTimer } from './answer-timer';
import type { App } from './app';
import { approvals } from './approvals';
import { background } from './background';
import { remoteBrowser } from './browser/routes';
import { isNearby, only } from './callers';
import { chatDevices } from './chat-devices';
import { chatHistory } from './chat-history';
import { chatSettings } from './chat-settings';
import { chats } from './chats';
import { classInvites } from './class-invites';
import { organization } from './company/routes';
import { computerActions } from './computer-actions';
import { computers } from './computers';
import { accountLinks } from './connections/account-links';
import { browsers } from './connections/browsers';
import { connections } from './connections/connections';
import { outsidePages } from './connections/outside-pages';
import { vault } from './connections/vault';
import { control } from './control';
import { dataExport } from './data-export';
import { devices } from './devices';
import { faulty } from './faults';
import { feedback } from './feedback';
import { fileChanges } from './file-changes';
import { fileLinks } from './file-links';
import { files } from './files';
import { helperTeams } from './helper-teams';
import { instance, onlyAwake } from './instance';
import { capture, publicCapture } from './learning/capture';
import { classes } from './learning/classes';
import { studyExports } from './learning/exports';
import { study } from './learning/study';
import { memory, skills } from './memory/routes';
import { pairing } from './pairing';
import { paymentCards } from './payment-cards';
import { payments } from './payments';
import { notFound, Refusal } from './refusal';
import { runs } from './runs';
import { serverInfo } from './server-info';
import { settings } from './settings';
import { onlySignedIn, signIn, signOut } from './sign-in';
import { singleSignOn } from './single-sign-on';
import { starters } from './starters';
import { stores } from './stores/routes';
import { time } from './time/time';
import { uploads } from './uploads';
import { webBuild } from './web-build';
import { suggestions } from './workspaces/suggestions';
import { workspaces } from './workspaces/workspaces';
import type { World } from './world';

/**
 * Features are added in this order, and in Hono the first handler that answers a path wins. Put a
 * route with a fixed path before one whose parameter would match it too.
 */
const FEATURES: ((app: App, world: World) => void)[] = [
  signOut,
  // Before whoever answers for computers.
  browsers,
  account,
  settings,
  feedback,
  dataExport,
  devices,
  computers,
  computerActions,
  remoteBrowser,
  pairing,
  instance,
  organization,
  chats,
  chatHistory,
  chatSettings,
  chatDevices,
  background,
  workspaces,
  suggestions,
  starters,
  runs,
  approvals,
  answerTimer,
  helperTeams,
  fileChanges,
  uploads,
  fileLinks,
  files,
  paymentCards,
  payments,
  classInvites,
  connections,
  vault,
  accountLinks,
  memory,
  skills,
  time,
  stores,
  study,
  classes,
  capture,
  studyExports,
];

interface ServiceOptions {
  /** The folder of the app's browser build. */
  web?: string;
  /**
   * Handed on to `control` alone.
   */
  reset: () => Promise<void>;
  /** Hears of requests that break the contract, and of the service's own errors. */
  report: (text: string) => void;
}

/**
 * The order of the calls below decides what a request passes through: who may call, then
 * cross-origin headers, `control`, faults, the routes open to anybody, the sign-in check, the
 * features, and last the web build.
 */
export function service(world: World, { web, reset, report }: ServiceOptions): App {
  const app: App = new Hono();
  app.use(only(isNearby));
  app.use(
    cors({
      // Sends back the caller's own origin, because browsers don't accept a wildcard together with
      // credentials. Which origins get this far is settled by `only(isNearby)` above.
      origin: (origin) => origin,
      credentials: true,
      exposeHeaders: ['date', 'retry-after', 'content-disposition'],
    }),
  );
  // Added before `faulty`, so a route that answers here is out of reach of the faults it orders.
  control(app, world, reset);
  app.use(faulty(world));

  // These four and `signIn` come before `onlySignedIn`, so the routes they add need no token.
  serverInfo(app);
  signIn(app, world);
  singleSignOn(app, world);
  outsidePages(app, world);
  publicCapture(app, world);

  for (const base of ['/v1/*', '/u/*']) app.use(base, onlySignedIn(world));
  // Runs after the sign-in check, so the account is already set. Paths under `/v1` skip it.
  app.use('/u/*', onlyAwake(world));
  for (const feature of FEATURES) feature(app, world);
  // Ends unknown API paths here. Otherwise they would go on to the web build, which answers paths
  // it has no file for with the page.
  for (const base of ['/v1/*', '/u/*']) app.all(base, missing);
  if (web) webBuild(app, web);

  app.notFound(missing);
  app.onError((error, c) => {
    // A `Refusal` goes out as it was thrown. Anything else becomes a 500 with a general message,
    // and its stack goes only to `report`.
    const refusal = error instanceof Refusal ? error : new Refusal(500, 'internal', 'Something went wrong.');
    // Of the refusals only `invalid` is reported; a 401 or 409 is an ordinary answer and stays
    // quiet.
    if (refusal.code === 'invalid') report(`400 ${c.req.method} ${c.req.path}: ${error.message}`);
    if (refusal !== error) report(`500 ${c.req.method} ${c.req.path}: ${error.stack}`);
    return c.json(refusal.body, refusal.status, refusal.headers);
  });
  return app;
}

/**
 * Throws instead of answering, so that unknown paths get the same error body from `onError` as
 * other refusals. It may stand below `service` because it is first read when that function is
 * called.
 */
const missing = () => {
  throw notFound('address');
};

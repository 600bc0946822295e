// The realtime connection of the signed-in account. It tells the server what the phone is doing, and hands on the news
// that arrives.

import type { Instance } from '@ruvo/client/account/account-types';
import { every } from '@ruvo/client/clock';
import type { RealtimeHandle } from '@ruvo/client/socket/realtime';
import { isRecord, recordOf } from '@ruvo/protocol/values/json-record';
import { clock } from '#/platform/clock';
import { inForeground, onForegroundChange } from '#/platform/foreground';
import { pageWhole } from '#/platform/page-whole';
import { accountSignal } from '#/state/account/account-signal';
import { getState, type LiveState, setState } from '#/state/account/account-store';
import { phoneTools } from '#/state/account/phone-approvals';
import { settlesNeedsYou, signalNeedsYouSettled } from '#/state/chats/needs-you-settled';
import { forgetAsks, reseedAsks } from '#/state/chats/open-asks';
import { onViewingChange, presenceBody } from '#/state/chats/viewing-session';
import { isOnline, subscribeOnline } from '#/state/connection/online';
import { ostrel } from '#/state/connection/ostrel';
import { enrolled, lateFeatures, runAll, tellAccountEvent } from '#/state/registries';
import { applyAccountEvent } from './account-events';
import { refreshAll, refreshChanging, refreshComputers, refreshWaiting } from './account-loads';

const PRESENCE_MS = 60_000;

let connection: RealtimeHandle | null = null;
/** Whether this connection has brought any news. */
let hears = false;
let stopFollowing: (() => void)[] = [];

/** Connects until `stopRealtime` is called or the account ends. */
export function startRealtime() {
  if (connection) return;
  hears = false;
  setState({ live: 'connecting' });
  // Whoever hears of events must be here first.
  const ready = () => pageWhole().then(lateFeatures.get());
  connection = ostrel.connect({ onState, onFrame, onReconnect: resync, ready });
  accountSignal().addEventListener('abort', stopRealtime, { once: true });
  stopFollowing = [
    onForegroundChange(onForeground),
    // After a long time without signal, the next try may be half a minute away.
    subscribeOnline(() => isOnline() && connection?.retryNow()),
    onViewingChange(sendPresence),
    every(clock, PRESENCE_MS, () => inForeground() && sendPresence()),
  ];
  forgetAsks();
  void reseedAsks();
}

export function stopRealtime() {
  connection?.close();
  connection = null;
  for (const stop of stopFollowing) stop();
  stopFollowing = [];
  setState({ live: 'off' });
}

/** Sends a message of this phone's tools. It is lost while the socket isn't open. */
export const sendHands = (body: unknown) => void connection?.send({ ch: 'hands', kind: 'rpc', body });

const sendPresence = () =>
  void connection?.send({ ch: 'presence', kind: 'foreground', body: presenceBody(inForeground()) });

function onState(live: LiveState) {
  setState({ live });
  if (live !== 'open') return;
  sendPresence();
  const tools = phoneTools.get();
  if (tools && ostrel.deviceId) sendHands(tools.registration(ostrel.deviceId));
}

export function onFrame(frame: unknown) {
  const { ch, kind, body } = recordOf(frame);
  if (ch === 'presence' && kind === 'instance' && isRecord(body)) {
    setState({ instance: body as unknown as Instance });
  } else if (ch === 'hands') {
    phoneTools.get()?.handle(body);
  } else if (ch === 'events' && typeof kind === 'string') {
    // No event told of what was asked since the first loads.
    if (kind === 'subscribed' && !hears) void refreshWaiting();
    hears = true;
    if (settlesNeedsYou(kind, body)) signalNeedsYouSettled();
    applyAccountEvent(kind, body);
    tellAccountEvent(kind, body);
  }
}

function onForeground(foreground: boolean) {
  sendPresence();
  if (!foreground) return;
  void refreshAll();
  void reseedAsks();
  // `refreshAll` has run the first loads already.
  void runAll([...enrolled.resyncs].filter((reload) => !enrolled.firstLoads.has(reload)));
}

/** Reloads whatever may have changed while events were missed. Open chats learn of it from the counter. */
function resync() {
  const { user, fromCache, computers } = getState();
  // An app that started without signal has loaded nothing yet.
  const isLoaded = user !== null && !fromCache;
  void runAll([
    isLoaded ? refreshChanging : refreshAll,
    ...(computers ? [refreshComputers] : []),
    reseedAsks,
    ...enrolled.resyncs,
  ]);
  setState((state) => ({ resync: state.resync + 1 }));
}

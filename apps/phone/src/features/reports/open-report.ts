// The report that somebody is writing. There is one at a time. What was written stays until it has arrived or its writer signs
// out, however often the sheet is closed, and should the app end.

import { isNetworkError } from '@ruvo/client/calls/errors';
import { withTimeLimit } from '@ruvo/client/calls/time-limit';
import { newId } from '@ruvo/client/transcript/new-id';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { toast } from '#/design/overlays/toast';
import { clock } from '#/platform/clock';
import { screenPicture } from '#/platform/screen-picture';
import { accountSignal } from '#/state/account/account-signal';
import { getState as account } from '#/state/account/account-store';
import { writtenMessage } from '#/state/connection/friendly';
import { isOnline, markOffline } from '#/state/connection/online';
import { ostrel } from '#/state/connection/ostrel';
import { draftText, writeDraft } from '#/state/outbox/drafts';
import { isSecretInSight } from '#/state/secret-in-sight';
import { deviceFacts } from './device-facts';
import { buildContentReport, buildReport, type ProblemReport, type Screenshot, toPayload } from './report';
import { screenshotAllowed } from './scrub-route';

interface Subject {
  /** The route on which the person was. */
  screen: string;
  /** Null for a problem with the app. */
  answerId: string | null;
  screenshot: Screenshot | null;
}

interface OpenReport extends Subject {
  open: boolean;
  note: string;
  phase: 'write' | 'sending' | 'sent' | 'failed';
  error: string;
  /** Those that were sent before this one, and haven't arrived. */
  earlier: Earlier[];
}

interface Earlier {
  id: string;
  note: string;
  hasFailed: boolean;
}

const UNWRITTEN = { note: '', phase: 'write', error: '' } as const;
const CLOSED: OpenReport = {
  ...UNWRITTEN,
  open: false,
  screen: '/',
  answerId: null,
  screenshot: null,
  earlier: [],
};

const store = createStore(() => CLOSED);
export const reportInHand = store.getState;
export const useOpenReport = () => useStore(store);

const DRAFT = 'report';

const unsent = ({ earlier, note, phase }: OpenReport) =>
  [...earlier.map((report) => report.note), phase === 'sent' ? '' : note].filter(Boolean).join('\n\n');

store.subscribe((report, before) => {
  // Once the account has ended, the next one must not get it.
  if (accountSignal().aborted) return;
  if (unsent(report) !== unsent(before)) writeDraft(DRAFT, unsent(report));
});

/** What couldn't be sent is in the field again as soon as that is free. */
function withFailed(report: OpenReport): OpenReport {
  const failed = report.earlier.find(({ hasFailed }) => hasFailed);
  if (!failed || report.note || report.phase !== 'write') return report;
  return { ...report, note: failed.note, earlier: report.earlier.filter((other) => other !== failed) };
}

const PICTURE_WIDTH = 720;
const PICTURE_LIMIT_MS = 3000;

/** The opening that waits for its picture. */
let opening: object | null = null;
/** The report whose answer the sheet waits for. */
let awaited = '';
/** The last that was sent, arrived or not. */
let tried: { id: string; content: OpenReport } | null = null;

const mayOpen = () => !opening && !store.getState().open;

function show(subject: Subject) {
  const report = { ...store.getState(), ...subject, open: true };
  const { phase, note, earlier } = report;
  if (phase === 'sending' || phase === 'sent') {
    // What has gone out is another report.
    Object.assign(report, UNWRITTEN);
    if (phase === 'sending') report.earlier = [...earlier, { id: awaited, note, hasFailed: false }];
    awaited = '';
  } else if (earlier.length === 0) {
    report.note ||= draftText(DRAFT);
  }
  store.setState(withFailed(report));
}

/** About the app. The sheet comes after the picture, and so is never in it. */
export async function openReport(screen: string): Promise<void> {
  if (!mayOpen()) return;
  const mine = {};
  opening = mine;
  const screenshot = await takePicture(screen);
  // Somebody may have signed out meanwhile.
  if (opening !== mine) return;
  opening = null;
  show({ screen, answerId: null, screenshot });
}

async function takePicture(screen: string): Promise<Screenshot | null> {
  if (!screenshotAllowed(screen) || isSecretInSight()) return null;
  const take = () => screenPicture(PICTURE_WIDTH);
  const base64 = await withTimeLimit(clock, PICTURE_LIMIT_MS, take).catch(() => '');
  return base64 && !isSecretInSight() ? { mime: 'image/jpeg', base64 } : null;
}

/** About an answer of the assistant: which one, not what it said. */
export function openAnswerReport(answerId: string, screen: string) {
  if (mayOpen()) show({ screen, answerId, screenshot: null });
}

export const closeReport = () => store.setState({ open: false });

/** Once the sheet is out of sight. */
export function clearReport() {
  const { open, phase } = store.getState();
  if (!open) store.setState({ answerId: null, screenshot: null, ...(phase === 'sent' && UNWRITTEN) });
}

export const writeNote = (note: string) => store.setState({ note });
export const dropScreenshot = () => store.setState({ screenshot: null });

/** For a sign-out. */
export function forgetReport() {
  opening = null;
  awaited = '';
  tried = null;
  store.setState(CLOSED, true);
}

/** What would go out now. */
export function currentReport(): ProblemReport {
  const content = store.getState();
  const { screen, answerId, note, screenshot } = content;
  const { signedIn, instance } = account();
  const env = {
    ...deviceFacts(),
    online: isOnline(),
    screen,
    signedIn,
    instanceStatus: instance?.status ?? null,
  };
  const id = tried && isSame(tried.content, content) ? tried.id : newId('rep');
  return answerId === null
    ? buildReport(id, note, screenshot ?? undefined, env)
    : buildContentReport(id, answerId, note, env);
}

/** The server takes a report once: only the very same may come again under its id. */
const isSame = (a: OpenReport, b: OpenReport) =>
  a.note === b.note && a.screen === b.screen && a.answerId === b.answerId && a.screenshot === b.screenshot;

export async function sendReport(): Promise<void> {
  if (store.getState().phase === 'sending') return;
  const signal = accountSignal();
  const report = currentReport();
  const content = store.getState();
  tried = { id: report.id, content };
  awaited = report.id;
  store.setState({ phase: 'sending', error: '' });
  let failure: string | null = null;
  try {
    await ostrel.sendFeedback(report.id, toPayload(report));
  } catch (error) {
    failure = explain(error);
  }
  if (!signal.aborted) conclude(report.id, content.note, failure);
}

function explain(error: unknown): string {
  if (!isNetworkError(error)) return writtenMessage(error) ?? "This couldn't be sent.";
  markOffline();
  return "No signal, so this couldn't be sent.";
}

function conclude(id: string, note: string, failure: string | null) {
  const { open, earlier } = store.getState();
  const isAwaited = awaited === id;
  if (!open || !isAwaited) {
    if (failure === null) toast('Thanks. We got the report.');
    else toast("Couldn't send the report.", 'alert-circle');
  }
  if (isAwaited) {
    if (failure !== null) store.setState({ phase: 'failed', error: failure });
    else store.setState(open ? { phase: 'sent' } : UNWRITTEN);
  } else {
    const others = earlier.filter((report) => report.id !== id);
    if (failure !== null && note) others.push({ id, note, hasFailed: true });
    store.setState((report) => withFailed({ ...report, earlier: others }));
  }
}

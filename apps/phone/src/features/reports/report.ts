// What a person tells the makers of the app when something went wrong. Nothing here sends anything.

import { safeClip } from '@ruvo/protocol/safety/redact-secrets';
import { cutText } from '@ruvo/protocol/values/cut-text';
import { inOnePiece } from '#/i18n/in-one-piece';
import { tr, trf } from '#/i18n/lookup';
import { buildConfig } from '#/platform/build-config';
import type { DeviceFacts } from './device-facts';
import { scrubRoute } from './scrub-route';
import { hideToldPasswords } from './told-passwords';

export const NOTE_MAX = 2000;
export const SCREENSHOT_MAX_B64 = 2_000_000;
export const SUPPORT_EMAIL = buildConfig.supportEmail ?? '';

const ANSWER_ID_MAX = 128;
const DEVICE_MAX = 80;
const OS_VERSION_MAX = 40;
/** Mail programs cut longer links. */
const MAIL_MAX = 1500;

export interface ReportEnv extends DeviceFacts {
  online: boolean;
  /** The route that the person was on, without ids. */
  screen: string;
  signedIn: boolean;
  instanceStatus: string | null;
}

export interface Screenshot {
  mime: 'image/jpeg';
  base64: string;
}

export interface ProblemReport {
  /** Stays the same when the report is sent again. */
  id: string;
  /** "content" is about one answer of the assistant. */
  kind: 'problem' | 'content';
  messageId?: string;
  note: string;
  env: ReportEnv;
  at: string;
  screenshot?: Screenshot;
}

export function buildReport(
  id: string,
  note: string,
  screenshot: Screenshot | undefined,
  env: ReportEnv,
  at = new Date(),
): ProblemReport {
  const attached = screenshot && screenshot.base64.length <= SCREENSHOT_MAX_B64 && { screenshot };
  return { id, kind: 'problem', ...facts(note, env, at), ...attached };
}

/** Names the answer, and says nothing of what stands in it. */
export const buildContentReport = (
  id: string,
  answerId: string,
  note: string | undefined,
  env: ReportEnv,
  at = new Date(),
): ProblemReport => ({
  id,
  kind: 'content',
  messageId: cutText(answerId, ANSWER_ID_MAX),
  ...facts(note ?? '', env, at),
});

const facts = (note: string, env: ReportEnv, at: Date) => ({
  note: safeClip(hideToldPasswords(note), NOTE_MAX),
  env: {
    ...env,
    screen: scrubRoute(env.screen),
    device: safeClip(env.device, DEVICE_MAX),
    osVersion: safeClip(env.osVersion, OS_VERSION_MAX),
  },
  at: at.toISOString(),
});

/** What the server gets beside the id. */
export const toPayload = ({ id: _sentApart, ...fields }: ProblemReport) => fields;

const PLATFORMS = new Map([
  ['android', 'Android'],
  ['ios', 'iOS'],
]);
const platformOf = ({ platform, osVersion }: ReportEnv) => `${PLATFORMS.get(platform) ?? 'Web'} ${osVersion}`;
const versionOf = ({ appVersion, build }: ReportEnv) => `Ruvo AI ${appVersion}${build ? ` (${build})` : ''}`;

/** For whoever sends the report by hand. It is read by its makers, so it stays in English. */
export function reportText({ id, messageId, note, env, at }: ProblemReport): string {
  return [
    note || '(no description)',
    '',
    '— Details —',
    ...(messageId ? [`Answer: ${messageId}`] : []),
    `App: ${versionOf(env)}`,
    `Device: ${env.device} · ${platformOf(env)}`,
    ...(env.locale ? [`Language: ${env.locale}`] : []),
    `Online: ${env.online ? 'yes' : 'no'}`,
    `Screen: ${env.screen}`,
    ...(env.instanceStatus ? [`Ruvo: ${env.instanceStatus}`] : []),
    `Sent: ${at}`,
    `Report: ${id}`,
  ].join('\n');
}

export function mailtoUrl(report: ProblemReport, address = SUPPORT_EMAIL): string {
  const text = reportText(report);
  const body = text.length > MAIL_MAX ? `${cutText(text, MAIL_MAX - 1)}…` : text;
  const subject = `Problem report: Ruvo AI ${report.env.appVersion}`;
  return `mailto:${address}?subject=${encodeURIComponent(subject)}&body=${encodeURIComponent(body)}`;
}

const WITH_SCREENSHOT =
  'Sent with: {summary}, and the screenshot above. A screenshot can show anything on your screen, including chats, names and files, so remove it if it does. We do not send your password, chats or files themselves.';
const WITHOUT_SCREENSHOT =
  'Sent with: {summary}. No screenshot. We do not send your password, chats or files.';

/** Tells the person what goes out with their words. */
export function reportDisclosure(env: ReportEnv, online: boolean, withScreenshot: boolean): string {
  const summary = [
    inOnePiece(versionOf(env)),
    inOnePiece(env.device),
    inOnePiece(platformOf(env)),
    tr(online ? 'online' : 'offline'),
    trf('screen {screen}', { screen: inOnePiece(env.screen) }),
  ].join(' · ');
  return trf(withScreenshot ? WITH_SCREENSHOT : WITHOUT_SCREENSHOT, { summary });
}

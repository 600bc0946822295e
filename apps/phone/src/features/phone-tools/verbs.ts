// What the assistant may ask of this phone. The server knows the same list.

import { fmtDatedTime } from '@ruvo/client/time/time-formats';
import { shownCommand } from '@ruvo/protocol/approvals/shown-command';
import { printed } from '@ruvo/protocol/values/json-record';
import { tr, trf } from '#/i18n/lookup';
import { clock } from '#/platform/clock';
import { optionalDate } from './arguments';

type Tier = 'read' | 'local-act' | 'outward' | 'money' | 'forbidden';

interface PhoneVerb {
  tool: string;
  /** How far it reaches. */
  tier: Tier;
  platforms: readonly string[];
  /** What it does, for whoever is asked to allow it. */
  summary: string;
  /** The same for one call. */
  preview?: (args: Record<string, unknown>) => string;
}

const ALL = ['android', 'ios'];
const ANDROID = ['android'];

/** Nothing that the assistant wrote may hide from whoever decides about it. */
const shown = (value: unknown) => shownCommand(printed(value));

/** As the phone will understand it. */
function shownTime(value: unknown): string {
  try {
    const date = optionalDate(value);
    if (date) return fmtDatedTime(date, clock.now());
  } catch {
    // What is no date stays as it came.
  }
  return shown(value ?? '?');
}

export const VERBS: readonly PhoneVerb[] = [
  {
    tool: 'phone.calendar.query',
    tier: 'read',
    platforms: ALL,
    summary: 'List calendar events in a time range',
  },
  {
    tool: 'phone.calendar.create',
    tier: 'outward',
    platforms: ALL,
    summary: 'Create a calendar event',
    preview: ({ title, start }) =>
      trf('Add "{title}" on {start}', { title: shown(title ?? tr('Event')), start: shownTime(start) }),
  },
  {
    tool: 'phone.contacts.search',
    tier: 'read',
    platforms: ALL,
    summary: 'Search contacts by name, phone or email',
  },
  {
    tool: 'phone.location.current',
    tier: 'read',
    platforms: ALL,
    summary: 'Current location (coarse unless precise is granted)',
  },
  { tool: 'phone.clipboard.get', tier: 'read', platforms: ALL, summary: 'Read the clipboard text' },
  { tool: 'phone.clipboard.set', tier: 'local-act', platforms: ALL, summary: 'Put text on the clipboard' },
  { tool: 'phone.url.open', tier: 'local-act', platforms: ALL, summary: 'Open a URL or deep link' },
  {
    tool: 'phone.apps.open',
    tier: 'local-act',
    platforms: ALL,
    summary: 'Open an app by package name / URL scheme',
  },
  {
    tool: 'phone.notifications.list',
    tier: 'read',
    platforms: ANDROID,
    summary: 'Active notifications (Android notification listener)',
  },
  {
    tool: 'phone.media.now_playing',
    tier: 'read',
    platforms: ANDROID,
    summary: 'What is playing (Android MediaSession)',
  },
  {
    tool: 'phone.media.control',
    tier: 'local-act',
    platforms: ANDROID,
    summary: 'play / pause / next / previous / stop',
  },
  {
    tool: 'phone.device.info',
    tier: 'read',
    platforms: ALL,
    summary: 'Platform, battery-free device summary',
  },
  {
    tool: 'phone.settings.security',
    tier: 'forbidden',
    platforms: ALL,
    summary: 'Passwords, 2FA, recovery, factory reset',
  },
];

export const VERB_BY_TOOL = new Map(VERBS.map((verb) => [verb.tool, verb]));

/** The tools that a phone offers. */
export const capsFor = (platform: string) =>
  VERBS.filter(({ tier, platforms }) => tier !== 'forbidden' && platforms.includes(platform)).map(
    ({ tool }) => tool,
  );

/** Offers them to the server. */
export const registerMessage = (deviceId: string, os: string, version: string) => ({
  jsonrpc: '2.0',
  method: 'node.register',
  params: { node_id: deviceId, os, caps: capsFor(os), workspaces: [], version, kind: 'phone' },
});

type Consent = 'none' | 'hold' | 'hold+biometric' | 'refuse';

const CONSENTS = new Map<string, Consent>([
  ['read', 'none'],
  ['local-act', 'none'],
  ['outward', 'hold'],
  ['money', 'hold+biometric'],
]);

/** What the owner has to do before a verb of this tier runs. */
export const approvalFor = (tier: string): Consent => CONSENTS.get(tier) ?? 'refuse';

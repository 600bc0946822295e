// What a scanned code is: a network, a contact, a link …

import { captureTokenFrom } from '@ruvo/protocol/learning/capture-token';
import { clipText } from '@ruvo/protocol/values/clip-text';
import { cleanPayload } from './payload';
import { semiFields } from './semi-fields';

type CodeKind = 'class' | 'wifi' | 'contact' | 'event' | 'url' | 'email' | 'phone' | 'text';

export interface ScannedCode {
  kind: CodeKind;
  title: string;
  /** One line about its content. */
  detail: string;
  /** All of it; empty for a network, whose password nobody else may see. */
  raw: string;
  fields: Readonly<Record<string, string>>;
  /** Of a class code. */
  token?: string;
  /** What the phone can do with it by itself. */
  openUrl?: string;
  /** A link that doesn't use https. */
  insecure?: boolean;
}

const TO_LAPTOP = 'Send photos from this phone to your laptop';
const NO_NAME = 'Contact card';
const NO_TITLE = 'Calendar event';

/** Details in our own words; all others are those of whoever made the code. */
export const OWN_DETAILS: ReadonlySet<string> = new Set([TO_LAPTOP, NO_NAME, NO_TITLE]);

type Finding = Omit<ScannedCode, 'raw' | 'fields'> & Partial<Pick<ScannedCode, 'raw' | 'fields'>>;

/** `origins`: the servers that the app talks to. Their links may be class codes, too. */
export function classifyCode(text: string, origins: readonly string[] = []): ScannedCode {
  const raw = cleanPayload(text);
  const finding = classCode(raw, origins) ?? network(raw) ?? contact(raw) ?? event(raw) ?? address(raw);
  return { raw, fields: {}, ...(finding ?? plainText(raw)) };
}

function classCode(raw: string, origins: readonly string[]): Finding | null {
  const token = captureTokenFrom(raw, origins);
  return token === null ? null : { kind: 'class', title: 'Ruvo AI class code', detail: TO_LAPTOP, token };
}

function network(raw: string): Finding | null {
  if (!/^WIFI:/i.test(raw)) return null;
  const fields = new Map(semiFields(raw.slice('WIFI:'.length)));
  const ssid = fields.get('S');
  if (!ssid) return null;
  const type = fields.get('T');
  const security = !type || type.toUpperCase() === 'NOPASS' ? 'open' : type;
  const hidden = fields.get('H') === 'true' ? 'yes' : 'no';
  return { kind: 'wifi', title: 'Wi-Fi network', detail: ssid, raw: '', fields: { ssid, security, hidden } };
}

function contact(raw: string): Finding | null {
  const card = vCard(raw) ?? meCard(raw);
  if (!card) return null;
  const detail = card.name || card.email || card.phone || NO_NAME;
  return { kind: 'contact', title: 'Contact', detail, fields: given(card) };
}

function vCard(raw: string) {
  if (!/^BEGIN:VCARD/i.test(raw)) return null;
  return {
    name: property(raw, 'FN') || reversed(property(raw, 'N'), ';'),
    phone: property(raw, 'TEL'),
    email: property(raw, 'EMAIL'),
    org: property(raw, 'ORG').replaceAll(';', ' '),
  };
}

function meCard(raw: string) {
  if (!/^MECARD:/i.test(raw)) return null;
  const fields = new Map(semiFields(raw.slice('MECARD:'.length)));
  const field = (key: string) => fields.get(key) ?? '';
  return { name: reversed(field('N'), ','), phone: field('TEL'), email: field('EMAIL'), org: field('ORG') };
}

/** Both kinds of cards begin with the family name. */
const reversed = (name: string, separator: string) =>
  name.split(separator).filter(Boolean).reverse().join(' ');

function event(raw: string): Finding | null {
  if (!/^BEGIN:V(?:EVENT|CALENDAR)/i.test(raw)) return null;
  // Before it, a calendar may describe a time zone, with dates of its own.
  const own = raw.slice(Math.max(0, raw.search(/^BEGIN:VEVENT/im)));
  const title = property(own, 'SUMMARY');
  const start = prettyIcalDate(property(own, 'DTSTART'));
  const end = prettyIcalDate(property(own, 'DTEND'));
  const detail = [title, start].filter(Boolean).join(' · ') || NO_TITLE;
  const fields = given({ title, start, end, where: property(own, 'LOCATION') });
  return { kind: 'event', title: 'Event', detail, fields };
}

/** As it is written there; what is given in UTC reads in the phone's own time. */
export function prettyIcalDate(text: string): string {
  const [, year, month, day, hour, minute, isUtc] =
    /^(\d{4})(\d\d)(\d\d)(?:T(\d\d)(\d\d)(?:\d\d)?(Z)?)?/.exec(text) ?? [];
  if (!year) return text.trim();
  const written = `${year}-${month}-${day}${hour ? ` ${hour}:${minute}` : ''}`;
  const time = isUtc ? Date.parse(`${written.replace(' ', 'T')}Z`) : Number.NaN;
  if (Number.isNaN(time)) return written;
  const offset = new Date(time).getTimezoneOffset() * 60_000;
  return new Date(time - offset).toISOString().slice(0, 16).replace('T', ' ');
}

/** The first line with that name, whatever parameters it has. */
const property = (card: string, name: string): string =>
  new RegExp(`^${name}(?:;[^:\\r\\n]*)?:(.*)$`, 'im').exec(card)?.[1]?.trim() ?? '';

const given = (fields: Record<string, string>) =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== ''));

function address(raw: string): Finding | null {
  const host = /^https?:\/\/\S+$/i.test(raw) ? hostOf(raw) : '';
  if (host) {
    const insecure = !/^https:/i.test(raw);
    return { kind: 'url', title: 'Website', detail: host, fields: { host }, openUrl: raw, insecure };
  }
  const email = /^mailto:([^?\s]+)/i.exec(raw)?.[1];
  if (email) {
    return {
      kind: 'email',
      title: 'Email address',
      detail: email,
      fields: { email },
      openUrl: `mailto:${email}`,
    };
  }
  const phone = /^tel:(\+?[\d\s().-]{3,})$/i.exec(raw)?.[1]?.trim();
  if (!phone) return null;
  const openUrl = `tel:${phone.replace(/[^\d+]/g, '')}`;
  return { kind: 'phone', title: 'Phone number', detail: phone, fields: { phone }, openUrl };
}

/** The machine that a browser would go to, whatever else the link wants to look like. */
function hostOf(link: string): string {
  const authority = link.slice(link.indexOf('//') + 2).split(/[/\\?#]/, 1)[0] ?? '';
  const host = authority.slice(authority.lastIndexOf('@') + 1);
  return (/^\[[^\]]*\]|^[^:]*/.exec(host)?.[0] ?? '').toLowerCase();
}

const plainText = (raw: string): Finding => ({ kind: 'text', title: 'Text', detail: clipText(raw, 80, 80) });

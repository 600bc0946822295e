// Links that lead to the organization's screens.

import { cutText } from '@ruvo/protocol/values/cut-text';

const SCREENS = ['/work', '/work/ask', '/work/approvals', '/work/teammates', '/work/spaces', '/work/join'];
const RECORD = /^\/work\/(?:approvals|teammates)\/[\w-]{1,80}$/;
const TOKEN = /^[\w-]{4,200}$/;
const QUESTION_MAX = 500;

/** The app's own schemes, web links, and bare paths: each gives a path and a query. */
const FORMS = [
  /^(?:morvane|ostrel):\/\/\/?([^?#]*)(?:\?([^#]*))?/i,
  /^https?:\/\/[^/?#]+\/app\/(work(?:\/[^?#]*)?)(?:\?([^#]*))?/i,
  /^\/(work(?:\/[^?#]*)?)(?:\?([^#]*))?$/,
];

/** The screen that a link opens, or null when it leads to none of them. */
export function workPathFor(link: string): string | null {
  const [, place, query = ''] = FORMS.map((form) => form.exec(link)).find(Boolean) ?? [];
  if (place === undefined) return null;
  const path = `/${place}`.replace(/\/+$/, '');
  if (!SCREENS.includes(path) && !RECORD.test(path)) return null;
  const params = new URLSearchParams(query);
  const token = params.get('token') ?? '';
  if (path === '/work/join' && TOKEN.test(token)) return `${path}?token=${encodeURIComponent(token)}`;
  const question = cutText(params.get('q') ?? '', QUESTION_MAX);
  if (path === '/work/ask' && question) return `${path}?q=${encodeURIComponent(question)}`;
  return path;
}

/** The invite's token in what somebody has pasted: the token itself, or a link that carries it. */
export function inviteTokenFrom(pasted: string): string | null {
  const text = pasted.trim();
  if (/^[\w-]{8,200}$/.test(text)) return text;
  return /[?&]token=([\w-]{4,200})/.exec(text)?.[1] ?? null;
}

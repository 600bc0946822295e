/*
 * Checks how the data of a notification is read: which chat a link names, which channel and route
 * a kind gets, and what counts as a tag, a badge or a clearing message. Tables set each input
 * beside its result, and malformed input must give null or a fallback instead of an error.
 */
import { expect, test } from 'vitest';
import {
  badgeOf,
  clearMessage,
  noticeTag,
  routeForPush,
  sessionIdFromUrl,
  sessionNotice,
} from './notice-data';
import { channelFor } from './notice-kinds';

/**
 * One character more than a chat id may have.
 */
const LONG = 'x'.repeat(129);

// A valid s wins over the path, and a malformed one falls back to it. Escapes in the path aren't
// decoded, so a%62c fails on its percent sign.
test.each([
  ['/session/abc?x=1', 'abc'],
  ['https://ruvo.ai/session/abc/more#top', 'abc'],
  ['/session/abc?s=def', 'def'],
  [`/session/abc?s=${LONG}`, 'abc'],
  ['/session/a%62c', null],
  ['/app?s=a.b', null],
  ['http://', null],
  ['', null],
  [7, null],
])('the link %s names the chat %s', (url, chat) => {
  expect(sessionIdFromUrl(url)).toBe(chat);
});

// computer_offline is both a chat kind and a device kind: the chat wins if one is named, otherwise
// /computers opens. device_paired is no chat kind, so its sessionId changes nothing.
test.each([
  [{ kind: 'session_done', sessionId: 'a' }, 'default', '/session/a'],
  [{ kind: 'session_input', sessionId: 'a', url: '/app?s=b' }, 'approvals', '/session/b'],
  [{ kind: 'helper_input', sessionId: LONG }, 'approvals', null],
  [{ kind: 'computer_offline', sessionId: 'a' }, 'default', '/session/a'],
  [{ kind: 'computer_offline' }, 'default', '/computers'],
  [{ kind: 'device_paired', sessionId: 'a' }, 'approvals', '/computers'],
  [{ kind: 'automation_needs_input', sessionId: 'a' }, 'approvals', null],
  [{ kind: 'todo_due' }, 'reminders', null],
  [{ kind: 'constructor' }, 'default', null],
])('%o goes through the channel %s and leads to %s', (data, channel, route) => {
  expect(channelFor(data.kind)).toBe(channel);
  expect(routeForPush(data)).toBe(route);
});

test('a message takes notifications away only when it says which', () => {
  expect(clearMessage({ type: 'clear', tag: 'session:a', badge: '2' })).toEqual({
    tag: 'session:a',
    badge: 2,
  });
  expect(clearMessage({ kind: 'clear' })).toBeNull();
  // Its kind and sessionId alone would make it a chat's notice, but the clear type takes
  // precedence.
  expect(sessionNotice({ type: 'clear', tag: 'a', kind: 'session_done', sessionId: 'a' })).toBeNull();
});

test('a tag that is too long gives way to that of the chat', () => {
  const data = { kind: 'session_done', sessionId: 'a', tag: 'x'.repeat(200) };
  expect(noticeTag(data)).toBe(data.tag);
  expect(noticeTag({ ...data, tag: `${data.tag}x` })).toBe('session:a');
  expect(noticeTag({ kind: 'todo_due', tag: `${data.tag}x` })).toBeNull();
});

// As text a badge may have one to six digits; as a number it must be whole and not negative.
test.each([
  ['007', 7],
  [0, 0],
  ['1234567', null],
  ['-1', null],
  [-1, null],
  [3.5, null],
  [null, null],
])('the badge %j is the number %s', (badge, number) => {
  expect(badgeOf({ badge })).toBe(number);
});

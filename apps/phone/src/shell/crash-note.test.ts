/*
 * Checks the note's exact text: what is removed from addresses, how a repeated message is dropped,
 * and what gives way when the limit is tight.
 */
import { expect, test } from 'vitest';
import { crashNote } from './crash-note';

/**
 * Overwrites the engine's own stack, which would differ from run to run; left out, it becomes
 * undefined.
 */
const crash = (message: string, stack?: string) => Object.assign(new Error(message), { stack });

test('a note holds the message once, and no queries', () => {
  const stack = `Error: No answer from https://a.example/x?key=1 in time
    at load (http://b.example/entry.js?platform=web:12:34)`;
  const error = crash('No answer from https://a.example/x?key=1 in time', stack);
  expect(crashNote('session/[id]', error, '\n  at Chat (entry.js#a:5)\n\n')).toBe(
    `Screen crashed (session/[id]): No answer from https://a.example/x in time

Stack:
at load (http://b.example/entry.js:12:34)

Component stack:
at Chat (entry.js:5)`,
  );
});

test('without a stack only the first line is left', () => {
  expect(crashNote('app', crash('Oops'), '')).toBe('Screen crashed (app): Oops');
});

test('a long note loses whole lines, and a long line its end', () => {
  const error = crash('Oops', 'Error: Oops\nat one\nat two\nat three');
  // Up to "at two" the note has 48 characters; "at three" would make it 57, over the limit of 50.
  expect(crashNote('app', error, '', 50)).toBe('Screen crashed (app): Oops\n\nStack:\nat one\nat two');
  expect(crashNote('app', error, '', 20)).toBe('Screen crashed (app)');
});

test('a message of any size is read in a moment', () => {
  // A million characters, nearly all of them part of something like an address.
  const message = 'a://'.repeat(250_000);
  expect(crashNote('app', crash(message), '')).toBe(`Screen crashed (app): ${message.slice(0, 400)}`);
});

import { expect, it } from 'vitest';
import { isInternalSessionTitle } from './session-titles';

it.each([
  [' SubAgent : search', true],
  ['subagents: search', false],
  ['The subagent: search', false],
  [null, false],
])('%j is internal: %s', (title, internal) => {
  expect(isInternalSessionTitle(title)).toBe(internal);
});

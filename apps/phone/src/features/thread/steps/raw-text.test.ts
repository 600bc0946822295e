/*
 * Checks the exact text that rawText builds from a step's arguments, result and error.
 */
import { parseJson } from '@ruvo/protocol/values/json-record';
import { expect, test } from 'vitest';
import { rawText } from './raw-text';
import { returned, toolStep } from './testing/tool-step';

// At 301 characters the text is one over the limit: the result keeps 300 and a mark, the input all
// 301.
test('long texts are cut in results, and never in arguments', () => {
  const long = 'x'.repeat(301);
  const step = toolStep('notes', { long }, { ...returned({ deep: [{ long }] }), error: 'Too long' });
  expect(rawText(step)).toBe(
    `// input
{
  "long": "${long}"
}

// result
{
  "deep": [
    {
      "long": "${long.slice(1)}…"
    }
  ]
}

// error
Too long`,
  );
});

test('nothing known is no text, and neither a secret nor endless nesting gets through', () => {
  expect(rawText(toolStep('notes', {}))).toBe('');
  const typed = toolStep('browser_type', { selector: '#password', text: 'hunter2' });
  expect(rawText(typed)).not.toContain('hunter2');
  // JSON.stringify can't write 50,000 levels, so a lone mark stands for the result.
  const nested = parseJson('[['.repeat(50_000) + ']]'.repeat(50_000)) as unknown[];
  expect(rawText(toolStep('notes', null, { result: { json: nested } }))).toBe('// result\n…');
});

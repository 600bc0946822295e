/*
 * Checks that cutting long instructions loses no text, splits no code block and keeps link
 * targets.
 */
import { expect, test } from 'vitest';
import { partsOf } from './long-text';

test('long instructions are cut between their blocks, and keep their links', () => {
  // 400 times 12 characters is longer than one part, with blank lines that invite a cut.
  const code = `\`\`\`\n${'let a = 1;\n\n'.repeat(400)}\`\`\`\n\n`;
  const text = `# One\n\n${'Look at [that][1].\n\n'.repeat(300)}${code}## Two\n\n${'- an item\n'.repeat(300)}`;
  expect(partsOf(text).join('')).toBe(text);
  expect(partsOf(text).filter((part) => part.includes('```'))).toHaveLength(1);
  const target = '[1]: https://ruvo.ai';
  for (const part of partsOf(`${text}\n${target}`)) expect(part).toContain(target);
});

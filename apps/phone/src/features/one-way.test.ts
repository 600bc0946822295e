/*
 * Reads the source files below this folder as text, notes which feature imports which, and fails
 * if some of them form a circle.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { expect, test } from 'vitest';

const here = new URL('.', import.meta.url);
const files = readdirSync(here, { recursive: true, encoding: 'utf8' }).filter(
  (file) => /\.tsx?$/.test(file) && !/\.test\.|\/testing\//.test(file),
);

// The linter finds files that import each other in a circle; here it is whole features.
test('imports between features run one way', () => {
  const uses = new Map<string, Set<string>>();
  for (const file of files) {
    const [own = ''] = file.split('/');
    const text = readFileSync(new URL(file, here), 'utf8');
    const others = [...text.matchAll(/'#\/features\/([^/]+)/g)].flatMap(([, other]) => other ?? []);
    // Adds to what the feature's earlier files gave, and leaves out imports of itself.
    uses.set(own, new Set([...(uses.get(own) ?? []), ...others.filter((other) => other !== own)]));
  }
  let circle = [...uses.keys()];
  const isInside = (feature: string) =>
    circle.some((other) => uses.get(feature)?.has(other)) &&
    circle.some((other) => uses.get(other)?.has(feature));
  // Drops features that nothing left imports, or that import nothing left, until a pass drops
  // none. With a → b → c, first a and c go, then b; with a ⇄ b both stay.
  for (let size = 0; size !== circle.length; ) {
    size = circle.length;
    circle = circle.filter(isInside);
  }
  expect(circle).toEqual([]);
});

// Finds regular expressions that a text can keep busy for ever: whoever opened it could use the app no more.
// The checker runs in JavaScript: "overrides" in package.json keep its programs for each kind of machine from being fetched.
import { constants, setPriority } from 'node:os';
import recheck from 'recheck/lib/browser.js';
import { SyntaxKind } from 'typescript/ast';
import { API } from 'typescript/sync';
import { root } from './setup.mjs';

// The journeys run beside it, and some of them measure time.
setPriority(constants.priority.PRIORITY_LOW);

const SHIPS = /^(?:apps|packages|services)\/(?!.*(?:\.test\.|\.e2e\.|\/testing\/|\/gallery\/))/;
/** Only in a repeated group can each letter double the time. */
const REPEATS_GROUP = /\)[*+{]/;
const LONGEST_MS = 60_000;

const api = new API({ cwd: root });
const openProjects = ['tsconfig.json', 'apps/phone/tsconfig.json'].map((name) => root + name);
/** Where each stands, by how it is written. */
const places = new Map();
for (const { program } of api.createSnapshot({ openProjects }).getProjects()) {
  for (const path of program.getSourceFileNames()) {
    const name = path.slice(root.length);
    if (!path.startsWith(root) || !SHIPS.test(name)) continue;
    const file = program.getSourceFile(path);
    const read = (node) => {
      if (node.kind === SyntaxKind.RegularExpressionLiteral && REPEATS_GROUP.test(node.text))
        places.set(node.text, `${name}:${file.text.slice(0, node.end).split('\n').length}`);
      node.forEachChild(read);
    };
    read(file);
  }
}
api.close();

for (const [pattern, place] of places) {
  const end = pattern.lastIndexOf('/');
  const { complexity, attack, error } = recheck.checkSync(pattern.slice(1, end), pattern.slice(end + 1), {
    timeout: LONGEST_MS,
  });
  if (complexity?.type === 'exponential') console.log(`${place} never ends with ${attack.pattern}`);
  else if (error?.kind === 'invalid') console.log(`${place} can't be checked: ${error.message}`);
  else continue;
  process.exitCode = 1;
}

// The sources of the app as the compiler understands them, and the texts that every language has.

import { tsImport } from 'tsx/esm/api';
import { SyntaxKind } from 'typescript/ast';
import { API } from 'typescript/sync';
import { root } from './setup.mjs';

const { english } = await tsImport('../../apps/phone/src/i18n/english.ts', import.meta.url);
const known = new Set(Object.values(english).flat());

const api = new API({ cwd: root });
export const [project] = api
  .createSnapshot({ openProjects: [`${root}apps/phone/tsconfig.json`] })
  .getProjects();

const OURS = /\/(apps\/phone|packages\/\w+)\/src\/(?!gallery\/|i18n\/(english|languages|feature-texts))/;
const BESIDE = /\.test\.|\.e2e\.|\/testing\//;
/** Whether a file ships. */
export const isOurs = (file) => OURS.test(file) && !BESIDE.test(file);
export const sources = project.program
  .getSourceFileNames()
  .filter(isOurs)
  .map((name) => project.program.getSourceFile(name));

/** What a literal, or a text between tags, is looked up as. */
export const textOf = ({ kind, text }) =>
  kind === SyntaxKind.JsxText
    ? text
        .trim()
        .replace(/\s*\n\s*/g, ' ')
        .replaceAll('&nbsp;', '\u00A0')
        .replaceAll('&amp;', '&')
    : text.trim();

/** The types that the places of some nodes ask for. */
export const expectedTypes = (nodes) =>
  api.batch(...nodes.map((node) => project.checker.getContextualType.gen(node)));

export const isMissing = (literal) => /\p{L}/u.test(literal.text) && !known.has(textOf(literal));

/** Names the place of each text that no language has. */
export function report(literals) {
  api.close();
  for (const literal of literals) {
    const file = literal.getSourceFile();
    const line = file.text.slice(0, literal.end).split('\n').length;
    console.log(`${file.fileName.slice(root.length)}:${line} no language has "${textOf(literal)}"`);
  }
}

// Finds interface texts that no language has, where the source itself says that one is expected: between tags, in a
// lookup, and where a type takes a text or somebody's own words. `npm run texts` finds the others.
import { SyntaxKind as K } from 'typescript/ast';
import { expectedTypes, isMissing, report, sources } from './interface-texts.mjs';

/** The functions that look a text up, and which argument it is. */
const LOOKUPS = new Map([
  ['tr', 0],
  ['trf', 0],
  ['trn', 1],
  ['say', 0],
]);

const missing = [];
const perhaps = [];

function read(node, parent) {
  const isLiteral = node.kind === K.StringLiteral || node.kind === K.NoSubstitutionTemplateLiteral;
  if ((isLiteral || node.kind === K.JsxText) && isMissing(node)) {
    const isLookedUp =
      parent.kind === K.CallExpression && parent.arguments[LOOKUPS.get(parent.expression.text)] === node;
    if (node.kind === K.JsxText || isLookedUp) missing.push(node);
    else if (parent.kind !== K.ImportDeclaration && parent.kind !== K.LiteralType) perhaps.push(node);
  }
  node.forEachChild((child) => read(child, node));
}
for (const file of sources) read(file);

const takesText = (type) => type?.getTypes?.()?.some((one) => one.getSymbol?.()?.name === 'Verbatim');
const types = expectedTypes(perhaps);
missing.push(...perhaps.filter((_, i) => takesText(types[i])));
report(missing);
process.exitCode = missing.length > 0 ? 1 : 0;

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
  ['sayOfPayment', 0],
]);

const missing = [];
const perhaps = [];

const isLookup = (call, node) =>
  call.kind === K.CallExpression && call.arguments[LOOKUPS.get(call.expression.text)] === node;
/** Whether it is one of the texts that its parent chooses from. */
const isChoice = (parent, node) =>
  parent.kind === K.ConditionalExpression ? parent.condition !== node : parent.right === node;

function read(node, parent, isParentLookedUp = false) {
  const isLookedUp = isLookup(parent, node) || (isParentLookedUp && isChoice(parent, node));
  const isLiteral = node.kind === K.StringLiteral || node.kind === K.NoSubstitutionTemplateLiteral;
  if ((isLiteral || node.kind === K.JsxText) && isMissing(node)) {
    if (node.kind === K.JsxText || isLookedUp) missing.push(node);
    else if (parent.kind !== K.ImportDeclaration && parent.kind !== K.LiteralType) perhaps.push(node);
  }
  node.forEachChild((child) => read(child, node, isLookedUp));
}
for (const file of sources) file.forEachChild((node) => read(node, file));

const takesText = (type) => type?.getTypes?.()?.some((one) => one.getSymbol?.()?.name === 'Verbatim');
const types = expectedTypes(perhaps);
missing.push(...perhaps.filter((_, i) => takesText(types[i])));
report(missing);
process.exitCode = missing.length > 0 ? 1 : 0;

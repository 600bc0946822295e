// Finds interface texts that no language has, wherever they stand: it follows whatever is looked up back to the literals
// that it began as, through variables, parameters, results, members and state. That takes a minute. Names of services are
// found, too. What errors say is not: most of it is for programmers.
import { SyntaxKind as K } from 'typescript/ast';
import { expectedTypes, isMissing, isOurs, project, report, sources } from './interface-texts.mjs';

const { checker } = project;
const is = (node, ...kinds) => kinds.includes(node?.kind);
const nameOf = (node) => node?.text;
const add = (map, key, value) => (map.has(key) ? map.get(key).push(value) : map.set(key, [value]));

/** Asks the compiler once. */
function once(ask) {
  const known = new Map();
  return (key, ...more) => {
    if (!known.has(key)) known.set(key, ask(key, ...more));
    return known.get(key);
  };
}

// ---- What stands where

const symbols = new Map();
const mentions = new Map(); // by name
const calls = [];
const given = new Map(); // what members and attributes are given, by their names
const spreads = [];

for (const file of sources) {
  const names = [];
  const read = (node) => {
    if (is(node, K.Identifier)) names.push(node);
    if (is(node, K.CallExpression, K.NewExpression)) calls.push(node);
    if (is(node, K.JsxAttribute, K.PropertyAssignment, K.ShorthandPropertyAssignment, K.MethodDeclaration))
      add(given, nameOf(node.name), node);
    if (is(node, K.JsxElement)) add(given, 'children', node);
    if (is(node, K.JsxSpreadAttribute, K.SpreadAssignment)) spreads.push(node);
    node.forEachChild(read);
  };
  read(file);
  checker.getSymbolAtLocation(names).forEach((symbol, i) => {
    symbols.set(names[i], symbol);
    add(mentions, names[i].text, names[i]);
  });
}

const resolve = (handle) => handle?.resolve(project);
const declarations = once((symbol) => {
  const nodes = symbol?.declarations.map(resolve).filter(Boolean) ?? [];
  return is(nodes[0], K.ImportSpecifier, K.ImportClause, K.ExportSpecifier)
    ? declarations(checker.getAliasedSymbol(symbol))
    : nodes.filter((node) => isOurs(node.getSourceFile().fileName));
});
const meaning = (name) => declarations(symbols.get(name));

const WRAPS = [
  K.ParenthesizedExpression,
  K.AsExpression,
  K.SatisfiesExpression,
  K.NonNullExpression,
  K.AwaitExpression,
];
const bare = (node) => (is(node, ...WRAPS) ? bare(node.expression) : node);
const isFunction = (node) =>
  is(node, K.ArrowFunction, K.FunctionExpression, K.FunctionDeclaration, K.MethodDeclaration);
const functionOf = (node) => [node, bare(node.initializer)].find(isFunction);
const calleeOf = (call) => bare(call.expression).name ?? bare(call.expression);

const callsOf = new Map();
for (const call of calls) {
  const found = meaning(calleeOf(call));
  for (const one of found) add(callsOf, functionOf(one) ?? one, call);
  // A function that was handed over is known by the type of its place.
  if (found.length > 0 && call.arguments?.length > 0 && !found.some(functionOf))
    add(callsOf, resolve(checker.getResolvedSignature(call)?.declaration), call);
}

// ---- Whose member something is given to

const holderOf = (node) => {
  if (is(node, K.JsxElement)) return node.openingElement;
  return is(node, K.JsxAttribute, K.JsxSpreadAttribute) ? node.parent.parent : node.parent;
};
const propsOf = once((element) => {
  const signature = checker.getResolvedSignature(element);
  return signature?.parameters.length ? checker.getParameterType(signature, 0) : undefined;
});
const literals = [...given.values()].flat().concat(spreads).map(holderOf);
const objects = [...new Set(literals.filter((node) => is(node, K.ObjectLiteralExpression)))];
const objectTypes = new Map(expectedTypes(objects).map((type, i) => [objects[i], type]));
const expected = (holder) =>
  is(holder, K.JsxOpeningElement, K.JsxSelfClosingElement) ? propsOf(holder) : objectTypes.get(holder);
const typeOf = once((node) => checker.getTypeAtLocation(node));

const members = new Map();
function member(type, name) {
  const key = `${type?.id}.${name}`;
  if (!type) return [];
  if (!members.has(key)) {
    const own = declarations(checker.getPropertyOfType(type, name));
    const parts = own.length > 0 ? [] : [...(type.getTypes?.() ?? [])];
    members.set(key, own.concat(parts.flatMap((part) => member(part, name))));
  }
  return members.get(key);
}

const isInferred = (node) => is(node, K.PropertyAssignment, K.ShorthandPropertyAssignment);
const filledBy = once((node) => member(expected(holderOf(node)), nameOf(node.name) ?? 'children'));

/** All that a member of a type is given. A literal that nobody told what to be may be handed on as one of the type. */
const fillers = once((node) => {
  const name = nameOf(node.name);
  const direct = (given.get(name) ?? []).filter((one) => {
    const filled = filledBy(one);
    return filled.includes(node) || (filled.every(isInferred) && fits(one.parent, node.parent));
  });
  const spread = spreads.flatMap((one) => {
    const own = member(typeOf(one.expression), name);
    const goesHere = own.length > 0 && !own.includes(node);
    return goesHere && member(expected(holderOf(one)), name).includes(node) ? own : [];
  });
  return direct.concat(spread);
});

function fits({ kind, properties }, { members: shape }) {
  if (kind !== K.ObjectLiteralExpression || !shape) return false;
  const there = properties.map(({ name }) => nameOf(name));
  const isOpen = properties.some((one) => is(one, K.SpreadAssignment));
  return (
    there.every((name) => !name || shape.some((one) => nameOf(one.name) === name)) &&
    shape.every((one) => isOpen || one.questionToken || there.includes(nameOf(one.name)))
  );
}

// ---- Back to the literals
// A path says what becomes of a value: "()" is its result, "[]" what is in it, "[0]" its first, ".x" its member x.

const found = new Set();
const seen = new Map();
const queue = [];

function follow(node, path = []) {
  const key = path.join(' ');
  if (!node || path.length > 2 || seen.get(node)?.has(key)) return;
  seen.set(node, (seen.get(node) ?? new Set()).add(key));
  queue.push([bare(node), path]);
}
const followAll = (nodes, path) => {
  for (const node of nodes) follow(node, path);
};

const AFTER_LEFT = [K.AmpersandAmpersandToken, K.EqualsToken, K.CommaToken];

function step(node, path) {
  const [first = '', ...rest] = path;
  switch (node.kind) {
    case K.StringLiteral:
    case K.NoSubstitutionTemplateLiteral:
    case K.JsxText:
      if (!first) found.add(node);
      return;
    case K.Identifier:
      return followAll(meaning(node), path);
    case K.JsxExpression:
      return follow(node.expression, path);
    case K.ConditionalExpression:
      return followAll([node.whenTrue, node.whenFalse], path);
    case K.BinaryExpression:
      if (is(node.operatorToken, K.PlusToken)) return;
      if (!is(node.operatorToken, ...AFTER_LEFT)) follow(node.left, path);
      return follow(node.right, path);
    case K.ArrayLiteralExpression:
      return node.elements.forEach((one, i) => {
        if (is(one, K.SpreadElement)) follow(one.expression, path);
        else if (first === '[]' || first === `[${i}]`) follow(one, rest);
      });
    case K.ObjectLiteralExpression:
      for (const one of node.properties) {
        if (is(one, K.SpreadAssignment)) follow(one.expression, path);
        else if (first[0] === '[' || first === `.${nameOf(one.name)}`) follow(one, rest);
      }
      return;
    case K.PropertyAssignment:
    case K.JsxAttribute:
      return follow(node.initializer, path);
    case K.ShorthandPropertyAssignment:
      return followAll(declarations(checker.getShorthandAssignmentValueSymbol(node)), path);
    case K.JsxElement:
      return followAll(node.children, first === '[]' ? rest : path);
    case K.PropertyAccessExpression:
      return memberOf(node.expression, node.name.text, meaning(node.name), path);
    case K.ElementAccessExpression:
      return follow(node.expression, ['[]', ...path]);
    case K.NewExpression:
      if (nameOf(node.expression) === 'Map' && first === '[]')
        follow(node.arguments[0], ['[]', '[1]', ...rest]);
      if (nameOf(node.expression) === 'Set') follow(node.arguments[0], path);
      return;
    case K.CallExpression:
      return called(node, path);
    case K.ArrowFunction:
    case K.FunctionExpression:
    case K.FunctionDeclaration:
    case K.MethodDeclaration:
      return first === '()' && results(node.body, rest);
    case K.GetAccessor:
      return results(node.body, path);
    case K.VariableDeclaration: {
      const loop = node.parent.parent;
      return is(loop, K.ForOfStatement)
        ? follow(loop.expression, ['[]', ...path])
        : follow(node.initializer, path);
    }
    case K.BindingElement:
      return bound(node, path);
    case K.Parameter:
      follow(node.initializer, path);
      return handedTo(node.parent, node.parent.parameters.indexOf(node), path);
    case K.PropertySignature:
    case K.MethodSignature:
      // What is verbatim is somebody's own words.
      if (nameOf(node.name) !== 'verbatim') followAll(fillers(node), path);
  }
}

function memberOf(owner, name, own, path) {
  followAll(own, path);
  const isTable =
    symbols.has(owner) && meaning(owner).some((one) => is(bare(one.initializer), K.ObjectLiteralExpression));
  if (isTable || own.some(isInferred)) follow(owner, [`.${name}`, ...path]);
}

function results(body, path) {
  if (!is(body, K.Block)) return follow(body, path);
  const visit = (node) => {
    if (is(node, K.ReturnStatement, K.YieldExpression)) follow(node.expression, path);
    if (!isFunction(node)) node.forEachChild(visit);
  };
  visit(body);
}

const PASSES =
  /^(filter|slice|sort|reverse|concat|flat|values|trim|trimEnd|trimStart|toString|then|catch|String|freeze|use(Ref|Callback|DeferredValue|EffectEvent)|memo)$/;
const PICKS = /^(find|findLast|at|pop|shift|get)$/;
const WALKS = /^(map|flatMap|forEach|filter|find|some|every|findLast|findIndex)$/;

/** What a call gives: that of our own functions, or of one that hands on what it got. */
function called(call, path) {
  const name = nameOf(calleeOf(call));
  const [value] = call.arguments;
  const owner = bare(call.expression).expression;
  const source = !owner || nameOf(owner) === 'Object' ? value : owner;
  const [first = '', ...rest] = path;
  if (name === 'verbatim') return;
  if (meaning(calleeOf(call)).length > 0) follow(call.expression, ['()', ...path]);
  else if (PASSES.test(name)) follow(source, first === '.current' ? rest : path);
  else if (PICKS.test(name)) follow(source, ['[]', ...path]);
  else if (name === 'useMemo' || name === 'reduce' || name === 'flatMap') follow(value, ['()', ...path]);
  else if (name === 'map' && first[0] === '[') follow(value, ['()', ...rest]);
  else if (name === 'entries' && rest[0] === '[1]') follow(source, ['[]', ...rest.slice(1)]);
  else if (name === 'fromEntries') follow(source, ['[]', '[1]', ...rest]);
}

/** A name that was taken out of an object or a list, or that stands for a state of React. */
function bound(node, path) {
  const pattern = node.parent;
  const owner = pattern.parent;
  follow(node.initializer, path);
  if (node.dotDotDotToken) return follow(owner, path);
  if (is(pattern, K.ObjectBindingPattern)) {
    const name = nameOf(node.propertyName ?? node.name);
    return memberOf(owner, name, member(typeOf(pattern), name), path);
  }
  const { expression, arguments: [value] = [] } = bare(owner.initializer) ?? {};
  const at = pattern.elements.indexOf(node);
  if (!/^use(State|Optimistic)$/.test(nameOf(expression))) return follow(owner, [`[${at}]`, ...path]);
  follow(value, path);
  follow(value, ['()', ...path]);
  if (pattern.elements[1]) handedTo(pattern.elements[1], 0, path);
}

/** What a function gets in one place: where it is called, and where it is handed on. */
function handedTo(fn, at, path) {
  const rest = fn.parameters?.[at]?.dotDotDotToken;
  for (const { arguments: list = [] } of callsOf.get(fn) ?? [])
    if (rest) followAll(list.slice(at), path.slice(1));
    else follow(list[at], path);
  const named = is(fn.parent, K.VariableDeclaration) ? fn.parent : fn;
  for (const name of mentions.get(nameOf(named.name)) ?? [])
    if (name !== named.name && meaning(name).includes(named)) handedOn(name, at, path);
  if (is(fn, K.ArrowFunction, K.FunctionExpression)) handedOn(fn, at, path);
}

const calledAs = once((value) => {
  const type = checker.getContextualType(value);
  const signatures = type ? checker.getSignaturesOfType(type, 0) : [];
  return signatures.map(({ declaration }) => resolve(declaration)).filter((one) => one && one !== value);
});

function handedOn(value, at, path) {
  const callee = value.parent.arguments?.includes(value) && bare(value.parent.expression);
  const name = nameOf(callee?.name);
  if (WALKS.test(name)) return at === 0 && follow(callee.expression, ['[]', ...path]);
  if (name === 'then') return follow(callee.expression, path);
  for (const { parameters } of calledAs(value)) follow(parameters?.[at], path);
}

for (const name of mentions.get('tr'))
  if (is(name.parent, K.FunctionDeclaration)) follow(name.parent.parameters[0]);
for (const call of calls) if (nameOf(calleeOf(call)) === 'say') follow(call.arguments[0]);
for (const [node, path] of queue) step(node, path);

/** Words that stand alone and begin small are mostly codes. */
const readsLikeText = ({ text }) => /\s/.test(text.trim()) || /^\p{Lu}\p{Ll}/u.test(text);
report([...found].filter((node) => isMissing(node) && readsLikeText(node)));

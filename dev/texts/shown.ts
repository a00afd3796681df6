import { type NodePath, types } from '@babel/core';
import type { Code } from './code';

/** What of a value is meant: ["label"] of a record, ["0"] of a list, ["()"] the result of a function. */
type Way = readonly string[];
type Place = readonly [path: NodePath, way: Way];

/** Which one, only the running app knows. */
const any = '*';
const result = '()';

export type Text = { file: string; text: string };

/**
 * Every text that the screens show or speak. Each place that takes one is followed back, through names,
 * tables, functions and properties, to what was written; where only the running app knows more, the way ends.
 */
export function shownTexts(code: Code): Text[] {
  const places = code.modules.flatMap(({ program }) => placesOfTexts(program));
  const walked = new Map<types.Node, Set<string>>();
  const texts = new Map<types.Node, Text>();
  for (let place = places.pop(); place; place = places.pop()) {
    const [path, way] = place;
    if (!path?.node || way.length > 8) continue;
    const ways = walked.get(path.node) ?? new Set();
    if (ways.has(way.join())) continue;
    walked.set(path.node, ways.add(way.join()));
    const text = way.length === 0 ? written(path.node) : undefined;
    if (text === undefined) places.push(...behind(code, path, way));
    else texts.set(path.node, { file: code.fileOf(path), text });
  }
  return [...texts.values()];
}

/** What stands between tags, properties like `message` and `placeholderMessage`, and what is given to `t`. */
function placesOfTexts(program: NodePath): Place[] {
  const places: Place[] = [];
  program.traverse({
    JSXElement: (path) => {
      places.push(...path.get('children').map((child): Place => [child, []]));
    },
    JSXAttribute: (path) => {
      if (/^(message|\w+Message)$/.test(String(path.node.name.name))) places.push([at(path, 'value'), []]);
    },
    CallExpression: (path) => {
      if (path.get('callee').isIdentifier({ name: 't' })) places.push([at(path, 'arguments.0'), []]);
    },
  });
  return places;
}

function written(node: types.Node): string | undefined {
  if (types.isStringLiteral(node)) return node.value;
  if (types.isJSXText(node)) return node.value.replace(/\s*\n\s*/g, ' ').trim();
  if (types.isTemplateLiteral(node)) return node.quasis.map(({ value }) => value.cooked).join('{…}');
  return undefined;
}

const at = (path: NodePath, key: string) => path.get(key) as NodePath;

/** Where a value comes from, one step back. */
function behind(code: Code, path: NodePath, way: Way): Place[] {
  const parts = (...keys: string[]) => keys.map((key): Place => [at(path, key), way]);
  const { node } = path;
  switch (node.type) {
    case 'JSXExpressionContainer':
    case 'TSAsExpression':
    case 'TSNonNullExpression':
    case 'TSSatisfiesExpression':
      return parts('expression');
    case 'ConditionalExpression':
      return parts('consequent', 'alternate');
    case 'LogicalExpression':
      return node.operator === '&&' ? parts('right') : parts('left', 'right');
    case 'NewExpression':
      return parts('arguments.0');
    case 'VariableDeclarator':
      return parts('init');
    case 'MemberExpression':
    case 'OptionalMemberExpression':
      return [[at(path, 'object'), [nameOf(node.property, node.computed), ...way]]];
    case 'ObjectExpression':
      return behindRecord(path as NodePath<types.ObjectExpression>, way);
    case 'ArrayExpression':
      return behindList(path as NodePath<types.ArrayExpression>, way);
    case 'CallExpression':
    case 'OptionalCallExpression':
      return behindCall(path as NodePath<types.CallExpression>, way);
    case 'Identifier':
      return behindName(code, path as NodePath<types.Identifier>, way);
    default:
      return path.isFunction() && way[0] === result ? results(path, way.slice(1)) : [];
  }
}

function nameOf(key: types.Node, computed: boolean): string {
  if (types.isIdentifier(key) && !computed) return key.name;
  return types.isStringLiteral(key) || types.isNumericLiteral(key) ? String(key.value) : any;
}

const isMeant = (step: string, name: string) => step === name || step === any || name === any;

function behindRecord(record: NodePath<types.ObjectExpression>, [step, ...rest]: Way): Place[] {
  if (step === undefined) return [];
  return record.get('properties').flatMap((property): Place[] => {
    if (property.isSpreadElement()) return [[property.get('argument'), [step, ...rest]]];
    const { key, computed } = property.node as types.ObjectProperty | types.ObjectMethod;
    if (!isMeant(step, nameOf(key, computed))) return [];
    return [[property.isObjectMethod() ? property : at(property, 'value'), rest]];
  });
}

function behindList(list: NodePath<types.ArrayExpression>, [step = any, ...rest]: Way): Place[] {
  return (list.get('elements') as NodePath[]).flatMap((element, index): Place[] => {
    if (element.isSpreadElement()) return [[element.get('argument'), [any, ...rest]]];
    return isMeant(step, String(index)) ? [[element, rest]] : [];
  });
}

function behindCall(call: NodePath<types.CallExpression>, way: Way): Place[] {
  const callee = at(call, 'callee');
  const first = at(call, 'arguments.0');
  if (callee.isIdentifier({ name: 'filled' })) return [[first, way]];
  if (callee.isIdentifier({ name: 'useState' })) return behindState(call, way);
  if (callee.isMemberExpression() || callee.isOptionalMemberExpression()) {
    const list = at(callee, 'object');
    const method = nameOf(callee.node.property, callee.node.computed);
    if (/^(map|flatMap)$/.test(method)) return [[first, [result, ...way.slice(1)]]];
    if (/^(filter|slice|sort|toSorted|concat)$/.test(method)) return [[list, way]];
    if (/^(find|at)$/.test(method)) return [[list, [any, ...way]]];
    if (method === 'get') return [[list, [any, '1', ...way]]];
  }
  return [[callee, [result, ...way]]];
}

/** A state is what it began as, or what its setter was given. */
function behindState(call: NodePath, [step, ...rest]: Way): Place[] {
  const setter = at(call.parentPath as NodePath, 'id.elements.1');
  if (step !== '0' || !setter?.isIdentifier()) return [];
  const uses = call.scope.getBinding(setter.node.name)?.referencePaths ?? [];
  return [call, ...uses.map(({ parentPath }) => parentPath as NodePath)]
    .filter((given) => given.isCallExpression())
    .map((given) => [at(given, 'arguments.0'), rest]);
}

function results(called: NodePath<types.Function>, way: Way): Place[] {
  const body = at(called, 'body');
  if (!body.isBlockStatement()) return [[body, way]];
  const places: Place[] = [];
  body.traverse({
    Function: (inner) => inner.skip(),
    ReturnStatement: (statement) => {
      places.push([at(statement, 'argument'), way]);
    },
  });
  return places;
}

function behindName(code: Code, { node, scope }: NodePath<types.Identifier>, way: Way): Place[] {
  const binding = scope.getBinding(node.name);
  if (!binding) return [];
  const { path, kind, identifier, constantViolations } = binding;
  if (kind === 'module') {
    const origin = code.imported(path);
    return origin ? [[origin, way]] : [];
  }
  const isParameter = kind === 'param';
  if (!isParameter && !path.isVariableDeclarator()) return [[path, way]];
  const { steps, defaults } = within(isParameter ? path : at(path, 'id'), identifier);
  const whole = [...steps, ...way];
  const later = constantViolations.filter((change) => change.isAssignmentExpression());
  return [
    ...(isParameter ? given(code, path, whole) : [[at(path, 'init'), whole] as const]),
    ...[...defaults, ...later.map((change) => at(change, 'right'))].map((value): Place => [value, way]),
  ];
}

/** The way to a name in a pattern like `{ title, rows: [first = title] }`, and what it is otherwise. */
function within(pattern: NodePath, name: types.Identifier): { steps: string[]; defaults: NodePath[] } {
  const steps: string[] = [];
  const defaults: NodePath[] = [];
  let place = pattern;
  pattern.traverse({
    Identifier(path) {
      if (path.node === name) place = path;
    },
  });
  for (; place !== pattern; place = place.parentPath as NodePath) {
    const { parentPath: around, key } = place;
    if (around?.isAssignmentPattern()) defaults.push(around.get('right'));
    if (around?.isObjectProperty()) steps.unshift(nameOf(around.node.key, around.node.computed));
    if (around?.isArrayPattern()) steps.unshift(String(key));
  }
  return { steps, defaults };
}

/** What a parameter is given: in calls, as a component's property, or as the callback of a list. */
function given(code: Code, parameter: NodePath, way: Way): Place[] {
  const called = parameter.parentPath as NodePath;
  return [called, ...namesOf(code, called)].flatMap((name): Place[] => {
    const { parentPath: user } = name;
    if (user?.isJSXOpeningElement()) return property(user, way);
    if (!user?.isCallExpression()) return [];
    if (name.key === 'callee') return [[at(user, `arguments.${parameter.key}`), way]];
    const callee = user.get('callee');
    return callee.isMemberExpression() && parameter.key === 0 ? [[callee.get('object'), [any, ...way]]] : [];
  });
}

/** Where a function is used by its name. */
function namesOf(code: Code, called: NodePath): NodePath[] {
  const declaration = called.isFunctionDeclaration() ? called : called.parentPath;
  const id = declaration && at(declaration, 'id');
  if (!id?.isIdentifier()) return [];
  const binding = declaration?.parentPath?.scope.getBinding(id.node.name);
  return [...(binding?.referencePaths ?? []), ...code.usesElsewhere(id.node)];
}

function property(element: NodePath<types.JSXOpeningElement>, [name = any, ...rest]: Way): Place[] {
  return element.get('attributes').flatMap((attribute): Place[] => {
    if (attribute.isJSXSpreadAttribute()) return [[attribute.get('argument'), [name, ...rest]]];
    return isMeant(name, String((attribute.node as types.JSXAttribute).name.name))
      ? [[at(attribute, 'value'), rest]]
      : [];
  });
}

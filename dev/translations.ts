/**
 * Lists, file by file, the Italian texts of the app that no translation table holds:
 * `npx tsx dev/translations.ts`, or for one area `npx tsx dev/translations.ts src/shop`.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { type NodePath, parseSync, traverse, type types } from '@babel/core';
import { hasTranslation } from '../src/i18n/translate';

const languages = ['fr', 'en', 'es'] as const;
const wordsOfAText = /\p{L}{2}[\p{L}’',;:.!?…]*\s+\S*\p{L}/u;
const shownAttribute = /^(message|\w+Message)$/;
const hiddenAttribute = /^(accessibilityLabel|placeholder|className|testID|d|transform|viewBox|boxShadow)$/;
const shownProperty = /^(label|title|subtitle|text|hint|detail|message)$/;
/** Names, units and words of the trade that are the same in all languages, and what only the code reads. */
const noText =
  /^(\P{L}|NB|Nubix|Chat|cashback|upline|Spillover|Halal|Kosher|Italiano|Français|English|Español|Nederlands|openid.*|by (user|caller))+$/u;

/** Italian in every language: legal documents, dishes and their stores, what is printed or sent to others. */
const italianFiles =
  /\/(legal\/(documents|operator|\w+Document)|menu\/reference\/\w+|sampleOrder|inviteLink|pushes\/registration)\.ts$/;

function nameOf(node: types.Node | null | undefined): string {
  if (node?.type === 'JSXAttribute') return String(node.name.name);
  if (node?.type === 'ObjectProperty' && node.key.type === 'Identifier') return node.key.name;
  if (node?.type === 'CallExpression' || node?.type === 'NewExpression') {
    return node.callee.type === 'Identifier' ? `${node.callee.name}()` : '';
  }
  return '';
}

/** Whether it stands between the tags of a component, alone or as a piece of a text. */
function isContent(path: NodePath<types.StringLiteral>): boolean {
  const piece = /^(ArrayExpression|ConditionalExpression|LogicalExpression)$/;
  const around = path.findParent(({ node }) => !piece.test(node.type));
  return around?.isJSXExpressionContainer() === true && around.parentPath.isJSXElement();
}

/** "Vegano" in ['vegan', 'Vegano']. */
function isNameOfCode({ node, parent, key }: NodePath<types.StringLiteral>): boolean {
  if (parent.type !== 'ArrayExpression' || parent.elements.length !== 2 || key !== 1) return false;
  return parent.elements[0]?.type === 'StringLiteral' && /^\p{Lu}/u.test(node.value);
}

/** Single words are mostly codes and icon names: they count only where a text must stand. */
function isShown(path: NodePath<types.StringLiteral>): boolean {
  const choice = path.findParent(({ node }) => !/^(Conditional|Logical)Expression$/.test(node.type));
  const place = nameOf(choice?.node);
  if (hiddenAttribute.test(place) || path.findParent((parent) => parent.isImportDeclaration())) return false;
  if (place === 'Error()') return false;
  if (place === 't()' || shownAttribute.test(place) || isContent(path) || isNameOfCode(path)) {
    return true;
  }
  return (
    wordsOfAText.test(path.node.value) || (shownProperty.test(place) && /^\p{Lu}/u.test(path.node.value))
  );
}

function textsOf(file: string): Set<string> {
  const texts = new Set<string>();
  const add = (text: string) => {
    const shown = text.replace(/\s*\n\s*/g, ' ').trim();
    if (/\p{L}{2}/u.test(shown) && !noText.test(shown)) texts.add(shown);
  };
  const tree = parseSync(readFileSync(file, 'utf8'), { filename: file, presets: ['babel-preset-expo'] });
  traverse(tree as types.Node, {
    JSXText: (path) => add(path.node.value),
    StringLiteral: (path) => {
      if (isShown(path)) add(path.node.value);
    },
  });
  return texts;
}

const area = process.argv[2] ?? 'src';
const files = readdirSync(area, { recursive: true, encoding: 'utf8' })
  .map((file) => join(area, file))
  .filter((file) => /\.tsx?$/.test(file) && !/\.(test|web)\.|^src\/(i18n|platform)\//.test(file))
  .filter((file) => !italianFiles.test(file));
let missing = 0;
for (const file of files.sort()) {
  const untranslated = [...textsOf(file)].filter(
    (text) => !languages.every((language) => hasTranslation(language, text)),
  );
  if (untranslated.length > 0)
    console.log(`\n${file}\n${untranslated.map((text) => `  ${text}`).join('\n')}`);
  missing += untranslated.length;
}
console.log(`\n${missing} texts without a translation.`);

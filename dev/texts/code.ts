import { readdirSync, readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { type NodePath, parseSync, traverse, types } from '@babel/core';

type Module = { file: string; program: NodePath<types.Program> };

/** The files of a folder, and what they take from each other. */
export type Code = {
  modules: readonly Module[];
  fileOf(path: NodePath): string;
  /** What an import stands for, where that is written in the folder itself. */
  imported(specifier: NodePath): NodePath | undefined;
  /** Where other files use what is declared at the top of one. */
  usesElsewhere(declared: types.Identifier): readonly NodePath[];
};

export function readCode(folder: string): Code {
  const modules = phoneFiles(folder).map((file) => ({ file, program: parsed(file) }));
  const byPath = new Map(modules.map(({ file, program }) => [file.replace(/\.tsx?$/, ''), program]));
  const names = new Map(modules.map(({ file, program }) => [program.node as types.Node, file]));
  const fileOf = (path: NodePath) => names.get(path.scope.getProgramParent().block) ?? '';

  function exported(specifier: NodePath) {
    const { node, parent } = specifier;
    if (!types.isImportSpecifier(node) || !types.isImportDeclaration(parent)) return undefined;
    const asked = parent.source.value;
    const path = asked.startsWith('#/')
      ? join(folder, asked.slice(2))
      : join(dirname(fileOf(specifier)), asked);
    return byPath.get(path)?.scope.getBinding((node.imported as types.Identifier).name);
  }

  const uses = new Map<types.Identifier, NodePath[]>();
  for (const { program } of modules) {
    for (const { path, referencePaths } of Object.values(program.scope.bindings)) {
      const declared = exported(path)?.identifier;
      if (declared) uses.set(declared, [...(uses.get(declared) ?? []), ...referencePaths]);
    }
  }
  return {
    modules,
    fileOf,
    imported: (specifier) => exported(specifier)?.path,
    usesElsewhere: (declared) => uses.get(declared) ?? [],
  };
}

/** What the phone's app is built from. */
export function phoneFiles(folder: string): string[] {
  return readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((file) => /\.tsx?$/.test(file) && !/\.(test|web)\./.test(file))
    .map((file) => join(folder, file))
    .sort();
}

function parsed(file: string): NodePath<types.Program> {
  const tree = parseSync(readFileSync(file, 'utf8'), {
    babelrc: false,
    configFile: false,
    filename: file,
    parserOpts: { plugins: ['typescript', 'jsx'] },
  });
  let program: NodePath<types.Program> | undefined;
  traverse(tree as types.Node, {
    Program(path) {
      program = path;
      path.skip();
    },
  });
  if (!program) throw new Error(`There is no code in ${file}.`);
  return program;
}

/**
 * Names the components and hooks that the React Compiler passes over, and why. They work, but are drawn again more
 * often than they must: `npx tsx dev/uncompiled.ts`, or for one area `npx tsx dev/uncompiled.ts src/shop`.
 */
import { transformFileSync } from '@babel/core';
import { phoneFiles } from './texts/code';

type Event = { kind: string; fnLoc: { start: { line: number } }; detail: { reason: string } };

for (const file of phoneFiles(process.argv[2] ?? 'src')) {
  const logEvent = (_: unknown, { kind, fnLoc, detail }: Event) => {
    if (kind === 'CompileError') console.log(`${file}:${fnLoc.start.line} ${detail.reason}`);
  };
  transformFileSync(file, {
    babelrc: false,
    configFile: false,
    code: false,
    parserOpts: { plugins: ['typescript', 'jsx'] },
    plugins: [['react-compiler', { panicThreshold: 'none', logger: { logEvent } }]],
  });
}

import { suite } from 'node:test';

/** Runs the walks of the files that the command line names, so many at a time, all in one browser. */
const [concurrency, ...files] = process.argv.slice(2);

suite('walks', { concurrency: Number(concurrency) }, () => files.forEach(require));

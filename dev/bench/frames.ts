import type { Page } from 'playwright-core';

/** A plain phone's processor needs so many times longer than this machine's. */
const slowness = 4;
const frameMs = 1000 / 60;

/** React pauses for the next frame by this clock: on a phone it would do so after as much less work. */
const slowClock = `if (!performance.isSlow) {
  const now = performance.now.bind(performance);
  const start = now();
  performance.now = () => start + (now() - start) * ${slowness};
  performance.isSlow = true;
}`;

export type Effort = {
  /** Of 100. */
  framesInTime: number;
  longestBlock: number;
  /** All that the page's own thread did, in milliseconds. */
  work: number;
};

type Task = { at: number; lasts: number };

type TraceEvent = {
  name: string;
  pid: number;
  tid: number;
  ts: number;
  tdur?: number;
  args: { name?: string };
};

/**
 * How a phone would keep up while something is done on the page. What counts is the time that the page's own thread
 * worked, stretched to the phone's: so it does not matter what else this machine is doing.
 */
export async function effortOf(page: Page, act: () => Promise<void>): Promise<Effort> {
  await page.evaluate(slowClock);
  const browser = page.context().browser();
  if (!browser) throw new Error('The page has no browser of its own.');
  await browser.startTracing(page, { categories: ['toplevel'] });
  const start = Date.now();
  await act();
  const frames = (Date.now() - start) / frameMs;
  const { traceEvents } = JSON.parse(String(await browser.stopTracing())) as { traceEvents: TraceEvent[] };

  const tasks = pageTasks(traceEvents);
  return {
    framesInTime: Math.max(0, 100 - (missedFrames(tasks) / frames) * 100),
    longestBlock: Math.max(0, ...tasks.map(({ lasts }) => lasts)),
    work: totalOf(tasks),
  };
}

/** The best of three times: whatever else this machine does can only make them worse. */
export async function leastEffortOf(page: Page, act: () => Promise<void>): Promise<Effort> {
  const efforts: Effort[] = [];
  for (let time = 0; time < 3; time++) efforts.push(await effortOf(page, act));
  return {
    framesInTime: Math.max(...efforts.map(({ framesInTime }) => framesInTime)),
    longestBlock: Math.min(...efforts.map(({ longestBlock }) => longestBlock)),
    work: Math.min(...efforts.map(({ work }) => work)),
  };
}

/** The tasks of the busiest page thread: the others belong to workers and frames beside the page. */
function pageTasks(events: TraceEvent[]): Task[] {
  const tasksOf = events
    .filter(({ name, args }) => name === 'thread_name' && args.name === 'CrRendererMain')
    .map((thread) => tasksOn(events.filter(({ pid, tid }) => pid === thread.pid && tid === thread.tid)));
  const [busiest = []] = tasksOf.sort((one, other) => totalOf(other) - totalOf(one));
  return busiest;
}

/** What a task leaves to be done at once runs right after it, and is part of it: there React draws most. */
function tasksOn(events: TraceEvent[]): Task[] {
  const tasks: Task[] = [];
  for (const { name, ts, tdur = 0 } of events.toSorted((one, other) => one.ts - other.ts)) {
    const lasts = (tdur / 1000) * slowness;
    const last = tasks.at(-1);
    if (name === 'ThreadControllerImpl::RunTask') tasks.push({ at: ts / 1000, lasts });
    else if (name === 'BlinkScheduler_PerformMicrotaskCheckpoint' && last) last.lasts += lasts;
  }
  return tasks;
}

const totalOf = (tasks: Task[]) => tasks.reduce((total, { lasts }) => total + lasts, 0);

/** A frame is missed when the thread has no moment for it, from one frame's time to the next. */
function missedFrames(tasks: Task[]): number {
  let missed = 0;
  let [from, until] = [0, 0];
  const count = () => Math.max(0, Math.floor(until / frameMs) - Math.ceil(from / frameMs));
  for (const { at, lasts } of tasks) {
    if (at > until) {
      missed += count();
      from = at;
      until = at;
    }
    until += lasts;
  }
  return missed + count();
}

/** Waits for texts, at little cost to the page; gives the milliseconds from its first byte to the frame that has them all. */
export async function timeUntil(page: Page, texts: string[]): Promise<number> {
  return page.evaluate<number>(`new Promise((shown) => {
    (function look() {
      const seen = document.body?.textContent ?? '';
      const isWhole = ${JSON.stringify(texts)}.every((text) => seen.includes(text));
      if (isWhole) requestAnimationFrame(() => shown(performance.now()));
      else setTimeout(look, 20);
    })();
  })`);
}

export function median(values: number[]): number {
  return values.toSorted((one, other) => one - other)[Math.floor(values.length / 2)] ?? 0;
}

/** Slows the whole page down, for what has to be waited for. */
export async function slowDown(page: Page): Promise<void> {
  const processor = await page.context().newCDPSession(page);
  await processor.send('Emulation.setCPUThrottlingRate', { rate: slowness });
}

/** React tells whoever listens, as its own developer tools do, each time that it has drawn. */
export async function countDrawings(page: Page) {
  await page.addInitScript(`{
    window.drawings = 0;
    window.__REACT_DEVTOOLS_GLOBAL_HOOK__ = {
      supportsFiber: true,
      inject: () => 1,
      onCommitFiberRoot: () => { drawings += 1; },
      onCommitFiberUnmount() {},
    };
  }`);
  await page.reload();
  return () => page.evaluate<number>('drawings');
}

/** On the phone, animations move without React. In the browser it draws each of their frames, unless they stand still. */
export async function holdAnimations(page: Page): Promise<void> {
  await page.evaluate('window.requestAnimationFrame = () => 0');
}

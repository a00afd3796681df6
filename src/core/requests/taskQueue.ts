type Task<T> = (signal: AbortSignal) => Promise<T>;

/** Runs a few tasks at a time, in the order in which they came. */
export class TaskQueue {
  private running = 0;
  private readonly waiting = new Set<() => void>();
  /** All that have not ended. */
  private readonly jobs = new Set<AbortController>();

  /** `cancelled` is the code with which a task fails that was cancelled before its turn. */
  constructor(
    private readonly mostAtOnce: number,
    private readonly cancelled = 'CANCELLED',
  ) {}

  /** A task cancelled before its turn fails at once; a running one keeps its place until it ends. */
  async run<T>(task: Task<T>, signal?: AbortSignal): Promise<T> {
    const job = new AbortController();
    const cancel = () => job.abort();
    if (signal?.aborted) cancel();
    signal?.addEventListener('abort', cancel);
    this.jobs.add(job);
    try {
      await this.turn(job.signal);
      return await this.runNow(task, job.signal);
    } finally {
      signal?.removeEventListener('abort', cancel);
      this.jobs.delete(job);
    }
  }

  cancelAll(): void {
    for (const job of [...this.jobs]) job.abort();
  }

  private turn(signal: AbortSignal): Promise<void> {
    return new Promise((begin, reject) => {
      const giveUp = () => {
        this.waiting.delete(begin);
        reject(new Error(this.cancelled));
      };
      if (signal.aborted) return giveUp();
      signal.addEventListener('abort', giveUp);
      this.waiting.add(begin);
      this.startWaiting();
    });
  }

  private async runNow<T>(task: Task<T>, signal: AbortSignal): Promise<T> {
    try {
      // Whoever made room may have given up this one too.
      if (signal.aborted) throw new Error(this.cancelled);
      return await task(signal);
    } finally {
      this.running -= 1;
      this.startWaiting();
    }
  }

  private startWaiting(): void {
    for (const begin of this.waiting) {
      if (this.running >= this.mostAtOnce) return;
      this.waiting.delete(begin);
      this.running += 1;
      begin();
    }
  }
}

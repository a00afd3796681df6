const tasks = new Map<string, (data: unknown) => Promise<void>>();

export function defineBackgroundTask(name: string, work: (data: unknown) => Promise<void>): void {
  tasks.set(name, work);
}

/** A page has no system that would run its tasks: they run as long as it is open. */
export function runBackgroundTask(name: string, data: unknown): void {
  void tasks.get(name)?.(data);
}

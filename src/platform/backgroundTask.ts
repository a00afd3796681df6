import * as TaskManager from 'expo-task-manager';

/** Names a piece of work that the system can run without any screen. A run that brings an error is left out. */
export function defineBackgroundTask(name: string, work: (data: unknown) => Promise<void>): void {
  TaskManager.defineTask(name, async ({ data, error }) => {
    if (!error) await work(data);
  });
}

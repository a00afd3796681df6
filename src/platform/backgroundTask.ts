import * as TaskManager from 'expo-task-manager';

/** Names a piece of work that the system can run without any screen. */
export function defineBackgroundTask(name: string, work: (data: unknown) => Promise<void>): void {
  TaskManager.defineTask(name, ({ data }) => work(data));
}

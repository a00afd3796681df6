import type { Circuit } from '../circuit/machine/call';
import type { Run } from './run';

/** What the phone's services know of the phone around them. */
export type Device = {
  circuit: Circuit;
  /** The app as it runs now, if it does. */
  run(): Run | undefined;
  isOnScreen(): boolean;
  /** Brings the app to the screen; one that has ended starts. */
  show(): void;
  /** Starts an app that has ended without a screen. */
  wake(): Promise<void>;
  /** Puts another window before the app until the work there is done; the app rests meanwhile. */
  behind<T>(work: () => Promise<T>): Promise<T>;
  /** Tells the app of something, if it runs. */
  emit(module: string, event: string, body: unknown): void;
};

import { runBackgroundTask } from './backgroundTask.web';
import type { Position } from './location';
import { currentPosition, locationPermission } from './location.web';
import type { Pace } from './locationUpdates';

/** A page hears only of moves; a phone tells where it is at every interval. */
export async function watchPosition(
  { milliseconds }: Pace,
  listener: (position: Position) => void,
): Promise<() => void> {
  const look = () => currentPosition().then(listener, () => {});
  void look();
  const timer = setInterval(look, milliseconds);
  return () => clearInterval(timer);
}

export async function isLocationOn(): Promise<boolean> {
  return true;
}

export async function locationReach(): Promise<number> {
  return (await locationPermission()).granted ? 2 : 0;
}

export async function askForBackgroundLocation(): Promise<boolean> {
  return (await locationPermission()).granted;
}

const running = new Map<string, () => void>();

/** Here a task goes on when its screen has closed, but not when the page has. */
export async function startPositionTask(task: string, pace: Pace): Promise<void> {
  const stop = await watchPosition(pace, (coords) => runBackgroundTask(task, { locations: [{ coords }] }));
  running.set(task, stop);
}

export async function stopPositionTask(task: string): Promise<void> {
  running.get(task)?.();
  running.delete(task);
}

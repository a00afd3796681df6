import * as Location from 'expo-location';
import { type Position, switchLocationOn } from './location';

/** How often positions come, and after which way at least. */
export type Pace = { milliseconds: number; meters: number };

/** What the phone shows as long as a task gets positions. */
export type TaskNotice = { title: string; body: string; colour: string };

const request = ({ milliseconds, meters }: Pace) => ({
  accuracy: Location.Accuracy.Balanced,
  timeInterval: milliseconds,
  distanceInterval: meters,
});

/**
 * Tells where the phone is, as long as the app is on screen, until the returned function is called. While the
 * phone's location is switched off nothing comes, and it goes on once that is on again.
 */
export async function watchPosition(pace: Pace, listener: (position: Position) => void): Promise<() => void> {
  const watch = await Location.watchPositionAsync(
    { ...request(pace), mayShowUserSettingsDialog: false },
    ({ coords: { latitude, longitude, accuracy } }) => listener({ latitude, longitude, accuracy }),
  );
  return () => watch.remove();
}

/** Whether the phone's location is switched on. */
export function isLocationOn(): Promise<boolean> {
  return Location.hasServicesEnabledAsync();
}

/** How much the phone lets the app know of its position: 0 nothing, 1 while it is on screen, 2 always. Asks nobody. */
export async function locationReach(): Promise<number> {
  if (!(await isLocationOn())) return 0;
  const answers = await Promise.all([
    Location.getForegroundPermissionsAsync(),
    Location.getBackgroundPermissionsAsync(),
  ]);
  return answers.filter(({ granted }) => granted).length;
}

let wasAsked = false;

/**
 * Asks for the position also while the app is closed; it may be known on screen already. For that question the phone
 * leaves the app for its settings: as long as the app runs, once is enough.
 */
export async function askForBackgroundLocation(): Promise<boolean> {
  const { granted } = await Location.getBackgroundPermissionsAsync();
  if (granted || wasAsked) return granted;
  wasAsked = true;
  return (await Location.requestBackgroundPermissionsAsync()).granted;
}

/** Gives a task positions from now on, also when the app is closed. */
export async function startPositionTask(task: string, pace: Pace, notice: TaskNotice): Promise<void> {
  if (!(await isLocationOn())) await switchLocationOn();
  // The system starts such a task without a word, and never gives it a position.
  if (!(await isLocationOn())) throw new Error('LOCATION_OFF');
  await Location.startLocationUpdatesAsync(task, {
    ...request(pace),
    pausesUpdatesAutomatically: false,
    showsBackgroundLocationIndicator: true,
    foregroundService: {
      notificationTitle: notice.title,
      notificationBody: notice.body,
      notificationColor: notice.colour,
    },
  });
}

/** Ends the positions of a task; one that gets none stays as it is. */
export async function stopPositionTask(task: string): Promise<void> {
  const isRunning = await Location.hasStartedLocationUpdatesAsync(task).catch(() => false);
  if (isRunning) await Location.stopLocationUpdatesAsync(task);
}

import type { Device } from '../device';
import type { Permissions } from './permissions';

/** Tells tasks of the app where the phone is: after LocationModule.kt and TaskService.java. */
export function createLocation({ circuit, isOnScreen, wake, emit }: Device, { ask, known }: Permissions) {
  let place = { latitude: 50.6405, longitude: 5.5719, accuracy: 12 };
  /** They go on when the app has ended. */
  const tasks = new Set<string>();
  let finished = () => {};

  const position = () => ({ coords: place, timestamp: circuit.now() });

  function need(isSo: boolean, otherwise: string) {
    if (!isSo) throw new Error(otherwise);
  }

  const modules = {
    ExpoLocation: {
      getForegroundPermissionsAsync: () => known('location'),
      requestForegroundPermissionsAsync: () => ask('location'),
      getBackgroundPermissionsAsync: () => known('location always'),
      requestBackgroundPermissionsAsync: () => ask('location always'),
      hasServicesEnabledAsync: async () => true,
      async getCurrentPositionAsync() {
        need((await known('location')).granted, 'Not authorized to use location services');
        return position();
      },
      watchPositionImplAsync: async () => {},
      removeWatchAsync: async () => {},
      async startLocationUpdatesAsync(task: string) {
        need((await known('location')).granted, 'Not authorized to use background location services');
        need(isOnScreen(), 'Foreground service cannot be started when the application is in the background');
        tasks.add(task);
      },
      hasStartedLocationUpdatesAsync: async (task: string) => tasks.has(task),
      stopLocationUpdatesAsync: async (task: string) => need(tasks.delete(task), `There is no task ${task}`),
    },
    ExpoTaskManager: { EVENT_NAME: 'task', notifyTaskFinishedAsync: async () => finished() },
  };

  /** Takes the phone somewhere else, and waits until the app has heard of it. The system starts one that has ended. */
  async function move(latitude: number, longitude: number) {
    place = { ...place, latitude, longitude };
    for (const taskName of tasks) {
      await wake();
      await new Promise<void>((resolve) => {
        finished = resolve;
        emit('ExpoTaskManager', 'task', { data: { locations: [position()] }, executionInfo: { taskName } });
      });
    }
  }

  return { modules, move };
}

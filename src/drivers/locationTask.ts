import { defineBackgroundTask } from '#/platform/backgroundTask';

export const DRIVER_LOCATION_TASK = 'zefo-driver-location';

// Nothing starts the task until drivers can go online; a position that arrives all the same is dropped.
defineBackgroundTask(DRIVER_LOCATION_TASK, async () => {});

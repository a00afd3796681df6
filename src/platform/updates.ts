import * as Updates from 'expo-updates';

/** How this launch came to its scripts; fixed until the app restarts. */
export type Launch = {
  embedded: boolean;
  enabled: boolean;
  updateId: string | null;
  channel: string | null;
  runtime: string | null;
  emergency: boolean;
  emergencyReason: string | null;
};

/** What the update client knows by now. */
export type UpdateState = {
  pending: boolean;
  available: boolean;
  checkError?: string;
  downloadError?: string;
};

export const launch: Launch = {
  // A package that takes no updates runs its own scripts, but says otherwise.
  embedded: Updates.isEmbeddedLaunch || !Updates.isEnabled,
  enabled: Updates.isEnabled,
  updateId: Updates.updateId,
  channel: Updates.channel,
  runtime: Updates.runtimeVersion,
  emergency: Updates.isEmergencyLaunch,
  emergencyReason: Updates.emergencyLaunchReason,
};

export function useUpdateState(): UpdateState {
  const { isUpdatePending, isUpdateAvailable, checkError, downloadError } = Updates.useUpdates();
  return {
    pending: isUpdatePending,
    available: isUpdateAvailable,
    checkError: checkError?.message,
    downloadError: downloadError?.message,
  };
}

export async function updateAvailable(): Promise<boolean> {
  return (await Updates.checkForUpdateAsync()).isAvailable;
}

export async function fetchUpdate(): Promise<void> {
  await Updates.fetchUpdateAsync();
}

export function reloadApp(): Promise<void> {
  return Updates.reloadAsync();
}

import type { Launch, UpdateState } from './updates';

export const launch: Launch = {
  embedded: true,
  enabled: false,
  updateId: null,
  channel: null,
  runtime: null,
  emergency: false,
  emergencyReason: null,
};

export function useUpdateState(): UpdateState {
  return { pending: false, available: false };
}

export async function updateAvailable(): Promise<boolean> {
  return false;
}

export async function fetchUpdate(): Promise<void> {
  throw new Error('A browser has no app updates.');
}

export async function reloadApp(): Promise<void> {
  location.reload();
}

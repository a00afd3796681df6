import { colours } from '#/ui/theme';
import type { DriverVehicle } from './lifecycle/driverCommands';
import type { DriverView } from './lifecycle/driverRecords';

type DriverStatus = DriverView['status'];

/** How somebody stands as a driver of a store. */
export const driverStatusLabel: Record<DriverStatus, string> = {
  none: 'Non candidato',
  pending: 'In attesa di approvazione',
  approved: 'Approvato',
  rejected: 'Candidatura rifiutata',
  removed: 'Rimosso',
  blocked: 'Bloccato',
};

/** They ride for the store now: it may know where they are. */
export function isOnline({ status, roleEnabled, declaredOnline }: DriverView): boolean {
  return status === 'approved' && roleEnabled && declaredOnline;
}

const grey = '#94a3b8';
const red = colours.danger;

export const driverStatusColour: Record<DriverStatus, string> = {
  none: grey,
  pending: '#f59e0b',
  approved: colours.good,
  rejected: red,
  removed: grey,
  blocked: red,
};

export const vehicleLabel: Record<DriverVehicle, string> = {
  scooter: 'Scooter',
  auto: 'Auto',
  bici: 'Bicicletta',
  piedi: 'A piedi',
};

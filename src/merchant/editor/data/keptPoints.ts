import { hexadecimal } from '#/core/kept/hexadecimal';
import { keptCommand } from '#/core/kept/keptCommand';
import { keptValue } from '#/core/kept/keptValue';
import type { StoreAccess } from '../../storeRequest';
import { type PointsSettingsCommand, pointsCommand } from './pointsSettings';

/** Where the phone keeps the settings that are being sent: one command for a store and whoever acts for it. */
export function pointsStore({ origin, actorId, storeId }: StoreAccess) {
  const scope = JSON.stringify([origin, actorId, storeId]);
  const kept = keptValue<PointsSettingsCommand>(`zefo.pvpoints.${hexadecimal(scope, 4)}`, {
    parse(saved) {
      const command = pointsCommand(JSON.parse(saved));
      if (command.storeId !== storeId) throw new Error('INVALID_SAVED_COMMAND');
      return command;
    },
    unreadable: 'stays',
  });
  return keptCommand(kept, 'OTHER_COMMAND_KEPT');
}

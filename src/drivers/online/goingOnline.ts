import { defaultDriverPreferences } from '../lifecycle/driverCommands';
import type { DriverView } from '../lifecycle/driverRecords';
import type { DriverStep } from './useDriverStanding';

/** Holds "yes" once the disclosure was accepted on this phone, whoever drives with it. */
export const DISCLOSURE_KEY = 'zefo.driver.location.disclosure.v1';

export const LOCATION_DISCLOSURE =
  'ZEFO raccoglie la tua posizione anche quando l’app è chiusa o lo schermo è spento, solo mentre sei online come driver. La usiamo per far seguire la consegna al punto vendita e al cliente. Si ferma quando vai offline. Non è usata per pubblicità né venduta.';

/** Whether the driver's preferences have to be sent before they can go online. */
export function needsPreferences({ preferences, preferencesReviewRequired }: DriverView): boolean {
  return preferences === null || preferencesReviewRequired;
}

/** What takes a driver online, each step made from what the one before it has changed. */
export function goOnlineSteps(merchantId: string): DriverStep[] {
  return [
    (view) => {
      if (!needsPreferences(view)) return undefined;
      const preferences = view.preferences ?? defaultDriverPreferences();
      return { action: 'preferences', merchantId, ...basisOf(view), preferences };
    },
    (view) => (view.declaredOnline ? undefined : declareOnline(view, merchantId, true)),
  ];
}

export function declareOnline(view: DriverView, merchantId: string, declaredOnline: boolean) {
  return { action: 'setOnline', merchantId, ...basisOf(view), declaredOnline } as const;
}

/** A command counts only for the standing on which it was built. */
export function basisOf({ requestKey, revision }: DriverView) {
  return { requestKey, expectedRevision: revision };
}

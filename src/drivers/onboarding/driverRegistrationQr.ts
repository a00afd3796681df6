import { anyUuid, object, oneOf } from '#/core/checks/check';
import { parsed } from '#/core/requests/parsed';

const registration = object({ type: oneOf('driver_registration'), merchantId: anyUuid });

/** The text of the code with which a store looks for drivers. */
export function driverStoreQrValue(merchantId: string): string {
  return JSON.stringify({ type: 'driver_registration', merchantId });
}

/** The store that such a code names, or null for any other text. */
export function parseDriverStoreQr(text: string): string | null {
  const content = parsed(text);
  return registration(content) ? content.merchantId.toLowerCase() : null;
}

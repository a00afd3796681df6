import { requireOptionalNativeModule } from 'expo';

/**
 * Keeps photos of tickets and of deliveries on the phone, and reads what is printed on them. Each scope (an
 * account at a store, a delivery) has photos of its own, and its last scan.
 */
export type TicketPhotos = {
  /** Keeps the photo and reads it. Gives the scan as JSON text; it is the scope's last one from then on. */
  recognize(uri: string, scope: string): Promise<string>;
  /** The scope's last scan as JSON text. */
  load(scope: string): Promise<string | null>;
  /** A kept photo as the base64 text of a JPEG. */
  sharedPhoto(scope: string, fingerprint: string): Promise<string>;
};

/** The app's own module (`modules/zefo-ticket`); null in a build that came without it. */
export const ZefoTicket: TicketPhotos | null = requireOptionalNativeModule<TicketPhotos>('ZefoTicket');

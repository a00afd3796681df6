import Constants from 'expo-constants';
import { apiOrigin } from './requests/origin';

/** What the build fixed: every value comes from the environment through the app configuration. */
const given: Record<string, unknown> = Constants.expoConfig?.extra?.zefo ?? {};

function setting(name: string): string {
  const value = given[name];
  return typeof value === 'string' ? value.trim() : '';
}

export const settings = {
  clientId: setting('clientId'),
  barredClientId: setting('barredClientId'),
  audience: setting('audience'),
  origin: apiOrigin(setting('apiOrigin')),
  providerHost: setting('providerHost'),
  enrollmentEnabled: setting('enrollment') !== 'false',
  transfer: setting('transfer') === 'true',
  commit: setting('commit'),
  version: Constants.expoConfig?.version ?? '',
  website: setting('website'),
  /** The circuit's pages there; a page without an address is not offered. */
  facebook: setting('facebook'),
  instagram: setting('instagram'),
  inviteOrigin: setting('inviteOrigin').replace(/\/+$/, ''),
  /** Where the hosted payment page stands; without it no payment page is opened. */
  checkoutHost: setting('checkoutHost'),
  /** Where the service stands that knows the ways by road; without it distances are as the crow flies. */
  routing: setting('routing').replace(/\/+$/, ''),
  company: {
    name: setting('companyName'),
    address: setting('companyAddress'),
    vat: setting('companyVat'),
    email: setting('companyEmail'),
    phone: setting('companyPhone'),
    privacyEmail: setting('privacyEmail'),
  },
};

export type Settings = typeof settings;

/** Whether this build may sign anyone in. */
export function isConfigured(build: Settings) {
  return (
    build.providerHost !== '' &&
    build.clientId !== '' &&
    build.audience !== '' &&
    build.origin !== null &&
    build.audience !== build.clientId &&
    build.clientId !== build.barredClientId
  );
}

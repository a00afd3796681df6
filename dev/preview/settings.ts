import { circuitOrigin } from '../circuit/machine/wire';
import { expo, output } from './expo';

export type Settings = Record<`ZEFO_${string}`, string>;

/** The build settings of the preview: made-up values, good for the local circuit alone. */
export const previewSettings: Settings = {
  ZEFO_API_ORIGIN: circuitOrigin,
  ZEFO_PROVIDER_HOST: 'accesso.zefo.test',
  ZEFO_CLIENT_ID: 'anteprima00000000000000000000001',
  ZEFO_BARRED_CLIENT_ID: 'anteprima00000000000000000000002',
  ZEFO_INVITE_ORIGIN: 'https://invito.zefo.test',
  ZEFO_CHECKOUT_HOST: 'pagamento.zefo.test',
  ZEFO_ROUTING_URL: `${circuitOrigin}/circuit`,
  ZEFO_WEBSITE: 'https://www.zefo.test',
  ZEFO_FACEBOOK: 'https://facebook.zefo.test',
  ZEFO_INSTAGRAM: 'https://instagram.zefo.test',
  ZEFO_COMPANY_NAME: 'ZEFO Anteprima',
  ZEFO_COMPANY_ADDRESS: 'Rue de l’Anteprima 1, 4000 Liège, Belgio',
  ZEFO_COMPANY_VAT: 'BE 0000.000.000',
  ZEFO_COMPANY_EMAIL: 'ciao@zefo.test',
  ZEFO_COMPANY_PHONE: '+32 4 000 00 00',
  ZEFO_PRIVACY_EMAIL: 'privacy@zefo.test',
  ZEFO_TRANSFER: 'true',
};

const configurations = new Map<string, Promise<string>>();

/** The app configuration, as JSON, that a build with these settings would carry. */
export function appConfig(settings: Settings): Promise<string> {
  const key = JSON.stringify(settings);
  const known = configurations.get(key) ?? output(expo(['config', '--type', 'public', '--json'], settings));
  configurations.set(key, known);
  return known;
}

import { settings } from '#/core/settings';

/** What the build doesn't tell shows as a place still to fill, never as an invented value. */
function told(value: string, place: string): string {
  return value || `[${place}]`;
}

const { company } = settings;

/** Who runs the circuit, as the legal documents name them. */
export const operator = {
  name: told(company.name, 'ragione sociale da indicare'),
  address: told(company.address, 'sede legale da indicare'),
  vat: told(company.vat, 'numero da indicare'),
  email: told(company.email, 'e-mail da indicare'),
  phone: told(company.phone, 'telefono da indicare'),
  privacyEmail: told(company.privacyEmail, 'e-mail per la privacy da indicare'),
};

/*
 * Reads a member's address book from the service, checks it, and prepares and sends changes to it.
 * What comes in passes through validateAddressView, which refuses the whole book if one entry is
 * wrong. What goes out starts as an AddressDraft, is trimmed and measured by addressPayload, is
 * wrapped with a request key into an AddressCommand, and is checked once more by addressCommand as
 * it is sent. The limits in mostCharacters hold in both directions.
 */
import {
  also,
  type Checked,
  coordinates,
  either,
  exactObject,
  flag,
  holding,
  list,
  nullable,
  object,
  oneOf,
  onlyFields,
  text,
} from '#/core/checks/check';
import { record, unwritable, uuid } from '#/core/checks/personalChecks';
import { CommandFailure, ownCommand } from '#/core/requests/confirmedCommand';
import { errorText } from '#/core/requests/errorText';
import type { GetToken, HttpClient } from '#/core/requests/exchange';
import { readAccountView } from '#/member/accountViews';
import { dataState } from '#/member/dataState';

/** The delivery addresses that the circuit keeps for a member; the shop's own book stays on the phone. */
export const ADDRESS_LIMIT = 20;

/**
 * Saved addresses are measured against these on reading, typed ones after trimming. Every key must
 * also name a text field of AddressDraft, because addressPayload looks the draft up by it.
 */
export const mostCharacters = { label: 40, address: 250, city: 100, postalCode: 20, phone: 40, notes: 500 };

/**
 * Doubles as the list of fields that validateAddressView lets through, so a field added here is
 * both checked and handed on.
 */
const addressFields = {
  id: uuid,
  label: text(mostCharacters.label),
  address: text(mostCharacters.address),
  city: text(mostCharacters.city),
  postalCode: text(mostCharacters.postalCode),
  phone: text(mostCharacters.phone),
  notes: text(mostCharacters.notes),
  latitude: nullable(coordinates.latitude),
  longitude: nullable(coordinates.longitude),
  isDefault: flag,
};
/**
 * A place has both coordinates or neither: latitude 50.6 with longitude null compares false with
 * true, and the address is refused.
 */
const savedAddress = also(
  object(addressFields),
  ({ latitude, longitude }) => (latitude === null) === (longitude === null),
);

export type PersonalAddress = Checked<typeof savedAddress>;

const viewFields = {
  accountId: uuid,
  state: dataState,
  addresses: list(savedAddress, ADDRESS_LIMIT),
};
/**
 * An empty book passes in whatever state dataState takes. One with addresses must be 'ready' and
 * have exactly one default, so two defaults are refused just as none are.
 */
const view = also(object(viewFields), ({ state, addresses }) => {
  if (addresses.length === 0) return true;
  return state === 'ready' && addresses.filter(({ isDefault }) => isDefault).length === 1;
});

export type PersonalAddressView = Checked<typeof view>;

export function validateAddressView(value: unknown): PersonalAddressView {
  if (!view(value)) throw new Error('INVALID_ADDRESS_RESPONSE');
  // The check tolerates unknown fields, so they are dropped here from each entry as well as from
  // the view. The cleaned list comes after the spread, or the unstripped one would stand.
  const addresses = value.addresses.map((address) => onlyFields(addressFields, address));
  return { ...onlyFields(viewFields, value), addresses };
}

export function readAddresses(
  origin: string,
  getToken: GetToken,
  signal: AbortSignal,
  request?: HttpClient,
): Promise<PersonalAddressView> {
  const parameters = { view: 'addresses' };
  return readAccountView(origin, getToken, signal, parameters, validateAddressView, request, 400_000);
}

/**
 * These words are the stored values themselves. 'Casa' is also compared or filled in literally by
 * addressLabelIcon, emptyAddressDraft, addressPayload and homeAddressCommand, so a change of
 * wording has to reach them all.
 */
export const addressLabels = ['Casa', 'Lavoro', 'Altro'];

/**
 * A label may be free text of up to 40 characters, so whatever is neither 'Casa' nor 'Lavoro' gets
 * the pin, not just 'Altro'.
 */
export function addressLabelIcon(label: string): string {
  if (label === 'Casa') return 'Home';
  return label === 'Lavoro' ? 'Briefcase' : 'MapPin';
}

/** An address as its form holds it. */
export type AddressDraft = Pick<
  PersonalAddress,
  'label' | 'address' | 'city' | 'postalCode' | 'phone' | 'notes' | 'isDefault'
>;

export const emptyAddressDraft = (isDefault: boolean): AddressDraft => ({
  label: 'Casa',
  address: '',
  city: '',
  postalCode: '',
  phone: '',
  notes: '',
  isDefault,
});

/**
 * Leaves out the id and the coordinates, which the form doesn't edit; they have to be taken from
 * the entry itself when the payload is made.
 */
export function draftFromAddress(entry: PersonalAddress): AddressDraft {
  const { label, address, city, postalCode, phone, notes, isDefault } = entry;
  return { label, address, city, postalCode, phone, notes, isDefault };
}

/** An address as it is sent. */
export type AddressPayload = {
  label: string;
  address: string;
  city: string;
  /**
   * Spelt differently from the postalCode that is read, as is is_default; a comparison of the two
   * shapes has to pair them by hand.
   */
  postal_code: string;
  phone: string;
  notes: string;
  is_default: boolean;
  latitude: number | null;
  longitude: number | null;
};

/** Fails with "INVALID_ADDRESS" for what the book does not take. */
export function addressPayload(
  draft: AddressDraft,
  position?: Pick<PersonalAddress, 'latitude' | 'longitude'>,
): AddressPayload {
  const trimmed = (field: keyof typeof mostCharacters) => {
    const typed = draft[field].trim();
    // The length is that of the trimmed text, so 250 characters between two spaces still fit the
    // address. The unwritable characters are looked for in the raw text, before trimming can take
    // one away.
    if (typed.length > mostCharacters[field] || unwritable.test(draft[field]))
      throw new Error('INVALID_ADDRESS');
    return typed;
  };
  // A label of spaces trims to '' and becomes 'Casa', which takes `||`. The coordinates use `??`
  // instead, so that a latitude of 0 is kept and only a missing one becomes null.
  const payload = {
    label: trimmed('label') || 'Casa',
    address: trimmed('address'),
    city: trimmed('city'),
    postal_code: trimmed('postalCode'),
    phone: trimmed('phone'),
    notes: trimmed('notes'),
    is_default: draft.isDefault,
    latitude: position?.latitude ?? null,
    longitude: position?.longitude ?? null,
  };
  // Only the address line is required; the city, postal code, phone and notes may be empty. Spaces
  // alone count as empty, since trimming came first.
  if (payload.address === '') throw new Error('INVALID_ADDRESS');
  return payload;
}

export class AddressError extends CommandFailure {
  override name = 'AddressError';
}

/**
 * A save without an id adds an address, one with an id changes it. The request key belongs to the
 * command, so sending the same command again repeats the key.
 */
export type AddressCommand =
  | { requestKey: string; action: 'save'; id?: string; address: AddressPayload }
  | { requestKey: string; action: 'delete'; id: string };

// What stands in the address was checked when it was made.
const command = either(
  exactObject({ requestKey: uuid, action: oneOf('save'), address: record }),
  exactObject({ requestKey: uuid, action: oneOf('save'), id: uuid, address: record }),
  exactObject({ requestKey: uuid, action: oneOf('delete'), id: uuid }),
);

export function addressCommand(value: unknown): AddressCommand {
  if (!command(value)) throw new AddressError('INVALID_SAVED_COMMAND');
  // The check takes the address merely as a record, which says less than AddressPayload; hence the
  // cast.
  return value as AddressCommand;
}

/** Changes the book. Which address is the default afterwards is told by the next reading. */
export async function sendAddressCommand(
  origin: string,
  getToken: GetToken,
  value: AddressCommand,
  request?: HttpClient,
): Promise<{ action: AddressCommand['action'] }> {
  // A malformed command rejects here, before anything is sent.
  const body = addressCommand(value);
  return ownCommand({
    origin,
    path: '/api/mobile/v1/personal-address',
    getToken,
    body,
    request,
    ms: 15_000,
    confirmation: holding({ action: body.action }),
    unavailable: 'PERSONAL_ADDRESS_UNAVAILABLE',
    Failure: AddressError,
  });
}

/**
 * Keyed by error code. The 20 in the ADDRESS_LIMIT sentence is written out, so it has to change
 * together with the constant.
 */
const texts = {
  UNAUTHENTICATED: 'Accesso scaduto. Esci e accedi di nuovo.',
  INVALID_ADDRESS: 'Controlla i dati: l’indirizzo è obbligatorio e i campi hanno una lunghezza massima.',
  ADDRESS_NOT_FOUND: 'Indirizzo non trovato: aggiorna la schermata.',
  ADDRESS_LIMIT: 'Puoi salvare al massimo 20 indirizzi.',
  NETWORK_PROFILE_REQUIRED: 'Serve un profilo rete collegato al tuo account.',
  RESULT_UNKNOWN: 'Nessuna risposta dal servizio. Riprova: l’operazione non verrà ripetuta due volte.',
  PERSONAL_ADDRESS_UNAVAILABLE: 'Gli indirizzi salvati non sono ancora attivi su questo servizio.',
};

export function addressMessage(error: unknown): string {
  return errorText(error, texts, 'Servizio non disponibile. Riprova.');
}

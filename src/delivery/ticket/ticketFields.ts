/*
 * Picks an order's details out of a ticket's text, mostly by the labels at the start of its lines.
 * Each line is tried as phone, address and amount and gives null where it doesn't fit; the values
 * left over must come to exactly one. Name and reference take the first line that fits instead,
 * and the e-mail address needs no label.
 */
import { decimalEuros } from '#/core/formats/money';
/** What a printed ticket says of its order; "" for whatever it doesn't say, or doesn't say for sure. */
export type TicketFields = {
  phone: string;
  address: string;
  /** In euros with a point and two decimals. */
  amount: string;
  name: string;
  reference: string;
  email: string;
};

/**
 * The longer totale stands before total: as the rest is optional, total would match first and
 * leave an e in front of the amount, which ticketAmount refuses.
 */
const amountLabel =
  /^(?:(?:totale|total)(?:\s+(?:tvac|ttc|tva|incl)\.?)?|totaal|à payer|a payer|amount due)\s*[:=]?\s*/i;

const phoneWord = '(?:téléphone|tél|telefono|tel|phone|gsm|mobile)';
const customerWord = '(?:cliente|client|customer)';
/**
 * A bare Tel: may be the store's own, so the label has to name the customer too.
 */
const phoneLabel = new RegExp(
  `^(?:${phoneWord}\\s+(?:du\\s+)?${customerWord}|${customerWord}\\s+${phoneWord})\\s*[:=]?`,
  'i',
);

const addressLabel =
  /^(?:adresse\s+de\s+livraison|adresse\s+(?:du\s+)?client|indirizzo\s+di\s+consegna|indirizzo(?:\s+cliente)?|(?:delivery|customer)\s+address|leveradres)\s*[:=]\s*/i;
/**
 * Below an address label that stands alone, these words show that the next line is another entry.
 * The lookahead lets Telemark 12 through although it begins with tel.
 */
const otherLabel =
  /^(?:total|totale|totaal|client|cliente|customer|tel|tél|phone|gsm|ticket|commande)(?![A-Za-z0-9_])/i;
const postcodeLine = /^\d{4,6}\s+[A-Za-zÀ-ÿ]/;
const onlyTown = /^\d{4,6}\s+\D+$/;

const nameLine = /^(?:cliente|client|customer|naam|nom)\s*:\s*([\s\S]{2,100})$/i;
const referenceLine =
  /^(?:ticket|commande|order|receipt|bestelnummer)\s*(?:n°|no|n\.|n|#)?\s*[:#]\s*([\w./-]{1,80})$/i;
const emailAddress = /[A-Za-z0-9._%+-]+@[A-Za-z0-9.-]+\.[A-Za-z]{2,}/;

/** One amount of money in cents, from 1 cent to 50,000 euros; null for any other text. */
export function ticketAmount(text: string): number | null {
  const bare = text.replace(/[€\s]/g, '');
  let plain = bare.replace(',', '.');
  if (/^\d{1,3}(\.\d{3})+,\d{2}$/.test(bare)) plain = bare.replaceAll('.', '').replace(',', '.');
  else if (/^\d{1,3}(,\d{3})+\.\d{2}$/.test(bare)) plain = bare.replaceAll(',', '');
  else if (!/^\d{1,5}([.,]\d{2})?$/.test(bare)) return null;
  // Both parts are counted as integers, so no fraction gets rounded: 1.234,50 is 1234.50 by now
  // and gives 1234 * 100 + 50 = 123450.
  const [whole, fraction = '00'] = plain.split('.');
  const cents = Number(whole) * 100 + Number(fraction);
  return cents > 0 && cents <= 5_000_000 ? cents : null;
}

/** Reads a ticket's text. Where it names two amounts, phones or addresses, none is taken. */
export function ticketFields(text: string): TicketFields {
  // Trimming also drops carriage returns, and with the blank lines gone place + 1 is the next line
  // that has print on it.
  const lines = text
    .slice(0, 20_000)
    .split('\n')
    .map((line) => line.trim())
    .filter(Boolean);
  return {
    phone: onlyOne(lines.map(phoneIn)),
    address: onlyOne(lines.map((_, place) => addressAt(lines, place))),
    amount: onlyOne(lines.map((_, place) => amountAt(lines, place))),
    name: firstIn(lines, nameLine),
    reference: firstIn(lines, referenceLine),
    email: emailAddress.exec(text)?.[0].toLowerCase() ?? '',
  };
}

/**
 * The set folds equal values: 12,50 and € 12.50 both arrive as 12.50 and count as one total. A
 * label with an unreadable value gives null and doesn't spoil the others.
 */
function onlyOne(candidates: (string | null)[]): string {
  const found = new Set(candidates.filter((candidate) => candidate !== null));
  return found.size === 1 ? ([...found][0] as string) : '';
}

function firstIn(lines: string[], pattern: RegExp): string {
  for (const line of lines) {
    const found = pattern.exec(line)?.[1];
    if (found) return found.trim();
  }
  return '';
}

/** What follows a label at the start of a line; null when the line has no such label. */
function afterLabel(line: string, label: RegExp): string | null {
  const [found] = label.exec(line) ?? [];
  return found === undefined ? null : line.slice(found.length);
}

function amountAt(lines: string[], place: number): string | null {
  const value = afterLabel(lines[place] ?? '', amountLabel);
  if (value === null) return null;
  // Only an empty value sends the search to the next line: after 18,50 EUR, an 18,50 below it is
  // not taken.
  const cents = ticketAmount(value || (lines[place + 1] ?? ''));
  return cents === null ? null : decimalEuros(cents);
}

function phoneIn(line: string): string | null {
  const phone = afterLabel(line, phoneLabel)?.replace(/[\s().-]/g, '');
  return phone && /^\+?\d{8,15}$/.test(phone) ? phone : null;
}

function addressAt(lines: string[], place: number): string | null {
  const value = afterLabel(lines[place] ?? '', addressLabel);
  if (value === null) return null;
  // After a label that stands alone the street is the next line and the town the one below it;
  // otherwise the next line may be the town. It is joined on only when it begins with a postcode.
  const [street = '', town = ''] = value ? [value, lines[place + 1]] : lines.slice(place + 1);
  const address = postcodeLine.test(town) ? `${street}, ${town}` : street;
  const isAddress =
    address.length <= 400 &&
    /[A-Za-zÀ-ÿ]/.test(address) &&
    /\d/.test(address) &&
    !otherLabel.test(address) &&
    !onlyTown.test(address);
  return isAddress ? address : null;
}

export const legalForms = ['SRL', 'SA', 'SPRL', 'SC', 'Indipendente', 'Altro'];

export const pvCategories = ['pizzeria', 'ristorante', 'gelateria', 'bar', 'pasticceria', 'altro'];

export const categoryEmoji: Record<string, string> = {
  pizzeria: '🍕',
  ristorante: '🍽️',
  gelateria: '🍦',
  bar: '☕',
  pasticceria: '🧁',
  altro: '🏪',
};

export function emojiOf(category: string): string {
  return Object.hasOwn(categoryEmoji, category) ? (categoryEmoji[category] as string) : '🏪';
}

/** A store as the member who wants to open it describes it. */
export type PvApplicationForm = {
  store_name: string;
  business_name: string;
  legal_form: string;
  vat_number: string;
  company_number: string;
  owner_name: string;
  address: string;
  city: string;
  postal_code: string;
  phone: string;
  email: string;
  category: string;
  accepts_delivery: boolean;
  iban: string;
};

export type ApplicationErrors = Partial<Record<keyof PvApplicationForm, string>>;

export function emptyApplication(known?: { name: string; phone: string }): PvApplicationForm {
  return {
    store_name: '',
    business_name: '',
    legal_form: '',
    vat_number: 'BE',
    company_number: '',
    owner_name: known?.name ?? '',
    address: '',
    city: '',
    postal_code: '',
    phone: known?.phone ?? '',
    email: '',
    category: '',
    accepts_delivery: false,
    iban: '',
  };
}

const needed = [
  'store_name',
  'business_name',
  'legal_form',
  'owner_name',
  'address',
  'city',
  'postal_code',
  'phone',
  'email',
  'category',
] as const;

/** What is wrong with each field; nothing when the application can go on. */
export function validateApplication(form: PvApplicationForm, personalEmail?: string): ApplicationErrors {
  const errors: ApplicationErrors = {};
  for (const name of needed) if (form[name] === '') errors[name] = 'Obbligatorio';
  const { vat_number, company_number } = withPlainNumbers(form);
  if (!/^BE\d{10}$/.test(vat_number)) errors.vat_number = 'Formato: BE + 10 cifre';
  if (!/^\d{10}$/.test(company_number)) errors.company_number = 'Formato: 10 cifre';
  if (form.email && form.email.toLowerCase() === personalEmail?.toLowerCase()) {
    errors.email = "Usa un'email aziendale diversa da quella personale";
  }
  return errors;
}

/** The two numbers without the blanks that people group their digits with. */
export function withPlainNumbers(form: PvApplicationForm): PvApplicationForm {
  const plain = (number: string) => number.replace(/\s/g, '');
  return {
    ...form,
    vat_number: plain(form.vat_number),
    company_number: plain(form.company_number),
  };
}

/** Belgian VAT numbers carry the enterprise's own; older ones lack its first zero. */
export function companyNumberFromVat(vat: string): string | null {
  const digits = vat.replace(/\s/g, '').replace('BE', '').replaceAll('.', '');
  return /^\d{9,10}$/.test(digits) ? digits.padStart(10, '0') : null;
}

/** The enterprise number follows the VAT number until somebody types another one. */
export function withVatNumber(form: PvApplicationForm, vat_number: string): PvApplicationForm {
  const { company_number } = form;
  const follows = company_number === '' || company_number === companyNumberFromVat(form.vat_number);
  return {
    ...form,
    vat_number,
    company_number: follows ? (companyNumberFromVat(vat_number) ?? '') : company_number,
  };
}

/** How many applications are decided well, and how many not yet. */
export function applicationCounts(applications: readonly { status: string }[]) {
  const count = (status: string) => applications.filter((one) => one.status === status).length;
  return { approved: count('approved'), pending: count('pending') };
}

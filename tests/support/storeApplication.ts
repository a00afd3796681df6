import { PV_CONSENT_ITEMS } from '../../src/merchant/application/consents';
import type { Phone } from './browser';

/** A member's applications with a store, from the tabs. */
export async function openApplications({ press }: Phone): Promise<void> {
  await press('Altro');
  await press('Aggiungi negozio');
}

const fields: Record<string, string> = {
  'Nome negozio *': 'Forno Giulia',
  'Ragione sociale *': 'Forno Giulia SRL',
  'Numero TVA * (BE0123456789)': 'BE 0123 456 789',
  'Nome del titolare *': 'Giulia Ferrari',
  'Indirizzo *': 'Rue Neuvice 18',
  'Città *': 'Liège',
  'CAP *': '4000',
  'Telefono *': '+32 470 41 28 16',
  'Email aziendale *': 'ciao@fornogiulia.test',
};

/** Fills in all three steps, up to the button that sends them. */
export async function applyWithStore({ press, type, sees }: Phone): Promise<void> {
  for (const [label, text] of Object.entries(fields)) await type(label, text);
  await press('SRL');
  await press('🍕 pizzeria');
  await press('Avanti');
  for (const { text, required } of PV_CONSENT_ITEMS) if (required) await press(text);
  await press('Avanti');
  await sees('Numero BCE: 0123456789');
}

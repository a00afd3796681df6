import { onAndroid } from './support/onAndroid';

onAndroid(
  'a new person comes in, though Android ends the app behind the provider’s page',
  async (phone) => {
    const { press, type, sees } = phone;
    await press('Accedi');
    const page = await phone.providerPage();
    phone.end();
    await page.choose('Davide Conti');
    await sees('Benvenuto in ZEFO');
    await type('Nome', 'Davide');
    await type('Cognome', 'Conti');
    await type('Telefono', '0470 99 88 77');
    await press('Continua');
    await press('Attiva tutto');
    await sees('Bentornato');

    await phone.restart();
    await sees('Bentornato');
    await phone.seesNo('Attiva tutto');
  },
  { permissions: false },
);

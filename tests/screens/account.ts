import { screens } from '../shots';

screens('account', async (phone, shot) => {
  const { page, press, sees } = phone;
  await phone.signIn('Marco Esposito');
  await press('Altro');
  await sees('Punto vendita');
  await shot('01-owner', { height: 1300 });
  await page.getByLabel('Tasti veloci', { exact: true }).first().click();
  await shot('02-quick-tools', { height: 1900 });
  await press('Marco Esposito');
  await sees('Informazioni Personali & Foto');
  await shot('03-profile', { height: 3000 });
  await phone.type('PERSONE IN FAMIGLIA', '40');
  await phone.type('DATA DI NASCITA', '14/05/1988');
  await press('Salva modifiche');
  await sees(/da correggere/);
  await shot('04-errors', { height: 3000 });
  await phone.type('PERSONE IN FAMIGLIA', '4');
  await phone.type('DATA DI NASCITA', '1988-05-14');
  phone.circuit.fail({ path: 'personal-profile', kind: 'refused', status: 503 });
  await press('Salva modifiche');
  await sees(/non ancora confermata/);
  await shot('05-unanswered', { height: 3000 });
});

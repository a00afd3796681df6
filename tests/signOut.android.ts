import assert from 'node:assert/strict';
import { onAndroid, signOut } from './support/onAndroid';

onAndroid('whoever comes back before the provider has answered is signed out all the same', async (phone) => {
  const { press, sees } = phone;
  await phone.signIn('Giulia Ferrari');
  await signOut(phone, 'Giulia Ferrari');
  await phone.providerPage();
  await phone.comeBack();
  await sees('Accedi a ZEFO');
  await phone.signIn('Marco Esposito');
  await press('Altro');
  await sees('Marco Esposito');
});

onAndroid('an error while drawing is told at the next start', async (phone) => {
  const { press, sees } = phone;
  await phone.signIn('Marco Esposito');
  await sees('Bentornato');
  phone.breakView('RNSVGSvgViewAndroid');
  await press('Tasti veloci');
  assert.match(await phone.crashed(), /RNSVGSvgViewAndroid/);
  await phone.restart();
  await sees('L’app si era chiusa per un errore');
});

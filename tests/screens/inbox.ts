import { screens } from '../support/shots';

screens('inbox', async ({ signIn, press, sees }, shot) => {
  await signIn('Marco Esposito');
  await press('Altro');
  await press(/^Notifiche/);
  await press(/^Preferenze di ricezione/);
  await press('Non disturbare di notte');
  await sees(/Attivo/);
  await shot('01-inbox', { height: 2000 });
});

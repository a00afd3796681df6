import { sendSample } from '../dev/circuit/machine/samplePushes';
import { onAndroid } from './support/onAndroid';

onAndroid('a push opens its conversation, in an app that runs and in one that has ended', async (phone) => {
  const { circuit, press, type, sees } = phone;
  const giulia = circuit.person('Giulia Ferrari');
  await phone.signIn(giulia.name);
  await sees('Bentornato');
  sendSample(circuit, giulia, 'network_chat_message');
  await phone.openPush('Luca Moretti');
  await sees('Stasera sono di turno.');
  await type('Scrivi un messaggio', 'Arrivo!');
  await press('Invia');
  await sees('Arrivo!');
  await press('Foto dalla galleria');
  await phone.back();
  await sees('📷 Foto');

  phone.end();
  sendSample(circuit, giulia, 'network_chat_message');
  await phone.openPush('Luca Moretti');
  await sees('Arrivo!');
});

import assert from 'node:assert/strict';
import { activeDriver } from '../dev/circuit/town/drivers';
import { pizzeria } from '../dev/circuit/town/stores';
import { onAndroid, signOut } from './support/onAndroid';

onAndroid('a driver’s position goes on without a screen, and ends with their sign-out', async (phone) => {
  const { circuit, press, sees } = phone;
  const { userId } = circuit.person('Karim Benali');
  const position = () => activeDriver(userId, pizzeria.id, circuit)?.position?.latitude;
  await phone.signIn('Karim Benali');
  await press('Altro');
  await press(/^Driver/);
  await sees('Consegne live');
  await press('Offline');
  await press('Accetto');
  await sees('GPS attivo');
  phone.end();
  await phone.move(50.647, 5.581);
  assert.equal(position(), 50.647);

  await phone.restart();
  await sees('Bentornato');
  await signOut(phone, 'Karim Benali');
  await phone.signIn('Giulia Ferrari');
  circuit.requests.length = 0;
  await phone.move(50.651, 5.579);
  assert.deepEqual(
    circuit.requests.filter(({ text }) => text.includes('"report"')),
    [],
  );
});

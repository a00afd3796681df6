import assert from 'node:assert/strict';
import { ordersOf, transition } from '../dev/circuit/areas/shop/orders';
import { changePayment, paymentById } from '../dev/circuit/areas/shop/payments';
import { atLunch } from '../dev/testing/clock';
import { onAndroid, signOut } from './support/onAndroid';

onAndroid(
  'an order outlives the app, and its payment leads back to it once',
  async (phone) => {
    const { circuit, press, type, sees } = phone;
    await phone.signIn('Giulia Ferrari');
    await press('Ordina');
    await sees('Aperti ora');
    await press('Pizzeria Vesuvio');
    await type('Cerca nel menu', 'diavola');
    await press('Aggiungi');
    await sees('Aggiunto');
    await press(/^Vedi Carrello/);
    await press('Paga ora');
    await press(/^Conferma Ordine/);
    circuit.fail({ action: 'create', kind: 'late', milliseconds: 500 });
    await press('Confermo');
    await phone.restart();
    await sees('Ordine da verificare');
    await press('Ordina');
    await press('Riprendi carrello');
    await press('Riprendi lo stesso invio');

    const address = await phone.opened();
    phone.end();
    const payment = paymentById(address.split('/').at(-1) ?? '', circuit);
    assert.ok(payment);
    changePayment(payment, 'paid');
    await phone.follow('zarorevo://orders');
    await sees('In attesa di conferma dal negozio…');
    const [order] = ordersOf(circuit);
    transition(circuit.person('Marco Esposito'), order?.id, 'accepted', circuit);
    await sees('Ordine confermato. La preparazione inizierà a breve.');
    await phone.seesNo('In attesa di conferma dal negozio…');

    await signOut(phone, 'Giulia Ferrari');
    await phone.signIn('Luca Moretti');
    await sees('Bentornato');
  },
  { at: atLunch },
);

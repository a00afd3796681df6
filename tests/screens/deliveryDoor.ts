import { markerOf, openDriverArea } from '../support/drivers';
import { atLunch } from '../support/shopOrders';
import { screens } from '../support/shots';
import { openTool } from '../support/storeTool';

const small = { height: 640, width: 360 };

screens(
  'deliveryDoor',
  async (phone, shot) => {
    const { circuit, press, sees, type } = phone;
    await phone.signIn('Karim Benali');
    await phone.page.context().grantPermissions(['camera']);
    await phone.pointCameraAt('La porta di casa');
    await openDriverArea(phone);
    await press('Incassa con QR');
    await sees('In attesa del pagamento…');
    await shot('01-payment');
    await shot('01-payment-small', small);
    circuit.fail({ action: 'refreshOnline', kind: 'unreachable' });
    await phone.pass(0.1);
    await sees(/^Pagamento non confermato/);
    await shot('02-payment-unsure', small);
    await press('Chiudi');

    await press('Segnala problema');
    await press('Cliente assente');
    await type('Descrizione del problema', 'Nessuno risponde al citofono');
    await shot('03-issue', small);
    await press('Annulla');
    await press('Foto prova di consegna');
    await phone.button('Scatta foto').isEnabled();
    await shot('04-proof-camera', small);
    await press('Scatta foto');
    await sees('Salva prova di consegna');
    await shot('05-proof-shot');
    await press('Chiudi');

    await press('Altri strumenti');
    await press('Guadagni');
    await sees('Guadagno di oggi');
    await press(/^Andamento/);
    await press(/Rue Saint-Laurent/);
    await shot('06-earnings', { height: 1700 });
    await shot('06-earnings-small', small);

    await phone.restart();
    await press('Altro');
    await press('Français');
    await press(/^Livreur/);
    await press('Encaisser par QR');
    await sees('En attente du paiement…');
    await shot('07-french-payment', small);
  },
  { at: atLunch, holdsClock: true },
);

screens(
  'deliveryDoorStore',
  async (phone, shot) => {
    const { page, press, sees, type } = phone;
    await phone.signIn('Marco Esposito');
    await openTool(phone, 'Operazioni', 'Consegne');
    const marker = markerOf(phone, 'Paolo Rinaldi');
    await marker.click();
    await page.getByText('DRIVER IN VIAGGIO ORA').scrollIntoViewIfNeeded();
    await shot('01-map');
    await press('Guadagni e storico ZEFO');
    await sees('Guadagno di oggi');
    await press('Tutto lo storico');
    await sees(/^Tutte le corse/);
    await shot('02-earnings', { height: 1700 });
    await press('Indietro');
    await press('Cliente: QR o storico');
    await type('Nome o telefono cliente', 'greco');
    await press('Cerca nello storico');
    await sees('Usa questi dati');
    await shot('03-customer');
  },
  { at: atLunch },
);

import { atLunch } from './support/shopOrders';
import { openTool } from './support/storeTool';
import { walk } from './support/walk';

walk(
  'an owner changes all that a store tells about itself, and members see it',
  async (owner) => {
    const { press, type, sees, page } = owner;
    await owner.signIn('Marco Esposito');
    await openTool(owner, 'Gestione', 'Dati');
    await sees('Pizzeria Vesuvio · revisione 1');
    await type('Telefono', '+32 4 222 00 00');
    await press('Salva configurazione');
    await sees(/revisione 2/);

    await press('Rimuovi orari');
    await press('Imposta orari settimanali');
    await press('Salva orari');
    await sees(/revisione 3/);

    await type('Via e civico', 'Guillemins 4');
    await press('Rue des Guillemins 4, 4000 Liège');
    await press('Salva posizione');
    await sees('Posizione salvata.');
    await sees(/revisione 4/);

    await page.getByRole('button', { name: '2 ore' }).first().click();
    await sees(/^In pausa fino alle 14:/);
    await sees(/revisione 5/);

    await type('Cashback totale erogato (%)', '40');
    await press('Salva impostazioni punti');
    await sees(/^Confermi le nuove impostazioni/);
    await press('Conferma impostazioni punti');
    await sees('Impostazioni punti salvate.');

    const member = await owner.another();
    await member.signIn('Giulia Ferrari');
    await member.press('Ordina');
    await member
      .button('Pizzeria Vesuvio')
      .filter({ hasText: 'Aperto ora' })
      .filter({ hasText: 'Consegne in pausa' })
      .filter({ hasText: '8%' })
      .waitFor();
  },
  { at: atLunch },
);

walk('points settings whose answer got lost wait for their owner, and count once', async (owner) => {
  const { circuit, press, type, sees, seesNo, restart } = owner;
  await owner.signIn('Marco Esposito');
  await openTool(owner, 'Gestione', 'Dati');
  await type('Ordine minimo per usare NB (€)', '12,5');
  await press('Salva impostazioni punti');
  circuit.fail({ action: 'savePointsSettings', kind: 'lost' });
  await press('Conferma impostazioni punti');
  await sees(/^Esito non confermato/);
  await restart();
  await openTool(owner, 'Gestione', 'Dati');
  await sees('25% / 50% / 12.5 €');
  await press('Verifica invio impostazioni');
  await sees('Impostazioni punti salvate.');
  await press('Ricarica impostazioni punti');
  await sees('Salva impostazioni punti');
  await seesNo('Invio da verificare');
});

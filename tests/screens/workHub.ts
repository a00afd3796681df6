import { atLunch } from '../support/shopOrders';
import { screens } from '../support/shots';

screens(
  'workHub',
  async (worker, shot) => {
    const { press, sees } = worker;
    await worker.signIn('Luca Moretti');
    await press('Altro');
    await press('Turni');
    await sees('Guadagno stimato');
    await shot('01-clock');
    await press('Turni');
    await sees('Ultimi Turni');
    await shot('02-shifts', { height: 1700 });
    await worker.page.getByText(/ → /).first().click();
    await sees('Dettaglio turno');
    await shot('03-shift');
    for (const [name, tab] of [
      ['04-open', 'Aperti'],
      ['05-swap', 'Scambi'],
      ['06-apply', 'Richieste'],
    ] as const) {
      await press(tab);
      await sees(/^Lettura: /);
      await shot(name, { height: 1200 });
    }
  },
  { at: atLunch },
);

screens(
  'workHub-fr',
  async (worker, shot) => {
    const { page, press, sees } = worker;
    await worker.signIn('Emma Dubois');
    await press('Altro');
    await press('Français');
    await page.getByRole('radio', { name: 'Français', checked: true }).waitFor();
    await press('Démarrer le service');
    await press('Mon service');
    await sees('Prêt à commencer ?');
    await shot('01-clock', { width: 360 });
    await press('Services');
    await shot('02-shifts', { width: 360, height: 1500 });
  },
  { at: atLunch },
);

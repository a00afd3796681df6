import assert from 'node:assert/strict';
import { people } from '../dev/circuit/town/people';
import { openMenu } from './support/shopOrders';
import { type Phone, walk } from './support/walk';

const tabs = ['Home', 'Ordina', 'Chat', 'Rete', 'Altro'];

const isOn = ({ page }: Phone, tab: string) =>
  page.getByRole('tab', { name: tab, selected: true }).last().waitFor();

walk(
  'without settings nobody can sign in',
  async ({ button, sees }) => {
    await sees('Accedi a ZEFO');
    assert.equal(await button('Accesso in preparazione').isDisabled(), true);
  },
  { settings: {} },
);

for (const { name } of people.filter(({ linked }) => linked)) {
  walk(`${name} signs in and opens every tab`, async (phone) => {
    await phone.start();
    await phone.signIn(name);
    for (const tab of tabs) {
      await phone.press(tab);
      await isOn(phone, tab);
    }
  });
}

walk('a sign-in outlives a reload, and closing the provider’s page cancels one', async (phone) => {
  await phone.press('Accedi');
  await phone.page.frameLocator('dialog iframe').getByRole('button', { name: 'Chiudi' }).click();
  await phone.sees('Accesso non completato. Puoi riprovare.');
  await phone.signIn('Giulia Ferrari');
  await phone.page.reload();
  await phone.press('Altro');
  await phone.seesNo('Accedi a ZEFO');
});

walk('a sign-out whose page was closed too early lets nobody in as the last person', async (phone) => {
  const { page, circuit, press, sees } = phone;
  const hosted = page.frameLocator('dialog iframe');
  await phone.start();
  await phone.signIn('Giulia Ferrari');
  circuit.fail({ path: 'sign-out', kind: 'late' });
  await press('Altro');
  await press('Giulia Ferrari');
  await press('Esci dall’account');
  await press('OK');
  await page.locator('dialog iframe').waitFor();
  await phone.back();
  await sees('Sessione del browser non chiusa. Riprova a uscire.');
  await press('Accedi');
  await hosted.getByRole('button', { name: 'Chiudi' }).click();
  await press('Esci');
  await phone.seesNo(/Riprova/);
  await phone.signIn('Marco Esposito');
  await press('Home');
});

walk('a person without a profile is asked for one, and can sign out', async (phone) => {
  await phone.signIn('Davide Conti');
  await phone.sees('Benvenuto in ZEFO');
  await phone.press('Esci');
  await phone.sees('Accedi a ZEFO');
});

walk('Escape and the browser’s back button lead back to Home', async (phone) => {
  await phone.signIn('Giulia Ferrari');
  await phone.press('Chat');
  await isOn(phone, 'Chat');
  await phone.back();
  await isOn(phone, 'Home');
  await phone.press('Rete');
  await isOn(phone, 'Rete');
  await phone.page.goBack();
  await isOn(phone, 'Home');
});

walk('back closes the window on top, and leaves the page below it open', async (phone) => {
  const { page, press, sees, seesNo } = phone;
  await phone.signIn('Giulia Ferrari');
  await openMenu(phone, 'Pizzeria Vesuvio');
  for (const back of [phone.back, () => page.goBack()]) {
    await press('Personalizza Diavola');
    await sees(/^Aggiungi · /);
    await back();
    await seesNo(/^Aggiungi · /);
    await sees('Recensisci');
  }
  await phone.back();
  await seesNo('Recensisci');
});

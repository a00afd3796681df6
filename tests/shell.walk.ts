import assert from 'node:assert/strict';
import { people } from '../dev/circuit/people';
import { walk } from './walk';

const tabs = ['Ordina', 'Chat', 'Rete', 'Home', 'Altro'];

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
    await phone.signIn(name);
    await phone.page.getByRole('tab', { name: 'Home' }).waitFor();
    const screen = phone.page.locator('#root');
    for (const tab of tabs) {
      const before = await screen.textContent();
      await phone.press(tab);
      await phone.page.waitForFunction(
        (text) => document.getElementById('root')?.textContent !== text,
        before,
      );
    }
  });
}

walk('a sign-in outlives a reload, and closing the provider’s page cancels one', async (phone) => {
  await phone.press('Accedi');
  await phone.page.frameLocator('dialog iframe').getByRole('button', { name: 'Chiudi' }).click();
  await phone.sees('Accesso non completato. Puoi riprovare.');
  await phone.signIn('Giulia Ferrari');
  await phone.page.getByRole('tab', { name: 'Home' }).waitFor();
  await phone.page.reload();
  await phone.press('Altro');
  await phone.seesNo('Accedi a ZEFO');
});

walk('a person without a profile is asked for one, and can sign out', async (phone) => {
  await phone.signIn('Davide Conti');
  await phone.sees('Benvenuto in ZEFO');
  await phone.press('Esci');
  await phone.sees('Accedi a ZEFO');
});

walk('Escape and the browser’s back button lead back to Home', async ({ page, signIn, press, back }) => {
  const screen = page.locator('#root');
  await signIn('Giulia Ferrari');
  await press('Chat');
  const chat = await screen.textContent();
  const leaves = () =>
    page.waitForFunction((text) => document.getElementById('root')?.textContent !== text, chat);
  await back();
  await leaves();
  await press('Chat');
  await page.waitForFunction((text) => document.getElementById('root')?.textContent === text, chat);
  await page.goBack();
  await leaves();
  await press('Ordina');
});

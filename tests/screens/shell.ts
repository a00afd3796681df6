import { screens } from '../support/shots';

screens('shell', async (phone, shot) => {
  await shot('signed-out');
  await phone.press('Accedi');
  await phone.page.frameLocator('dialog iframe').getByText('Marco Esposito').click();
  await phone.page.getByRole('tab', { name: 'Home' }).waitFor();
  for (const tab of ['Home', 'Ordina', 'Chat', 'Rete', 'Altro']) {
    await phone.press(tab);
    await shot(tab.toLowerCase());
  }
  await phone.press('Tasti veloci');
  await shot('quick-tools');
});

screens('unconfigured', (_phone, shot) => shot('signed-out'), { settings: {} });

screens(
  'welcome',
  async (phone, shot) => {
    await phone.signIn('Davide Conti');
    await phone.sees('Benvenuto in ZEFO');
    await shot('profile');
  },
  { permissions: false },
);

screens(
  'permissions',
  async (phone, shot) => {
    await phone.signIn('Giulia Ferrari');
    await phone.sees('Attiva ZEFO sul tuo telefono');
    await shot('permissions');
  },
  { permissions: false },
);

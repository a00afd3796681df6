import { screens } from '../support/shots';

screens('photos', async ({ page, sees, signIn }, shot) => {
  await signIn('Giulia Ferrari');
  await page.getByRole('tab', { name: 'Home' }).waitFor();
  await page.goto(`${new URL(page.url()).origin}/app?example=avatars`);
  await page.getByLabel('Foto di Chiara Romano').waitFor();
  await sees(/^Questa sezione ha avuto un problema/);
  await shot('members-and-a-broken-section');
});

screens(
  'qr',
  async ({ page, pointCameraAt, press, sees }, shot) => {
    await shot('own-code');
    await press('Ingrandisci il mio QR');
    await sees('Mostralo in cassa o per ricevere punti.');
    await shot('own-code-large');
    await press('Chiudi QR');
    await press('Scansiona');
    await sees('Consenti l’accesso alla fotocamera per leggere il QR.');
    await shot('camera-blocked');
    await press('Chiudi fotocamera');
    await page.context().grantPermissions(['camera']);
    await pointCameraAt('tavolo-12');
    await press('Scansiona');
    await page.getByText('Letti: tavolo-12').waitFor({ state: 'attached' });
    await shot('camera');
  },
  { example: 'qr' },
);

import { type Phone, walk } from './support/walk';

const memberId = 'a4d81f6e-903b-4c57-b2e8-16f7c05d3b01';
const example = { example: 'qr' };

async function choosePicture({ page, press }: Phone, buffer: Buffer) {
  const chooser = page.waitForEvent('filechooser');
  await press('Leggi il QR da uno screenshot');
  await (await chooser).setFiles({ name: 'screenshot.png', mimeType: 'image/png', buffer });
}

/** The text shows under the scanner, which stays open until its caller closes it. */
async function hasRead({ page }: Phone, text: string) {
  await page.getByText(`Letti: ${text}`, { exact: true }).waitFor({ state: 'attached' });
}

walk(
  'the camera reads a code and hands it over once, as long as the person lets it',
  async (phone) => {
    await phone.press('Scansiona');
    await phone.sees('Consenti l’accesso alla fotocamera per leggere il QR.');
    await phone.press('Chiudi fotocamera');

    await phone.page.context().grantPermissions(['camera']);
    await phone.pointCameraAt(' tavolo-12 ');
    await phone.press('Scansiona');
    await hasRead(phone, 'tavolo-12');
    await phone.page.waitForTimeout(600);
    await hasRead(phone, 'tavolo-12');
  },
  example,
);

walk(
  'a screenshot of the member’s own code is read, one without a code is not',
  async (phone) => {
    await phone.press('Ingrandisci il mio QR');
    await phone.sees('Mostralo in cassa o per ricevere punti.');
    const screenshot = await phone.page.screenshot();
    await phone.press('Chiudi QR');

    await phone.press('Scansiona');
    const blank = await phone.page.screenshot({ clip: { x: 0, y: 0, width: 40, height: 40 } });
    await choosePicture(phone, blank);
    await phone.sees(/^Nessun QR trovato nell’immagine/);
    await choosePicture(phone, screenshot);
    await hasRead(phone, memberId);
  },
  example,
);

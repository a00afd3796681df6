import { join } from 'node:path';
import { screens } from '../support/shots';
import { openTool } from '../support/storeTool';

const photo = join(__dirname, '../../dev/circuit/areas/shop/photos/stories/gnocchi.jpg');

screens('storeStories', async (phone, shot) => {
  const { page, press, sees, signIn, type } = phone;
  await signIn('Marco Esposito');
  await openTool(phone, 'Crescita', 'Storie');
  await sees('Il forno è caldo.');
  await shot('01-stories', { height: 2000 });
  await page.getByLabel('Chi ha reagito e visto').first().click();
  await sees('Hanno reagito');
  await shot('02-people', { height: 1600 });
  const choosing = page.waitForEvent('filechooser');
  await press('🖼️ Galleria');
  await (await choosing).setFiles(photo);
  await type('Descrizione della storia', 'Gnocchi del giovedì');
  await shot('03-draft', { height: 740, width: 360 });
  await shot('04-draft', { height: 1100 });
});

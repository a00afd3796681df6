import assert from 'node:assert/strict';
import { join } from 'node:path';
import { shopsOf } from '../dev/circuit/areas/shop/shops';
import { storiesOf } from '../dev/circuit/areas/shop/stories';
import { openTool } from './support/storeTool';
import { walk } from './support/walk';

const photo = join(__dirname, '../dev/circuit/areas/shop/photos/stories/gnocchi.jpg');

walk('an owner publishes a photo story, a member reacts, and the owner sees who', async (owner) => {
  const { circuit, page, press, type, sees, button } = owner;
  await owner.signIn('Marco Esposito');
  await openTool(owner, 'Crescita', 'Storie');
  const choosing = page.waitForEvent('filechooser');
  await press('🖼️ Galleria');
  await (await choosing).setFiles(photo);
  await type('Descrizione della storia', 'Gnocchi del giovedì');
  circuit.fail({ action: 'publishStory', kind: 'lost' });
  await press('Pubblica Storia');
  await sees('✅ Storia pubblicata!');
  await sees('Gnocchi del giovedì');
  const vesuvio = shopsOf(circuit).find(({ name }) => name === 'Pizzeria Vesuvio');
  const stories = storiesOf(vesuvio?.id as string, circuit);
  const own = stories.filter(({ description }) => description === 'Gnocchi del giovedì');
  assert.equal(own.length, 1);

  const member = await owner.another();
  await member.signIn('Giulia Ferrari');
  await member.press('Home');
  await member.press('Apri storie Pizzeria Vesuvio');
  for (let story = 1; story < 3; story++) await member.press('Storia successiva');
  await member.sees('Gnocchi del giovedì');
  await member.press('Cuore');

  await sees('❤️ 1');
  await button('Chi ha reagito e visto').first().waitFor();
  await page.getByLabel('Chi ha reagito e visto').first().click();
  await sees('Hanno reagito');
  await sees('Giulia Ferrari');
  await page.getByLabel(`Apri storia ${own[0]?.id}`).click();
  await page.getByLabel('Storia Pizzeria Vesuvio').waitFor();
  await press('Chiudi storie');
  await press('Archiviate');
  await sees('Nessuna storia per questo filtro.');
});

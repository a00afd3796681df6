import { screens } from '../support/shots';

screens('expansionMap', async ({ signIn, press, sees, page }, shot) => {
  await signIn('Sophie Lambert');
  await press('Rete');
  await sees('Crescita della rete');
  await page.getByRole('tab').nth(1).click();
  await press('Mappa');
  await sees('Solo chi condivide la posizione');
  await page.waitForTimeout(1500);
  await shot('01-map', { height: 1300 });
});

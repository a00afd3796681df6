import { screens } from '../support/shots';

screens(
  'map',
  async ({ page, sees, press }, shot) => {
    await sees('Negozi sulla mappa');
    await page.waitForLoadState('networkidle');
    await shot('stores-and-driver');
    await press('Ingrandisci');
    await press('Aumenta zoom mappa');
    await sees(/^13$/);
    await page.waitForLoadState('networkidle');
    await shot('closer');
  },
  { example: 'maps' },
);

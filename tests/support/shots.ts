import { mkdirSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { type Phone, type Start, walk } from './walk';

export type Shot = (name: string, options?: { height?: number; width?: number }) => Promise<void>;

/**
 * Walks through an area and leaves its pictures in `screens/AREA/`, each dark and light. A taller phone
 * shows more of a long screen.
 */
export function screens(area: string, steps: (phone: Phone, shot: Shot) => Promise<void>, start?: Start) {
  const folder = join(__dirname, '../../screens', area);
  rmSync(folder, { recursive: true, force: true });
  mkdirSync(folder, { recursive: true });

  walk(
    `screens of ${area}`,
    (phone) => {
      const { page } = phone;
      const usual = page.viewportSize();
      return steps(phone, async (name, size = {}) => {
        await phone.start();
        if (usual) await page.setViewportSize({ ...usual, ...size });
        for (const colorScheme of ['light', 'dark'] as const) {
          await page.emulateMedia({ colorScheme });
          await page.waitForTimeout(400);
          await page.screenshot({ path: join(folder, `${name}-${colorScheme}.png`) });
        }
        if (usual) await page.setViewportSize(usual);
      });
    },
    start,
  );
}

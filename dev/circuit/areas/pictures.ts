import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { type Call, type Circuit, type Reply, type Resource, refuse } from '../machine/call';
import { photoFolder, photoName } from './shop/photos';
import { shopsOf } from './shop/shops';

/** Pictures that are shown by their address: the stores' fronts, and dishes of menus from before. */
export const pictures: Resource = {
  paths: ['/pictures/*'],
  open: true,
  answer({ path }: Call, circuit: Circuit): Reply | null {
    const [, kind, name = ''] = /^\/pictures\/(stores|dishes)\/([\w-]+)\.jpg$/.exec(path) ?? [];
    if (!kind) return null;
    const store = shopsOf(circuit).find(({ id }) => id === name);
    const drawn = kind === 'dishes' ? name : `stores/${photoName(store?.name ?? '')}`;
    const file = join(photoFolder, `${drawn}.jpg`);
    if (!existsSync(file)) return refuse(404, 'NOT_FOUND');
    return { bytes: readFileSync(file), type: 'image/jpeg', headers: { 'cache-control': 'max-age=3600' } };
  },
};

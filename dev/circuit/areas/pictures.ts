import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { type Call, type Circuit, type Reply, type Resource, refuse } from '../machine/call';
import { photoFolder, photoName } from './shop/photos';
import { publishedPicture, shopsOf } from './shop/shops';

/** Pictures that are shown by their address: the stores' fronts and stories, and dishes of menus from before. */
export const pictures: Resource = {
  paths: ['/pictures/*'],
  open: true,
  answer({ path, headers }: Call, circuit: Circuit): Reply | null {
    const [, kind, name = '', ending = ''] =
      /^\/pictures\/(stores|dishes|stories)\/([\w-]+)\.(jpg|webm)$/.exec(path) ?? [];
    if (!kind) return null;
    const published = publishedPicture(name, circuit);
    if (published) return { bytes: published, type: 'image/jpeg' };
    const store = shopsOf(circuit).find(({ id }) => id === name);
    const drawn = {
      stores: `stores/${photoName(store?.name ?? '')}`,
      dishes: name,
      stories: `stories/${name}`,
    };
    const file = join(photoFolder, `${drawn[kind as keyof typeof drawn]}.${ending}`);
    if (!existsSync(file)) return refuse(404, 'NOT_FOUND');
    const type = ending === 'jpg' ? 'image/jpeg' : 'video/webm';
    return part({ bytes: readFileSync(file), type }, headers.range);
  },
};

/** Players ask for a film piece by piece. */
function part({ bytes, type }: { bytes: Uint8Array; type: string }, range: string | undefined): Reply {
  const cached = { 'cache-control': 'max-age=3600', 'accept-ranges': 'bytes' };
  const [, from, to] = /^bytes=(\d+)-(\d*)$/.exec(range ?? '') ?? [];
  if (from === undefined) return { bytes, type, headers: cached };
  const end = to ? Math.min(Number(to) + 1, bytes.length) : bytes.length;
  return {
    status: 206,
    bytes: bytes.subarray(Number(from), end),
    type,
    headers: { ...cached, 'content-range': `bytes ${from}-${end - 1}/${bytes.length}` },
  };
}

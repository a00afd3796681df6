import type { Person } from '../town/people';
import type { Circuit, Resource } from './call';

export type Reading = { person: Person; query: URLSearchParams; circuit: Circuit };

/**
 * Views that the app reads at one address, by their names in `?view=NAME`; '' is the one without a name. Several
 * areas may have views at the same address.
 */
export function viewArea(name: string, views: Record<string, (reading: Reading) => unknown>): Resource {
  return {
    paths: [`/api/mobile/v1/${name}`],
    answer({ method, query, person }, circuit) {
      const view = query.get('view') ?? '';
      const read = method === 'GET' && Object.hasOwn(views, view) && views[view];
      return read ? { body: read({ person, query, circuit }) } : null;
    },
  };
}

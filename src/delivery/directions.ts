import { openLink } from '#/platform/links';

/** Shows the way in the phone's map, past the stops in between. */
export function openDirections(destination: string, waypoints: string[] = []): Promise<void> {
  const query = {
    api: '1',
    destination,
    travelmode: 'driving',
    ...(waypoints.length > 0 && { waypoints: waypoints.join('|') }),
  };
  const written = Object.entries(query).map(([name, value]) => `${name}=${encodeURIComponent(value)}`);
  return openLink(`https://www.google.com/maps/dir/?${written.join('&')}`);
}

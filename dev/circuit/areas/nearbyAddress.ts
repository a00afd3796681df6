import type { Resource } from '../machine/call';

export const streets: [street: string, postalCode: string, latitude: number, longitude: number][] = [
  ['Place Saint-Lambert', '4000', 50.6452, 5.5736],
  ['Rue Saint-Gilles', '4000', 50.6387, 5.5621],
  ['Boulevard d’Avroy', '4000', 50.6372, 5.5692],
  ['Rue de la Cathédrale', '4000', 50.6413, 5.5721],
  ['Rue des Guillemins', '4000', 50.6268, 5.5672],
  ['Rue Puits-en-Sock', '4020', 50.6405, 5.5826],
  ['Quai de la Dérivation', '4020', 50.6393, 5.5867],
  ['Rue de Fétinne', '4020', 50.6224, 5.5828],
];
const mostDegrees = 0.03;

/** Stands in for a phone's maps, which find the address of a position; outside the town they know none. */
export const nearbyAddress: Resource = {
  paths: ['/circuit/address'],
  open: true,
  answer({ query }) {
    const [latitude, longitude] = [Number(query.get('latitude')), Number(query.get('longitude'))];
    const [nearest] = streets
      .map(([street, postalCode, north, east]) => ({
        street,
        postalCode,
        away: Math.hypot(north - latitude, (east - longitude) * 0.63),
      }))
      .sort((one, other) => one.away - other.away);
    if (!nearest || nearest.away > mostDegrees) return { body: { address: null } };
    const { street, postalCode, away } = nearest;
    const houseNumber = String(1 + Math.round(away * 20_000));
    const town = { place: null, city: 'Liège', district: 'Liège', country: 'Belgio' };
    return { body: { address: { street, houseNumber, postalCode, ...town } } };
  },
};

/*
 * Shows the imported social history under four tabs: three lists of records and a map. The chosen
 * tab belongs to the parent, so it outlives this component when a form takes its place. The lists
 * pass their tab key straight to recordsOf, while the map gathers three other kinds of record.
 */
import type { NetworkMapData } from '#/social/map/mapPoints';
import { NativeNetworkMap } from '#/social/map/NativeNetworkMap';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card } from '#/ui/Card';
import { Text } from '#/ui/kit';
import { Tabs } from '#/ui/Tabs';
import { prose, smallPrint } from '#/ui/theme';
import { ImportedRecord } from './ImportedRecord';
import { type PersonalServicesView, recordsOf, type ServiceRecord } from './importedServices';

/**
 * The first three keys must equal record kinds in importedServices, since Records filters by them.
 * 'map' is no kind, which is why Records excludes it from its type.
 */
const tabs = [
  { key: 'friend', label: 'Amici' },
  { key: 'friend_request', label: 'Richieste' },
  { key: 'meeting', label: 'Incontri' },
  { key: 'map', label: 'Mappa' },
] as const;

export type SocialTab = (typeof tabs)[number]['key'];

type Props = { view?: PersonalServicesView; tab: SocialTab; onTab(tab: SocialTab): void };

export function SocialHistory({ view, tab, onTab }: Props) {
  const { t } = useAppPreferences();
  const translated = tabs.map(({ key, label }) => ({ key, label: t(label) }));
  return (
    <>
      <Tabs chosen={tab} onChoose={onTab} tabs={translated} />
      {tab === 'map' ? <Positions view={view} /> : <Records kind={tab} view={view} />}
      <Text
        message="Le azioni sulle amicizie e sugli incontri non sono ancora disponibili. Puoi consultare lo storico."
        style={smallPrint}
      />
    </>
  );
}

function Records({ view, kind }: Pick<Props, 'view'> & { kind: Exclude<SocialTab, 'map'> }) {
  const records = recordsOf(view?.records ?? [], kind);
  // An empty list is reported only for a ready view. In other states the panel's snapshot line
  // already says why there is nothing.
  if (view?.state === 'ready' && records.length === 0) {
    return <Text message="Nessun elemento nello storico di questo elenco." style={prose} />;
  }
  return records.map((record) => <ImportedRecord key={record.id} record={record} />);
}

function Positions({ view }: Pick<Props, 'view'>) {
  const { t } = useAppPreferences();
  return (
    <>
      {recordsOf(view?.records ?? [], 'location_status').map(({ id, sharing, visibility }) => (
        <Card key={id} title="Condivisione della posizione">
          <Text style={prose}>
            {t(sharing ? 'Attiva alla data indicata' : 'Disattiva alla data indicata')} · {visibility}
          </Text>
        </Card>
      ))}
      {view?.state === 'ready' ? <NativeNetworkMap data={mapOf(view)} mode="social" /> : null}
      <Text
        message="Nessuna posizione del dispositivo viene rilevata o pubblicata. La mappa usa solo lo storico autorizzato per questo account."
        style={smallPrint}
      />
    </>
  );
}

/**
 * The map wants more of a member than the history holds, so avatarUrl, level and self get fixed
 * values here. Stores need only what placed returns.
 */
function mapOf({ records, exportedAt }: PersonalServicesView): NetworkMapData {
  const members = recordsOf(records, 'person_location').map(placed);
  return {
    members: members.map((member) => ({ ...member, avatarUrl: null, level: 1, self: false })),
    stores: recordsOf(records, 'store_location').map(placed),
    exportedAt,
  };
}

/**
 * ServiceRecord allows null coordinates because most kinds have none, while the map data takes
 * numbers. Both kinds that come here have the coordinates check in importedServices.
 */
const placed = ({ id, name, latitude, longitude }: ServiceRecord) => ({
  id,
  name,
  latitude: latitude ?? 0,
  longitude: longitude ?? 0,
});

import { useState } from 'react';
import { snapshotTime } from '#/core/formats/snapshotTime';
import { apiMessage } from '#/core/requests/apiError';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import type { NetworkActivity } from '#/member/progress';
import { progressAbsence } from '#/member/sectionAbsence';
import { readNetworkSection } from '#/member/sections';
import { Card } from '#/ui/Card';
import { Text } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { SectionHead } from '#/ui/SectionHead';
import { Spinner } from '#/ui/Spinner';
import { TextLink } from '#/ui/TextLink';
import { prose, smallPrint } from '#/ui/theme';
import { useFreshStart } from '../useFreshStart';
import { ActivityRow } from './ActivityRow';

type Props = { origin: string; getToken: GetToken };

const shownAtFirst = 5;

/** The latest about the people whom a member referred. */
export function ActivityFeed({ origin, getToken }: Props) {
  const [start, readAnew] = useFreshStart();
  const [showsAll, setShowsAll] = useState(false);
  const { value, failure, loading } = useReading({
    about: [origin, getToken, start],
    read: (signal) => readNetworkSection(origin, getToken, 'activity', signal),
  });
  return (
    <Card>
      <SectionHead busy={loading} failed={!!failure} onRead={readAnew} title="Attività Referral" />
      {loading ? <Spinner accessibilityMessage="Caricamento attività e classifica" /> : null}
      {failure ? <Notice message={apiMessage(failure)} /> : null}
      {value && value.state !== 'ready' ? (
        <Text message={progressAbsence[value.state]} style={prose} />
      ) : null}
      {value?.state === 'ready' ? (
        <Feed feed={value} onToggle={() => setShowsAll(!showsAll)} showsAll={showsAll} />
      ) : null}
    </Card>
  );
}

type FeedProps = { feed: NetworkActivity; showsAll: boolean; onToggle(): void };

function Feed({ feed: { items, exportedAt }, showsAll, onToggle }: FeedProps) {
  const unread = items.filter(({ isRead }) => isRead === false).length;
  return (
    <>
      <Text
        message="Fonte Nubix · snapshot {time}"
        style={smallPrint}
        values={{ time: snapshotTime(exportedAt) }}
      />
      <Text message="{count} notifiche non lette nel feed" style={smallPrint} values={{ count: unread }} />
      {items.length === 0 ? <Text message="Nessuna attività recente." style={prose} /> : null}
      {items.slice(0, showsAll ? items.length : shownAtFirst).map((item) => (
        <ActivityRow item={item} key={item.id} />
      ))}
      {items.length > shownAtFirst ? (
        <TextLink
          message={showsAll ? 'Mostra meno' : 'Mostra tutte ({count})'}
          onPress={onToggle}
          values={{ count: items.length }}
        />
      ) : null}
      <Text
        message="Ultime 20 notifiche referral e 20 commissioni della fonte. L’apertura non segna notifiche come lette."
        style={smallPrint}
      />
    </>
  );
}

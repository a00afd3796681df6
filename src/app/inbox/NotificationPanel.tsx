import { useState } from 'react';
import type { ShellDestination } from '#/core/destination';
import { notificationDestination } from '#/core/notificationDestination';
import type { GetToken } from '#/core/requests/exchange';
import { useJustChanged } from '#/core/screen/useJustChanged';
import { Button } from '#/ui/Button';
import { StyleSheet, Text, View } from '#/ui/kit';
import { LongList } from '#/ui/LongList';
import { Failure } from '#/ui/Notice';
import { SectionHead } from '#/ui/SectionHead';
import { ShellIcon } from '#/ui/ShellIcon';
import { Spinner } from '#/ui/Spinner';
import { Tabs } from '#/ui/Tabs';
import { colours, font, space } from '#/ui/theme';
import { NoticeRow } from './NoticeRow';
import type { NotificationItem } from './notices';
import { PermissionBanner } from './PermissionBanner';
import { ReceivingPreferences } from './ReceivingPreferences';
import { useInbox } from './useInbox';

type Props = {
  origin: string;
  getToken: GetToken;
  onClose(): void;
  onOpenDestination?(destination: ShellDestination): void;
};

type Filter = 'unread' | 'all';

/** The inbox: what the circuit told this person, and what they want to be told. */
export function NotificationPanel({ origin, getToken, onClose, onOpenDestination }: Props) {
  const inbox = useInbox(origin, getToken);
  const [filter, setFilter] = useState<Filter>('unread');
  const { notices, loading, error, deleting, read, remove } = inbox;
  const unread = notices.filter(({ isRead }) => !isRead);
  const shown = filter === 'unread' ? unread : notices;
  const haveMoved = useJustMoved(notices, error);
  const countOf = ({ length }: NotificationItem[]) => (inbox.isKnown ? length : undefined);

  function open(notice: NotificationItem, destination: ShellDestination | null) {
    if (!notice.isRead) void read(notice.id);
    if (destination) onOpenDestination?.(destination);
  }

  return (
    <View style={styles.panel}>
      <Header onClose={onClose} onReadAll={inbox.readAll} unread={countOf(unread)} />
      <Tabs
        chosen={filter}
        onChoose={setFilter}
        tabs={[
          { key: 'unread', label: 'Da leggere', count: countOf(unread) },
          { key: 'all', label: 'Tutte', count: countOf(notices) },
        ]}
      />
      <PermissionBanner />
      {inbox.preferences ? <ReceivingPreferences inbox={inbox} preferences={inbox.preferences} /> : null}
      {loading ? <Spinner accessibilityMessage="Caricamento" /> : null}
      <Failure message={error} onRetry={inbox.load} />
      <LongList items={shown} rowHeight={96}>
        {(notice) => {
          const { type, link, payload: data } = notice;
          const destination = notificationDestination({ type, link, data });
          return (
            <NoticeRow
              deleting={deleting === notice.id}
              key={notice.id}
              leads={destination !== null}
              notice={notice}
              onDelete={() => haveMoved || remove(notice.id)}
              onPress={() => open(notice, destination)}
            />
          );
        }}
      </LongList>
      {shown.length === 0 && inbox.isKnown && !loading ? (
        <Nothing filter={filter} onShowAll={notices.length > 0 ? () => setFilter('all') : undefined} />
      ) : null}
    </View>
  );
}

/** Whether something new, or a failure above, has just pushed the others down: the finger was on its way there. */
function useJustMoved([first]: NotificationItem[], failure: string): boolean {
  const [{ newest, arrivals }, setSeen] = useState({ newest: '', arrivals: 0 });
  if (first && first.createdAt > newest) {
    setSeen({ newest: first.createdAt, arrivals: newest === '' ? 0 : arrivals + 1 });
  }
  return useJustChanged(`${arrivals} ${failure}`, 500);
}

function Header({ unread, onClose, onReadAll }: { unread?: number; onClose(): void; onReadAll(): void }) {
  return (
    <SectionHead onBack={onClose}>
      <View style={styles.titles}>
        <Text accessibilityRole="header" message="Notifiche" style={styles.title} />
        {unread === undefined ? null : (
          <Text style={styles.count}>
            {`${unread}`}
            {' da leggere'}
          </Text>
        )}
      </View>
      {unread ? <Button kind="quiet" message="Segna tutte" onPress={onReadAll} /> : null}
    </SectionHead>
  );
}

function Nothing({ filter, onShowAll }: { filter: Filter; onShowAll?(): void }) {
  const unread = filter === 'unread';
  return (
    <View style={styles.nothing}>
      <ShellIcon color={colours.muted} name={unread ? 'CheckCheck' : 'Bell'} size={32} />
      <Text message={unread ? 'Hai letto tutto' : 'Nessuna notifica'} style={styles.nothingTitle} />
      <Text
        message={unread ? 'Non ci sono notifiche da controllare' : 'Gli aggiornamenti compariranno qui'}
        style={styles.count}
      />
      {unread && onShowAll ? <Button kind="quiet" message="Vedi tutte" onPress={onShowAll} /> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { gap: space.m },
  titles: { flex: 1 },
  title: { color: colours.text, fontSize: font.title, fontWeight: '800' },
  count: { color: colours.muted, fontSize: font.small },
  nothing: { alignItems: 'center', gap: space.s, paddingVertical: 40 },
  nothingTitle: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
});

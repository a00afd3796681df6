import { useState } from 'react';
import type { ShellDestination } from '#/core/destination';
import type { GetToken } from '#/core/exchange';
import { notificationDestination } from '#/core/notificationDestination';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { Button, Notice, Spinner } from '#/ui/pieces';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, space } from '#/ui/theme';
import { GradualList } from './GradualList';
import { NoticeRow } from './NoticeRow';
import type { NotificationItem } from './notices';
import { PermissionBanner } from './PermissionBanner';
import { ReceivingPreferences } from './ReceivingPreferences';
import { useInbox } from './useInbox';

type Properties = {
  origin: string;
  getToken: GetToken;
  onClose(): void;
  onOpenDestination?(destination: ShellDestination): void;
};

type Filter = 'unread' | 'all';

/** The inbox: what the circuit told this person, and what they want to be told. */
export function NotificationPanel({ origin, getToken, onClose, onOpenDestination }: Properties) {
  const inbox = useInbox(origin, getToken);
  const [filter, setFilter] = useState<Filter>('unread');
  const { notices, loading, error, deleting, read, remove } = inbox;
  const unread = notices.filter(({ isRead }) => !isRead);
  const shown = filter === 'unread' ? unread : notices;

  function open(notice: NotificationItem, destination: ShellDestination | null) {
    if (!notice.isRead) void read(notice.id);
    if (destination) onOpenDestination?.(destination);
  }

  return (
    <View style={styles.panel}>
      <Header onClose={onClose} onReadAll={inbox.readAll} unread={unread.length} />
      <View accessibilityRole="tablist" style={styles.tabs}>
        <FilterTab
          count={unread.length}
          label="Da leggere"
          onPress={() => setFilter('unread')}
          selected={filter === 'unread'}
        />
        <FilterTab
          count={notices.length}
          label="Tutte"
          onPress={() => setFilter('all')}
          selected={filter === 'all'}
        />
      </View>
      <PermissionBanner />
      {inbox.preferences ? <ReceivingPreferences inbox={inbox} preferences={inbox.preferences} /> : null}
      {loading ? <Spinner accessibilityMessage="Caricamento" /> : null}
      {error ? (
        <View style={styles.failure}>
          <Notice message={error} />
          <Button kind="quiet" message="Riprova" onPress={inbox.load} />
        </View>
      ) : null}
      <GradualList items={shown}>
        {(notice) => {
          const { type, link, payload: data } = notice;
          const destination = notificationDestination({ type, link, data });
          return (
            <NoticeRow
              deleting={deleting === notice.id}
              key={notice.id}
              leads={destination !== null}
              notice={notice}
              onDelete={() => remove(notice.id)}
              onPress={() => open(notice, destination)}
            />
          );
        }}
      </GradualList>
      {shown.length === 0 && !loading ? (
        <Nothing filter={filter} onShowAll={notices.length > 0 ? () => setFilter('all') : undefined} />
      ) : null}
    </View>
  );
}

function Header({ unread, onClose, onReadAll }: { unread: number; onClose(): void; onReadAll(): void }) {
  return (
    <View style={styles.header}>
      <Pressable
        accessibilityMessage="Indietro"
        accessibilityRole="button"
        onPress={onClose}
        style={styles.back}
      >
        <Text style={styles.backMark}>‹</Text>
      </Pressable>
      <View style={styles.titles}>
        <Text accessibilityRole="header" message="Notifiche" style={styles.title} />
        <Text style={styles.count}>
          {`${unread}`}
          {' da leggere'}
        </Text>
      </View>
      {unread > 0 ? <Button kind="quiet" message="Segna tutte" onPress={onReadAll} /> : null}
    </View>
  );
}

type FilterTabProps = { label: string; count: number; selected: boolean; onPress(): void };

function FilterTab({ label, count, selected, onPress }: FilterTabProps) {
  return (
    <Pressable
      accessibilityRole="tab"
      accessibilityState={{ selected }}
      onPress={onPress}
      style={[styles.tab, selected && styles.selectedTab]}
    >
      <Text style={[styles.tabText, selected && styles.selectedText]}>
        {label}
        {` (${count})`}
      </Text>
    </Pressable>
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
  header: { alignItems: 'center', flexDirection: 'row', gap: space.s },
  back: { alignItems: 'center', height: 44, justifyContent: 'center', marginLeft: -space.s, width: 44 },
  backMark: { color: colours.text, fontSize: 34, lineHeight: 38 },
  titles: { flex: 1 },
  title: { color: colours.text, fontSize: font.title, fontWeight: '800' },
  count: { color: colours.muted, fontSize: font.small },
  tabs: { backgroundColor: colours.card, borderRadius: radius.medium, flexDirection: 'row', padding: 4 },
  tab: {
    alignItems: 'center',
    borderRadius: radius.small,
    flex: 1,
    justifyContent: 'center',
    minHeight: 44,
  },
  selectedTab: { backgroundColor: colours.accent },
  tabText: { color: colours.muted, fontSize: font.body, fontWeight: '700' },
  selectedText: { color: '#fff' },
  failure: { gap: space.s },
  nothing: { alignItems: 'center', gap: space.s, paddingVertical: 40 },
  nothingTitle: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
});

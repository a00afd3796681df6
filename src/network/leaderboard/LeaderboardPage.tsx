import { snapshotTime } from '#/core/formats/snapshotTime';
import type { GetToken } from '#/core/requests/exchange';
import type { Leaderboard } from '#/member/progress';
import { progressAbsence } from '#/member/sectionAbsence';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { LongList } from '#/ui/LongList';
import { Notice } from '#/ui/Notice';
import { SearchField } from '#/ui/SearchField';
import { ShellIcon } from '#/ui/ShellIcon';
import { Spinner } from '#/ui/Spinner';
import { colours, font, prose, smallPrint, space } from '#/ui/theme';
import { OwnPosition } from './OwnPosition';
import { PromoterRow } from './PromoterRow';
import { useLeaderboard } from './useLeaderboard';

type Props = { origin: string; getToken: GetToken };

/** Who has brought most, where the member stands among them, and a search by name. */
export function LeaderboardPage({ origin, getToken }: Props) {
  const { page, last, loading, problem, query, search, readAnew, readMore } = useLeaderboard(
    origin,
    getToken,
  );
  return (
    <View style={styles.page}>
      <Head busy={loading} failed={problem !== ''} onRead={readAnew} />
      {last?.state === 'ready' ? (
        // They stay while a search is under way, or the keyboard would close at each letter.
        <>
          <OwnPosition position={last.myPosition} />
          <SearchField
            label="Cerca promoter per nome"
            maxLength={100}
            onChange={search}
            placeholder="Cerca promoter..."
            text={query}
          />
        </>
      ) : null}
      {loading && !page ? <Spinner accessibilityMessage="Caricamento attività e classifica" /> : null}
      {page ? null : <Notice message={problem} />}
      {page && page.state !== 'ready' ? <Text message={absence(page)} style={prose} /> : null}
      {page?.state === 'ready' ? (
        <>
          <Ranking isSearch={query.trim() !== ''} page={page} />
          <Notice message={problem} />
          {page.nextRank !== null && query.trim() ? (
            <Button busy={loading} kind="quiet" message="Altri risultati →" onPress={readMore} />
          ) : null}
          <Text
            message="Fonte Nubix · snapshot {time}"
            style={smallPrint}
            values={{ time: snapshotTime(page.exportedAt) }}
          />
        </>
      ) : null}
    </View>
  );
}

function absence({ state, reason }: Leaderboard) {
  if (reason === 'restricted') return 'La classifica globale è riservata agli amministratori.';
  return state === 'ready' ? '' : progressAbsence[state];
}

type HeadProps = { busy: boolean; failed: boolean; onRead(): void };

function Head({ busy, failed, onRead }: HeadProps) {
  return (
    <View style={styles.head}>
      <ShellIcon color={colours.gold} name="Trophy" size={28} />
      <View style={styles.titles}>
        <Text accessibilityRole="header" message="Leaderboard" style={styles.title} />
        <Text message="Top 50 Promoter" style={smallPrint} />
      </View>
      <Pressable
        accessibilityMessage={failed ? 'Riprova' : 'Aggiorna'}
        accessibilityRole="button"
        accessibilityState={{ disabled: busy }}
        disabled={busy}
        onPress={onRead}
        style={[styles.refresh, busy && styles.off]}
      >
        {failed ? (
          <Text message="Riprova" style={styles.retry} />
        ) : (
          <ShellIcon color={colours.text} name="Refresh" size={20} />
        )}
      </Pressable>
    </View>
  );
}

function Ranking({ page: { items }, isSearch }: { page: Leaderboard; isSearch: boolean }) {
  return (
    <Card title={isSearch ? 'Risultati ricerca' : 'Classifica'}>
      {items.length === 0 ? <Text message="Nessun promoter trovato" style={prose} /> : null}
      <LongList items={items} rowHeight={48}>
        {(entry) => <PromoterRow entry={entry} key={entry.id} />}
      </LongList>
    </Card>
  );
}

const styles = StyleSheet.create({
  page: { gap: space.m },
  head: { alignItems: 'center', flexDirection: 'row', gap: space.m },
  titles: { flex: 1 },
  title: { color: colours.text, fontSize: font.title, fontWeight: '800' },
  refresh: { alignItems: 'center', height: 44, justifyContent: 'center', minWidth: 44 },
  off: { opacity: 0.5 },
  retry: { color: colours.accentText, fontSize: font.body, fontWeight: '700' },
});

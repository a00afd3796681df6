import { appLocale } from '#/core/formats/locale';
import { counted, filled } from '#/i18n/filled';
import type { NetworkDashboard } from '#/member/networkFormat';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, smallPrint, space } from '#/ui/theme';
import { walletEarningLevels } from '../networkFigures';
import { nbValue } from '../points';

type Props = { data: NetworkDashboard; busy: boolean; onMore(): void };

/** What each level of the network has brought the member. */
export function CommissionLevels({ data, busy, onMore }: Props) {
  const { t } = useAppPreferences();
  const { complete, count, hasMore, levels, administrative, unassigned } = walletEarningLevels(data);
  let extent = '{count} commissioni caricate.';
  if (complete) extent = 'Totali cumulativi di tutte le commissioni registrate.';
  else if (hasMore) extent = '{count} commissioni caricate · Altre pagine disponibili.';
  return (
    <Card title="Commissioni per livello">
      <Text style={smallPrint}>
        {[counted(t, extent, count), ' ', 'Il livello è quello pagato al momento della vendita.']}
      </Text>
      {levels.map(({ level, points, people, purchased, purchasedKnown }) => (
        <Row key={level} points={points} title={filled(t('Livello {level}'), { level })}>
          <Text
            message="{people} persone nella matrice attuale · {buyers} con acquisto"
            style={smallPrint}
            values={{ people, buyers: purchasedKnown ? purchased : '—' }}
          />
        </Row>
      ))}
      {administrative ? <Row points={administrative} title="Commissioni amministrative · livello 0" /> : null}
      <Row points={unassigned} title="Livello non registrato" />
      <Text
        message="I conteggi delle persone descrivono la rete attuale. Non ricostruiscono i destinatari delle commissioni passate. Il dettaglio delle ricevute rimane paginato."
        style={smallPrint}
      />
      {hasMore ? <Button busy={busy} kind="quiet" message="Altre commissioni →" onPress={onMore} /> : null}
    </Card>
  );
}

type RowProps = { title: string; points: string; children?: React.ReactNode };

function Row({ title, points, children }: RowProps) {
  return (
    <View style={styles.row}>
      <View style={styles.line}>
        <Text message={title} style={styles.title} />
        <Text style={styles.amount}>{`${nbValue(points, appLocale())} · ${points} NB`}</Text>
      </View>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { borderTopColor: colours.line, borderTopWidth: 1, gap: space.xs, paddingTop: space.m },
  line: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s, justifyContent: 'space-between' },
  title: { color: colours.text, flexShrink: 1, fontSize: font.body, fontWeight: '700' },
  amount: { color: colours.text, flexShrink: 1, fontSize: font.body, fontWeight: '700', minWidth: 0 },
});

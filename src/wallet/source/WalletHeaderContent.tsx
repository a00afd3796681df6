import { useState } from 'react';
import { appLocale } from '#/core/formats/locale';
import { snapshotTime } from '#/core/formats/snapshotTime';
import { useNow } from '#/core/screen/useNow';
import { filled } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { StyleSheet, Text, View } from '#/ui/kit';
import { PointsNotice } from '#/ui/PointsNotice';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { networkPoints } from '../networkPoints';
import { nbValue } from '../points';
import { type ReadySnapshot, type SnapshotStats, walletSourceWeeks } from '../sourceSnapshot';
import { WeekBars } from '../WeekBars';
import { type TileKey, Tiles } from './Tiles';

type Props = { snapshot?: ReadySnapshot };

const counters: TileKey[] = ['earned', 'spent', 'pending', 'personalPoints', 'groupPoints'];

/** All that the earlier records say in figures; dashes stand where there are none. */
export function WalletHeaderContent({ snapshot }: Props) {
  return (
    <>
      <PointsNotice />
      <Text
        message="Totali alla data della fonte. Il saldo attuale è nel riquadro Saldo contabile."
        style={smallPrint}
      />
      <Tiles keys={counters} stats={snapshot?.stats} />
      <SourceWeeks snapshot={snapshot} />
      <Promotion stats={snapshot?.stats} />
    </>
  );
}

const barHeight = 66;

function SourceWeeks({ snapshot }: Props) {
  const { t } = useAppPreferences();
  const [chosen, choose] = useState<number>();
  const { weeks, total, ratios } = snapshot ? walletSourceWeeks(snapshot) : noWeeks;
  const sum = chosen === undefined ? total : weeks[chosen];
  return (
    <View style={styles.box}>
      <View style={styles.line}>
        <Text message={weekNames[chosen ?? 4]} style={styles.label} values={{ weeks: 3 - (chosen ?? 0) }} />
        <Text style={styles.value}>{sum === undefined ? '—' : nbValue(sum, appLocale())}</Text>
      </View>
      <WeekBars
        bars={ratios.map((ratio, place) => ({
          label: filled(t('Settimana {week}'), { week: place + 1 }),
          height: Math.max(3, ratio * barHeight),
          opacity: chosen === undefined || chosen === place ? 1 : 0.3,
        }))}
        chosen={chosen}
        disabled={!snapshot}
        label="Ricarica settimanale nella fonte"
        onChoose={choose}
      />
      <Text
        message="Settimane riferite alla data della fonte, sui suoi ultimi 200 movimenti. Non è l’intero storico."
        style={smallPrint}
      />
    </View>
  );
}

const noWeeks = { weeks: [], total: undefined, ratios: [0, 0, 0, 0] };

const earlier = '{weeks} sett. prima';
/** Of each week, the oldest first, and of all of them. */
const weekNames = [earlier, earlier, earlier, 'Ultima settimana della fonte', 'Ricarica ultime 4 settimane'];

function Promotion({ stats }: { stats?: SnapshotStats }) {
  const now = useNow();
  const expiry = stats?.promoNextExpiryAt;
  return (
    <View style={styles.box}>
      <View style={styles.line}>
        <Text message="Punti promozionali" style={styles.label} />
        <Text style={styles.value}>{stats ? nbValue(stats.promoPoints, appLocale()) : '—'}</Text>
      </View>
      <Text
        message={stats ? '{points} NB nella fonte' : 'Dati non disponibili'}
        style={smallPrint}
        values={{ points: stats ? networkPoints(stats.promoPoints) : '' }}
      />
      {expiry ? (
        <Text
          message="Scadenza registrata: {date}"
          style={smallPrint}
          values={{ date: snapshotTime(expiry) }}
        />
      ) : null}
      {stats ? <Text message={promotionNote(stats, now)} style={smallPrint} /> : null}
    </View>
  );
}

function promotionNote({ promoPoints, promoNextExpiryAt }: SnapshotStats, now: number): string {
  if (BigInt(promoPoints) === 0n) return 'Nessun punto promozionale nello snapshot.';
  if (promoNextExpiryAt && Date.parse(promoNextExpiryAt) <= now) {
    return 'Scadenza trascorsa. Il saldo promozionale attuale non è verificato.';
  }
  return 'Importo e scadenza provengono dallo snapshot; non attestano la disponibilità attuale.';
}

const styles = StyleSheet.create({
  box: { backgroundColor: colours.raised, borderRadius: radius.medium, gap: space.s, padding: space.m },
  line: { alignItems: 'baseline', columnGap: space.m, flexDirection: 'row', flexWrap: 'wrap' },
  label: { color: colours.text, flexGrow: 1, fontSize: font.small, fontWeight: '700' },
  value: { color: colours.text, fontSize: font.strong, fontVariant: ['tabular-nums'], fontWeight: '800' },
});

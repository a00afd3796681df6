import { type ReactNode, useState } from 'react';
import { nullable, object, oneOf } from '#/core/checks/check';
import { filled } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card } from '#/ui/Card';
import { Figures } from '#/ui/Figures';
import { InSight } from '#/ui/InSight';
import { StyleSheet, Text, View } from '#/ui/kit';
import { Failure } from '#/ui/Notice';
import { SectionHead } from '#/ui/SectionHead';
import { Spinner } from '#/ui/Spinner';
import { Tabs } from '#/ui/Tabs';
import { colours, font, prose, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import type { Account } from '../useToolReading';
import { rows } from '../withParts';
import { Bars } from './Bars';
import { useMembersReport } from './membersApi';
import {
  amount,
  type NetworkStatsReport,
  networkStatsMessage,
  type Period,
  periodLabel,
} from './networkFigures';

const periods = [
  { key: 'week', label: 'Settimanale' },
  { key: 'month', label: 'Mensile' },
] as const;

const parts = object({
  period: oneOf('week', 'month'),
  totals: nullable(object({})),
  week: nullable(object({})),
  growth: nullable(rows),
  commissionByLevel: nullable(rows),
  career: nullable(rows),
  top: nullable(rows),
});

/** The figures of the whole network. */
export function NetworkStatsAdmin(account: Account) {
  const [period, setPeriod] = useState<Period>('month');
  const reading = useMembersReport<NetworkStatsReport>(account, { action: 'networkStats', period }, parts);
  const { value: report, failure, loading, read } = reading;
  return (
    <>
      <SectionHead
        busy={loading && 'Aggiornamento…'}
        onRead={report ? read : undefined}
        title="Statistiche rete"
      />
      {loading && !report ? <Spinner accessibilityMessage="Caricamento" /> : null}
      {failure ? (
        <InSight>
          <Failure message={networkStatsMessage(failure)} onRetry={read} />
        </InSight>
      ) : null}
      {report ? (
        <>
          {report.incomplete ? (
            <Text
              message="Alcune fonti non sono leggibili: i blocchi mancanti risultano n/d."
              style={styles.warning}
            />
          ) : null}
          <Totals totals={report.totals} />
          <Week week={report.week} />
          <Card title="Crescita rete">
            <Tabs chosen={period} onChoose={setPeriod} tabs={periods} />
            <View style={[styles.growth, report.period !== period && styles.former]}>
              <Known value={report.growth}>
                {(growth) => (
                  <Bars
                    rows={growth.map(({ start, count }) => ({
                      label: periodLabel[report.period](start),
                      value: count,
                    }))}
                  />
                )}
              </Known>
            </View>
          </Card>
          <Commissions levels={report.commissionByLevel} />
          <Card title="Distribuzione carriera">
            <Known value={report.career}>
              {(career) => (
                <Bars
                  colour="#3b82f6"
                  rows={career.map(({ level, count }) => ({ label: level, value: count }))}
                />
              )}
            </Known>
          </Card>
          <Card title="Top 10 performer">
            <Known value={report.top}>{(top) => <Best members={top} />}</Known>
          </Card>
        </>
      ) : null}
    </>
  );
}

/** A part of the report, or the word that it could not be read. */
function Known<T>({ value, children }: { value: T | null; children(value: T): ReactNode }) {
  return value === null ? <Text message="Dato non disponibile (n/d)." style={prose} /> : children(value);
}

function Missing() {
  return (
    <Card>
      <Text message="Dato non disponibile (n/d)." style={prose} />
    </Card>
  );
}

function Totals({ totals }: Pick<NetworkStatsReport, 'totals'>) {
  if (!totals) return <Missing />;
  const { coins, pvStock, earned, users, activated, neverActivated, pv } = totals;
  return (
    <Figures
      figures={[
        { caption: 'Coin Utenti', value: `${amount(coins)} NB` },
        { caption: 'Stock PV', value: `${amount(pvStock)} NB` },
        { caption: 'Totale guadagnato', value: `${amount(earned)} NB` },
        { caption: 'Utenti totali', value: amount(users) },
        { caption: 'Attivi carriera', value: amount(activated) },
        { caption: 'Mai attivati', value: amount(neverActivated) },
        { caption: 'Punti vendita', value: amount(pv) },
      ]}
    />
  );
}

function Week({ week }: Pick<NetworkStatsReport, 'week'>) {
  if (!week) return <Missing />;
  const { thisWeek, lastWeek, change } = week;
  const [sign, colour] = change > 0 ? ['▲', '#7ee2a8'] : change < 0 ? ['▼', '#ffaaaa'] : ['–', '#b4bdcb'];
  const trend = `${sign} ${Math.abs(change)}%`;
  return (
    <Card>
      <Text message="Iscritti questa settimana" style={prose} />
      <View style={styles.week}>
        <Written style={styles.count}>{String(thisWeek)}</Written>
        <Written style={[styles.change, { color: colour }]}>{trend}</Written>
      </View>
      <Text message="contro {count} la settimana scorsa" style={smallPrint} values={{ count: lastWeek }} />
    </Card>
  );
}

function Commissions({ levels }: { levels: NetworkStatsReport['commissionByLevel'] }) {
  const { t } = useAppPreferences();
  return (
    <Card title="Commissioni per livello">
      <Known value={levels}>
        {(known) => (
          <Bars
            colour="#f59e0b"
            rows={known.map(({ level, ratePercent, points }) => ({
              label: filled(t('Livello {level} ({rate}% dell’ordine)'), { level, rate: ratePercent }),
              value: points,
              note: 'NB',
            }))}
          />
        )}
      </Known>
    </Card>
  );
}

function Best({ members }: { members: NonNullable<NetworkStatsReport['top']> }) {
  if (members.length === 0) return <Text message="Nessun Player." style={prose} />;
  return members.map((member, place) => <Earner key={member.memberId} member={member} rank={place + 1} />);
}

function Earner({ member, rank }: { member: NonNullable<NetworkStatsReport['top']>[number]; rank: number }) {
  const { name, earned, direct, network } = member;
  const title = `${rank}. ${name}`;
  const points = `${amount(earned)} NB`;
  return (
    <View accessible style={styles.member}>
      <Written style={styles.name}>{title}</Written>
      <View style={styles.earned}>
        <Written style={styles.points}>{points}</Written>
        <Text message="{direct} diretti · {network} rete" style={smallPrint} values={{ direct, network }} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  warning: { color: colours.gold, fontSize: font.small },
  growth: { gap: space.m },
  /** Of the other period, until the chosen one has come. */
  former: { opacity: 0.4 },
  week: { alignItems: 'baseline', flexDirection: 'row', gap: space.m },
  count: { color: colours.text, fontSize: font.hero, fontWeight: '800' },
  change: { fontSize: font.strong, fontWeight: '700' },
  member: { flexDirection: 'row', gap: space.s, justifyContent: 'space-between' },
  name: { color: colours.text, flex: 1, fontSize: font.body, fontWeight: '600' },
  earned: { alignItems: 'flex-end' },
  points: { color: colours.text, fontSize: font.body, fontWeight: '700' },
});

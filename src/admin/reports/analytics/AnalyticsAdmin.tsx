/*
 * Shows the platform's key figures and, below them, its charts, both read again every minute. One
 * reading makes two calls in a row: the figures go into local state at once, and the charts become
 * the value of the reading.
 */
import { useState } from 'react';
import { maybe, object } from '#/core/checks/check';
import { SectionHead } from '#/ui/SectionHead';
import { rows, withParts } from '../../withParts';
import { ReportState } from '../ReportState';
import { type ReportProps, reportMessage, useReports } from '../useReport';
import { KeyFigures } from './KeyFigures';
import { MonthCharts } from './MonthCharts';
import type { PlatformCharts, PlatformKpis } from './platformFigures';

/**
 * Asks for an object without naming any of its fields.
 */
const record = object({});
/**
 * Only lifecycle is wrapped in maybe, so figures that come without it are still accepted.
 */
const kpiParts = object({
  realtime: record,
  today: object({ trend: rows }),
  network: record,
  trends: record,
  lifecycle: maybe(object({ timeline: rows })),
});
const chartParts = object({ users: record, network: record, finance: record, content: record });

/** How the whole platform does: its figures now, and a month in charts. */
export function AnalyticsAdmin(props: ReportProps) {
  const [kpis, setKpis] = useState<PlatformKpis>();

  // The figures show while the charts are still on their way.
  const { value: charts, ...reading } = useReports<PlatformCharts>(
    props,
    async (api, isWanted) => {
      // The charts are asked for only after the figures have arrived and passed their check; a
      // failure here means that no charts are requested.
      const figures = withParts<PlatformKpis>(await api.call({ action: 'kpi' }), kpiParts);
      // The state is outside the control of useReports, so a reading that is no longer wanted must
      // be kept from overwriting newer figures.
      if (isWanted()) setKpis(figures);
      return withParts<PlatformCharts>(await api.call({ action: 'charts' }), chartParts);
    },
    { every: 60_000 },
  );

  // ReportState gets the figures as its value, so the spinner goes once they are there, even with
  // the charts still loading.
  return (
    <>
      <SectionHead
        busy={reading.loading && 'Aggiornamento…'}
        onRead={reading.read}
        title="Analisi e grafici"
      />
      <ReportState message={message} reading={{ ...reading, value: kpis }} />
      {kpis ? <KeyFigures kpis={kpis} /> : null}
      {charts ? <MonthCharts charts={charts} /> : null}
    </>
  );
}

const message = reportMessage(
  'Analisi non ancora disponibili.',
  'Analisi non disponibili. Controlla la connessione e riprova.',
);

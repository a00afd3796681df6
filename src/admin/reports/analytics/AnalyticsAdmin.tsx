import { useState } from 'react';
import { Button } from '#/ui/Button';
import { Heading } from '#/ui/Card';
import { ReportState } from '../ReportState';
import { type ReportProps, reportMessage, useReports } from '../useReport';
import { KeyFigures } from './KeyFigures';
import { MonthCharts } from './MonthCharts';
import type { PlatformCharts, PlatformKpis } from './platformFigures';

/** How the whole platform does: its figures now, and a month in charts. */
export function AnalyticsAdmin(props: ReportProps) {
  const [kpis, setKpis] = useState<PlatformKpis>();

  // The figures show while the charts are still on their way.
  const { value: charts, ...reading } = useReports<PlatformCharts>(
    props,
    async (api, isWanted) => {
      const figures = (await api.call({ action: 'kpi' })) as PlatformKpis;
      if (isWanted()) setKpis(figures);
      return (await api.call({ action: 'charts' })) as PlatformCharts;
    },
    { every: 60_000 },
  );

  return (
    <>
      <Heading message="Analisi e grafici" />
      <ReportState message={message} reading={{ ...reading, value: kpis }} />
      <Button
        disabled={reading.loading}
        kind="quiet"
        message={reading.loading ? 'Aggiornamento…' : 'Aggiorna'}
        onPress={reading.read}
      />
      {kpis ? <KeyFigures kpis={kpis} /> : null}
      {charts ? <MonthCharts charts={charts} /> : null}
    </>
  );
}

const message = reportMessage(
  'Analisi non ancora disponibili.',
  'Analisi non disponibili. Controlla la connessione e riprova.',
);

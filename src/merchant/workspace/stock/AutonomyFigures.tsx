/*
 * Lists the numbers behind a stock forecast, each formatted and signed for display. It keeps no
 * state and works out only the wording, the colours and the count of days; the rest comes ready in
 * the forecast.
 */
import { filled } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Figures } from '#/ui/Figures';
import { Text } from '#/ui/kit';
import { colours, smallPrint } from '#/ui/theme';
import type { Forecast } from './autonomyRecords';
import { date, points } from './stockFormats';

/**
 * Net use takes this colour only above 0; at exactly 0 it gets the colour of growth.
 */
const used = colours.accentText;
const grown = colours.good;

/** What a forecast rests on. */
export function AutonomyFigures({ forecast }: { forecast: Forecast }) {
  const { t } = useAppPreferences();
  const { stock, netDaily, avgIssued, avgRecovered, mode, depletionDate } = forecast;
  const { openDays, windowDays, historyDays, purchasedTotal, burnedTotal } = forecast;
  // The sign goes in front of the formatted number, so the caller picks it by meaning: minus for
  // points issued, plus for those recovered.
  const pt = (value: number, sign = '') => filled(t('{points} pt'), { points: sign + points(value) });
  // A negative net use means the stock grows, so the minus is turned round: -12 is shown as a
  // growth of 12.
  const growth = filled(t('+{points} pt (cresce)'), { points: points(-netDaily) });
  // A stable stock has no end, whatever depletionDate holds; otherwise a missing date becomes a
  // dash.
  const end = mode === 'stable' ? t('Non previsto') : depletionDate ? date(depletionDate) : '—';
  // A young store isn't measured against days it hasn't had: with a window of 30 and a history of
  // 12 this gives 12, with a history of 90 it gives 30, and with none it gives 1.
  const days = Math.min(windowDays, Math.max(1, historyDays));
  return (
    <>
      <Figures
        figures={[
          { caption: 'Saldo disponibile', value: pt(stock) },
          {
            caption: 'Consumo netto / giorno',
            value: netDaily < 0 ? growth : pt(netDaily),
            colour: netDaily > 0 ? used : grown,
          },
          { caption: 'Erogati / giorno', value: pt(avgIssued, '−'), colour: used },
          { caption: 'Recuperati / giorno', value: pt(avgRecovered, '+'), colour: grown },
          { caption: 'Esaurimento previsto', value: end },
          { caption: 'Giorni con vendite', value: filled(t('{open} su {days}'), { open: openDays, days }) },
          { caption: 'Acquistati nel periodo', value: pt(purchasedTotal) },
          { caption: 'Bruciati (35%)', value: pt(burnedTotal) },
        ]}
        ground="box"
        isDense
        size="strong"
      />
      <Text
        message="Consumo netto = erogati − recuperati (65% registrato). Gli acquisti di punti non contano come recupero."
        style={smallPrint}
      />
    </>
  );
}

import { filled } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import type { Forecast } from './autonomyRecords';
import { date, points } from './stockFormats';

const used = colours.accentText;
const grown = colours.good;

/** What a forecast rests on. */
export function AutonomyFigures({ forecast }: { forecast: Forecast }) {
  const { t } = useAppPreferences();
  const { stock, netDaily, avgIssued, avgRecovered, mode, depletionDate } = forecast;
  const { openDays, windowDays, historyDays, purchasedTotal, burnedTotal } = forecast;
  const pt = (value: number, sign = '') => filled(t('{points} pt'), { points: sign + points(value) });
  const growth = filled(t('+{points} pt (cresce)'), { points: points(-netDaily) });
  const end = mode === 'stable' ? t('Non previsto') : depletionDate ? date(depletionDate) : '—';
  const days = Math.min(windowDays, Math.max(1, historyDays));
  return (
    <View style={styles.figures}>
      <Figure label="Saldo disponibile" value={pt(stock)} />
      <Figure
        label="Consumo netto / giorno"
        tone={netDaily > 0 ? used : grown}
        value={netDaily < 0 ? growth : pt(netDaily)}
      />
      <Figure label="Erogati / giorno" tone={used} value={pt(avgIssued, '−')} />
      <Figure label="Recuperati / giorno" tone={grown} value={pt(avgRecovered, '+')} />
      <Figure label="Esaurimento previsto" value={end} />
      <Figure label="Giorni con vendite" value={filled(t('{open} su {days}'), { open: openDays, days })} />
      <Figure label="Acquistati nel periodo" value={pt(purchasedTotal)} />
      <Figure label="Bruciati (35%)" value={pt(burnedTotal)} />
      <Text
        message="Consumo netto = erogati − recuperati (65% registrato). Gli acquisti di punti non contano come recupero."
        style={smallPrint}
      />
    </View>
  );
}

function Figure({ label, value, tone }: { label: string; value: string; tone?: string }) {
  return (
    <View style={styles.figure}>
      <Text message={label} style={styles.label} />
      <Text
        adjustsFontSizeToFit
        minimumFontScale={0.7}
        numberOfLines={1}
        style={[styles.value, tone !== undefined && { color: tone }]}
      >
        {value}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  figures: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  figure: {
    backgroundColor: colours.raised,
    borderRadius: radius.medium,
    flexBasis: '45%',
    flexGrow: 1,
    gap: 2,
    padding: space.m,
  },
  label: { color: colours.muted, fontSize: font.tiny, fontWeight: '600' },
  value: { color: colours.text, fontSize: font.strong, fontWeight: '800' },
});

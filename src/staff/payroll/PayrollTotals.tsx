/*
 * Draws two tiles, one for what is still to be paid and one for what has been paid, each with its
 * split by source. Both read the totals that came with the page instead of adding up its rows,
 * which are only a part of the register.
 */
import { counted } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours } from '#/ui/theme';
import { employeeLocale } from '../onboarding/employeeLabels';
import { teamStyles } from '../teamStyles';
import { payrollMoney } from './payrollFormats';
import type { PayrollPage, Provenance } from './payrollRecords';

/**
 * Without a page the tiles are still drawn, with dashes for the amounts.
 */
type Props = { page?: Pick<PayrollPage, 'totals' | 'sourceTotals'>; source: Provenance };

/** What the whole register comes to, whichever of its shifts are shown. */
export function PayrollTotals(props: Props) {
  return (
    <View style={styles.tiles}>
      <Total {...props} colour={colours.accentText} name="Totale da pagare" of="unpaid" />
      <Total {...props} colour={colours.good} name="Totale pagato" of="paid" />
    </View>
  );
}

/**
 * The word in "of" picks the same half of the overall totals and of each source's totals.
 */
type TotalProps = Props & { name: string; of: 'unpaid' | 'paid'; colour: string };

function Total({ page, source, name, of, colour }: TotalProps) {
  const { preferences, t } = useAppPreferences();
  const money = (minor: string) => payrollMoney(minor, employeeLocale(preferences.language));
  const total = page?.totals[of];
  // A source that is filtered out leaves an empty string, dropped before joining. With "imported"
  // chosen, only the imported part remains.
  const parts = [
    source === 'imported'
      ? ''
      : `ZEFO ${page ? money(page.sourceTotals.zefo_native[of].knownAmountMinor) : '—'}`,
    source === 'zefo_native'
      ? ''
      : `${t('Importato')} ${page ? money(page.sourceTotals.imported[of].knownAmountMinor) : '—'}`,
  ];
  // The comparison with false keeps the warning away while there is no total yet. An incomplete
  // total shows the known amount and says how many are unknown.
  return (
    <View accessible style={[teamStyles.card, styles.tile]}>
      <Text message={name} style={teamStyles.detail} />
      <Text adjustsFontSizeToFit numberOfLines={1} style={[styles.amount, { color: colour }]}>
        {total ? money(total.knownAmountMinor) : '—'}
      </Text>
      {total?.amountComplete === false ? (
        <Text style={teamStyles.warning}>
          {`${t('Totale noto')} · ${counted(t, '{count} importi sconosciuti', Number(total.unknownAmountCount))}`}
        </Text>
      ) : null}
      <Text style={teamStyles.small}>{parts.filter(Boolean).join(' · ')}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', gap: 12 },
  tile: { flex: 1, gap: 4, padding: 12 },
  amount: { fontSize: 22, fontWeight: '800' },
});

import { counted } from '#/i18n/filled';
import type { OperationsHistory } from '#/staff/hub/operationsView';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Text } from '#/ui/kit';
import { prose, smallPrint } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { deliveredByDrivers, payoutTotals, workEuro } from './storeWork';
import type { OperationsDesk } from './useOperations';

/** What the store's drivers have brought in all, by the records from before. */
export function DriversOverview({ desk: { work, isCurrent } }: { desk: OperationsDesk }) {
  if (!isCurrent) return null;
  const runs = deliveredByDrivers(work);
  const hasDrivers = work.profiles.some(({ kind }) => kind === 'driver');
  return (
    <>
      <PayoutTotals runs={runs} />
      <Text
        message={
          hasDrivers
            ? 'Seleziona un driver per vedere consegne e compensi.'
            : 'Nessun profilo driver disponibile per questo punto vendita.'
        }
        style={prose}
      />
      {runs.length === 0 ? <Text message="Nessuna consegna completata registrata." style={prose} /> : null}
    </>
  );
}

export function PayoutTotals({ runs }: { runs: OperationsHistory[] }) {
  const { t } = useAppPreferences();
  const { registered, unpaid, unknown } = payoutTotals(runs);
  const text =
    'Totale registrato {registered} · Da pagare {unpaid} · {count} importi storici da riconciliare';
  const amounts = { registered: workEuro(registered) ?? '', unpaid: workEuro(unpaid) ?? '' };
  return <Written style={smallPrint}>{counted(t, text, unknown, amounts)}</Written>;
}

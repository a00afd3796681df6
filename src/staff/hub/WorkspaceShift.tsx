/*
 * Shows the recorded entry, exit, duration and pay of one shift as labelled lines on a card.
 * Missing times become a dash, so the card keeps its four lines.
 */
import { dateFormatter } from '#/core/formats/formatter';
import { shopTimeZone } from '#/core/formats/storeTime';
import { named } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card } from '#/ui/Card';
import { Text } from '#/ui/kit';
import { TextLink } from '#/ui/TextLink';
import { prose } from '#/ui/theme';
import { type WorkShift, workMoney } from './personalWork';
import { durationLabel } from './workspaceStats';

/**
 * Fixed to the shop's time zone, so the times read the same wherever the device is.
 */
const shortTime = dateFormatter({ timeZone: shopTimeZone, dateStyle: 'short', timeStyle: 'short' });

/**
 * Null is caught before parsing, as Date.parse would give NaN for it.
 */
const timeOf = (instant: string | null) => (instant ? shortTime(Date.parse(instant)) : '—');

/** One of the last shifts, as it was recorded. */
export function WorkspaceShift({ shift, onClose }: { shift: WorkShift; onClose(): void }) {
  const { t } = useAppPreferences();
  // The labels serve as React keys too, so no two lines may share one.
  const lines = [
    ['Entrata', timeOf(shift.start)],
    ['Uscita', timeOf(shift.end)],
    ['Durata', durationLabel(shift.minutes)],
    ['Compenso registrato', workMoney(shift.amount)],
  ] as const;
  return (
    <>
      <TextLink message="‹ Elenco turni" onPress={onClose} />
      <Card title="Dettaglio turno">
        {lines.map(([label, value]) => (
          <Text key={label} style={prose}>
            {named(t, label, value)}
          </Text>
        ))}
      </Card>
    </>
  );
}

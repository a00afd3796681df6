/*
 * Shows one record brought over from the former platform as a card, with its date written by a
 * formatter that importedDate and RecordDate share. Parts that the record lacks are left out,
 * except the date, whose absence is stated.
 */
import { dateFormatter } from '#/core/formats/formatter';
import { Card } from '#/ui/Card';
import { Text } from '#/ui/kit';
import { colours, font, prose, smallPrint } from '#/ui/theme';
import { Written } from '#/ui/Written';
import type { ServiceRecord } from './importedServices';

/**
 * Made once for the module, so a list of records doesn't build a formatter for every date.
 */
const format = dateFormatter({ dateStyle: 'medium', timeStyle: 'short' });

/** Date and time as the app's language writes them. */
export const importedDate = (instant: string) => format(new Date(instant));

/** When something was, as far as the former platform knew. */
export function RecordDate({ at }: Pick<ServiceRecord, 'at'>) {
  if (!at) return <Text message="Data non registrata" style={smallPrint} />;
  return <Text style={smallPrint}>{importedDate(at)}</Text>;
}

/**
 * The keys are the values that a record's direction can take, so it is looked up without a
 * fallback.
 */
const directions = { incoming: 'Richiesta ricevuta', outgoing: 'Richiesta inviata' };

/**
 * The tests are for truthiness, so an empty status or content is left out just like a missing one,
 * and no empty line takes up room in the card.
 */
export function ImportedRecord({ record }: { record: ServiceRecord }) {
  const { name, status, direction, content, at } = record;
  return (
    <Card>
      <Written
        accessibilityRole="header"
        style={{ color: colours.text, fontSize: font.strong, fontWeight: '700' }}
      >
        {name}
      </Written>
      {status ? <Text style={prose}>{status}</Text> : null}
      {direction ? <Text message={directions[direction]} style={prose} /> : null}
      {content ? (
        <Written selectable style={{ color: colours.text, fontSize: font.body, lineHeight: 22 }}>
          {content}
        </Written>
      ) : null}
      <RecordDate at={at} />
    </Card>
  );
}

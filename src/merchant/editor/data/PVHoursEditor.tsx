import { useState } from 'react';
import { codeOf } from '#/core/requests/errorText';
import type { OpeningWeek, SpecialDay } from '#/shop/service/shopTime';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { StyleSheet, Text, View } from '#/ui/kit';
import { backLevel } from '#/ui/NativeBack';
import { Notice } from '#/ui/Notice';
import { prose, space } from '#/ui/theme';
import { useUnsaved } from '#/ui/useUnsaved';
import { DAY_LABELS, WEEK_DAYS } from '../../weekDays';
import { copyMonday, defaultWeek, isSpecialDay, normalizeSpecialDays, normalizeWeek } from './openingHours';
import { SpecialHours } from './SpecialHours';
import { WeekdayHours } from './WeekdayHours';

type Props = {
  /** Null for a store that tells no hours. */
  week: OpeningWeek | null;
  special: SpecialDay[];
  disabled: boolean;
  /** Sends them, and tells what became of it. */
  onSave(week: OpeningWeek | null, special: SpecialDay[]): Promise<void>;
};

/** When the store is open, week after week and on single days. */
export function PVHoursEditor({ week, special, disabled, onSave }: Props) {
  const received = JSON.stringify([week, special]);
  const [edited, setEdited] = useState({ week, special, received });
  const [error, setError] = useState('');
  // The store's other data change too: only other hours take the place of what is being edited.
  if (edited.received !== received) setEdited({ week, special, received });

  const isEdited = JSON.stringify([edited.week, edited.special]) !== received;
  useUnsaved(isEdited && edited, backLevel.page, !disabled);

  function setWeek(next: OpeningWeek | null) {
    // Without a week the single days don't show: one that is half written could not be put right any more.
    const special = next ? edited.special : edited.special.filter(isSpecialDay);
    setEdited({ ...edited, week: next, special });
  }

  async function save() {
    setError('');
    try {
      await onSave(normalizeWeek(edited.week), normalizeSpecialDays(edited.special));
    } catch (failure) {
      setError(texts[codeOf(failure)] ?? (codeOf(failure) || 'SERVICE_UNAVAILABLE'));
    }
  }

  return (
    <Card title="Orari di apertura">
      <Text
        message="Servono ai clienti per vedere «Aperto ora» in Ordina. Senza orari il negozio non mostra nessun badge."
        style={prose}
      />
      {edited.week ? (
        <>
          <Week disabled={disabled} onChange={setWeek} week={edited.week} />
          <SpecialHours
            days={edited.special}
            disabled={disabled}
            onChange={(next) => setEdited((now) => ({ ...now, special: next }))}
          />
        </>
      ) : (
        <Button
          disabled={disabled}
          kind="quiet"
          message="Imposta orari settimanali"
          onPress={() => setWeek(defaultWeek())}
        />
      )}
      <Notice message={error} />
      <Button disabled={disabled} message="Salva orari" onPress={save} />
    </Card>
  );
}

const texts: Record<string, string> = {
  INVALID_HOURS:
    'Controlla gli orari: formato HH:MM, almeno una fascia per i giorni aperti, date valide e senza doppioni.',
};

type WeekProps = { week: OpeningWeek; disabled: boolean; onChange(next: OpeningWeek | null): void };

function Week({ week, disabled, onChange }: WeekProps) {
  return (
    <>
      {WEEK_DAYS.map((key) => (
        <WeekdayHours
          day={week[key]}
          disabled={disabled}
          key={key}
          name={DAY_LABELS[key]}
          onChange={(day) => onChange({ ...week, [key]: day })}
        />
      ))}
      <View style={styles.buttons}>
        <Button
          disabled={disabled}
          kind="quiet"
          message="Copia lunedì su tutti"
          onPress={() => onChange(copyMonday(week))}
        />
        <Button disabled={disabled} kind="quiet" message="Rimuovi orari" onPress={() => onChange(null)} />
      </View>
    </>
  );
}

const styles = StyleSheet.create({ buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s } });
